/*
 * Changes sound and effect settings while a whirlix spins, and checks that sound, speed lines and
 * spin ghosts follow without a new run.
 */
using Engine.Audio;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;

namespace Game.Tests.Presentation;

public sealed class ChangedEffectsTests
{
    [Fact]
    public void What_designers_change_during_a_run_is_heard_and_seen_at_once()
    {
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        game.RunFrames(30);
        var whirlix = CurrentWhirlix.Instance.Controller!.Object;
        var flutter = game.World.FindAll<AudioSource>().Single(static source => source.Clip?.Name == "Clip_SpinningTop");
        var (lines, ghosts) = (whirlix.GetInChildren<SpeedLines>()!, whirlix.GetInChildren<WhirlixSpinnerSpinBlurController>()!);
        // Both must be above zero first, or the zeros after the change would prove nothing.
        Assert.True(flutter.Volume > 0 && lines.Strength > 0, $"{flutter.Volume} {lines.Strength}");

        game.ReadAnew("Sound/SoundCatalog", """
            { "continuousPresets": { "spinningTopContinuous": { "soundKey": "Clip_SpinningTop", "volume": 0, "loop": true } } }
            """);
        game.ReadAnew("WhirlixSettings/WhirlixEffects", """
            { "speedLines": { "visibilityThreshold": 1 }, "spinGhosts": { "samples": 12 } }
            """);
        game.RunFrames(1);

        Assert.Equal((0, 0), (flutter.Volume, lines.Strength));
        // The ghosts may take more than the one frame that sound and lines are given.
        game.RunUntil(() => ghosts.SampleCount == 12);
        // The run still goes on, so the silence comes from the new settings and not from its end.
        Assert.Equal(WhirlixPhase.Spinning, CurrentWhirlix.Instance.Phase);
    }
}
