using Engine.Content;
using Engine.Graphics;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Whirlix;

public sealed class ShadowCasterTests
{
    [Fact]
    public void The_simple_shadow_is_as_wide_as_what_is_worn_and_gone_while_the_whirlix_is_broken()
    {
        using var launcher = new TestLauncher();
        var caster = launcher.Whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()!.Object.Require<MeshRenderer>();
        Assert.Equal((1.18f, 1.58f), Wear("Spinner1", upgradeLevel: 1));
        // Later ones are large from the start.
        Assert.Equal((2.02f, 1.72f), Wear("Spinner7", upgradeLevel: 1));

        launcher.Whirlix.Disassemble();
        Assert.False(caster.Enabled);

        launcher.Launcher.ResetAfterRun();
        Assert.True(caster.Enabled);

        (float Width, float Height) Wear(string parts, int upgradeLevel)
        {
            // Changing the stats alone is not enough: ReapplyUpgrades below has to put them on
            // before the mesh is measured.
            launcher.Stats.SpinnerParts = launcher.World.Get<SettingsStore>()
                .Get<UpgradeablePartsProfileSO>($"WhirlixSettings/{parts}_UpgradeableParts");
            launcher.Stats.SpinnerLevel = upgradeLevel;
            Assert.True(launcher.ReapplyUpgrades());
            // Mesh bounds are unscaled, so the local scale has to be multiplied in; the result is
            // rounded to hundredths.
            var size = caster.Mesh!.Bounds.Size * caster.Transform.LocalScale;
            return (MathF.Round(size.X, 2), MathF.Round(size.Y, 2));
        }
    }
}
