using Kestrun.Whirlix;
using QL.Sound;

namespace QL.Haptic;

/// <summary>Lets the end of a run be heard and felt. One that breaks the whirlix makes enough noise by that.</summary>
public sealed class WhirlixStoppedHapticBridge : Component
{
    private WhirlixController whirlix = null!;

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled()
    {
        whirlix.Disassembled += Break;
        whirlix.RunEnded += Play;
    }

    protected override void OnDisabled()
    {
        whirlix.Disassembled -= Break;
        whirlix.RunEnded -= Play;
    }

    private static void Break(WhirlixDisassemblyScatterSettings scatter)
    {
        HapticService.PlayPreset(scatter.HapticPreset);
        if (scatter.PlaySound)
            SoundService.Play(scatter.SoundPreset);
    }

    private void Play(RunResult run)
    {
        if (whirlix.IsDisassembled)
            return;

        HapticService.PlayPreset(HapticPresetId.StoppedLight);
        SoundService.Play(run.HasWon ? SoundPresetId.Finish : SoundPresetId.Stopped);
    }
}
