using Kestrun.Whirlix;
using QL.Haptic;

namespace QL.Sound;

/// <summary>Lets a launch be heard and felt: the whirlix that takes its seat, the bands while the pull changes, and the throw.</summary>
public sealed class LaunchFeedback : Component, ILateUpdate
{
    private const float SmallestChangePercent = 0.25f;
    private const double QuietAfterSeconds = 0.25;

    private WhirlixLauncherController launcher = null!;
    private ISoundLoopHandle? sound;
    private IHapticLoopHandle? vibration;
    private float lastCharge;
    private double lastChange;

    public void LateUpdate()
    {
        var change = MathF.Abs(launcher.ChargePercent - lastCharge);
        lastCharge = launcher.ChargePercent;
        if (launcher.IsPulling && change > SmallestChangePercent)
            Play();
        else if (!launcher.IsPulling || World.Clock.UnscaledTime > lastChange + QuietAfterSeconds)
            Stop();
    }

    protected override void OnCreated() => launcher = Object.Require<WhirlixLauncherController>();

    protected override void OnEnabled() => CurrentWhirlix.Instance.PhaseChanged += Follow;

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        Stop();
    }

    private static void Follow(WhirlixPhase phase)
    {
        if (phase == WhirlixPhase.Attached)
        {
            HapticService.PlayPreset(HapticPresetId.LauncherMountMedium);
            SoundService.Play(SoundPresetId.LauncherMount);
        }
        else if (phase == WhirlixPhase.Spinning)
        {
            SoundService.Play(SoundPresetId.LaunchThrow);
            HapticService.PlayPreset(HapticPresetId.LaunchThrowHeavy);
        }
    }

    private void Play()
    {
        lastChange = World.Clock.UnscaledTime;
        SoundLoopSlots.EnsureLoop(SoundPresetId.LaunchPullStretch, ref sound);

        if (vibration is not { IsPlaying: true })
            vibration = HapticService.StartContinuousPreset(HapticPresetId.LaunchPullContinuous);
    }

    private void Stop()
    {
        SoundLoopSlots.ReleaseLoop(ref sound);
        vibration?.Stop();
        vibration = null;
    }
}
