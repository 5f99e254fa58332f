using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>Lets the bands be heard and felt while the pull changes.</summary>
public sealed class LaunchPullFeedback : Component, ILateUpdate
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

    protected override void OnDisabled() => Stop();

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
