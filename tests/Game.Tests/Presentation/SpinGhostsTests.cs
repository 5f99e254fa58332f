using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Presentation;

public sealed class SpinGhostsTests
{
    [Theory]
    [InlineData(0.06f, 0)]
    [InlineData(0.07f, 33.125f)]
    [InlineData(0.5f, 57.5f)]
    [InlineData(1, 90)]
    public void Speed_lengthens_the_trail_step_by_step(float strength, float arc) =>
        Assert.Equal(arc, new SpinGhostsSettings().TrailArcDegAt(strength));

    [Fact]
    public void Only_the_wanted_parts_trail_copies_also_when_their_material_is_missing()
    {
        using var launcher = new TestLauncher(new TestStats
        {
            SpinnerParts = new UpgradeablePartsProfileSO
            {
                Slots =
                [
                    new UpgradeablePartSlotEntry { Slot = "Core", Part = "whirlix/Spinner_Wooden_Dome" },
                    new UpgradeablePartSlotEntry { Slot = "BitChip", Part = "whirlix/Spinner_Red_Knob" },
                ],
            },
        });
        var ghosts = launcher.Whirlix.Object.GetInChildren<WhirlixSpinnerSpinBlurController>()!;
        launcher.ReadAnew("WhirlixSettings/WhirlixEffects", """{ "spinGhosts": { "samples": 5 } }""");
        Await(5);
        var whole = ghosts.Bounds.Size.X;

        // What changes while they are switched off counts, too.
        ghosts.Enabled = false;
        launcher.ReadAnew("WhirlixSettings/WhirlixEffects", """
            { "spinGhosts": { "samples": 6, "slotWhitelist": ["BitChip"], "blurMaterialTemplate": "no such file" } }
            """);
        ghosts.Enabled = true;
        Await(6);

        // A box around them has some room.
        Assert.InRange(ghosts.Bounds.Size.X, 1, whole - 0.4f);

        void Await(int samples) => Assert.True(SpinWait.SpinUntil(
            () =>
            {
                launcher.Frames();
                return ghosts.SampleCount == samples;
            },
            TimeSpan.FromSeconds(60)));
    }
}
