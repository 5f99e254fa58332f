using Engine.Graphics;
using Game.Tests.Spinner.Launch;
using Kestrun.Whirlix;

namespace Game.Tests.Spinner;

[Collection("Static game state")]
public sealed class ShadowCasterTests
{
    [Fact]
    public void The_simple_shadow_grows_with_the_upgrades_and_is_gone_while_the_whirlix_is_broken()
    {
        using var launcher = new TestLauncher(new TestStats { SpinnerLevel = 5 });
        var caster = launcher.Whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()!.Object.Require<MeshRenderer>();
        // Level 5 gives a scale of 0.8 and level 12 the full 1, taken on once the upgrades are
        // applied again.
        Assert.Equal(0.8f, caster.Transform.LocalScale.X, 4);

        launcher.Stats.SpinnerLevel = 12;
        Assert.True(launcher.ReapplyUpgrades());
        Assert.Equal(1, caster.Transform.LocalScale.X);

        launcher.Whirlix.Disassemble();
        Assert.False(caster.Enabled);

        launcher.Launcher.ResetAfterRun();
        Assert.True(caster.Enabled);
    }
}
