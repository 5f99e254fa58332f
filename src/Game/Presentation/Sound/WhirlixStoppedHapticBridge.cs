using Kestrun.Whirlix;
using QL.Sound;

namespace QL.Haptic;

/// <summary>Lets the end of a run be heard and felt. One that breaks the whirlix makes enough noise itself.</summary>
public sealed class WhirlixStoppedHapticBridge : Component
{
    private WhirlixController whirlix = null!;

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled() => whirlix.RunEnded += Play;

    protected override void OnDisabled() => whirlix.RunEnded -= Play;

    private void Play(RunResult run)
    {
        if (whirlix.IsDisassembled)
            return;

        HapticService.PlayPreset(HapticPresetId.StoppedLight);
        SoundService.Play(run.HasWon ? SoundPresetId.Finish : SoundPresetId.Stopped);
    }
}
