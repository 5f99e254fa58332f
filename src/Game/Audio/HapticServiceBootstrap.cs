/*
 * Turns haptic requests into pulses on the device. While enabled it is the player behind
 * `HapticService` and also listens to `GameEvents`. A single impact goes to the device at once,
 * whereas a train is only stored in `current`, and `FrameUpdate` sends its pulses as they fall
 * due. There is one slot, so starting a train drops the one before.
 */
using Engine.Haptics;
using QuarletSDK.ParameterSystem;

namespace QL.Haptic;

/// <summary>The haptic player of the game: sends presets from the catalogue to the device, if the player wants them.</summary>
public sealed class HapticServiceBootstrap : Component, IHapticPlayer, IFrameUpdate
{
    /// <summary>
    /// In seconds. A profile may have an interval of 0; without this floor such a train would be
    /// due again even in a frame where the clock hasn't moved.
    /// </summary>
    private const float ShortestInterval = 0.01f;

    private IHaptics device = null!;
    private Train? current;
    private bool isLogged;

    /// <summary>The last one that was told. Who wants a train asks for it in each frame.</summary>
    private HapticPresetId? missing;

    [Inject]
    public HapticCatalogSO Catalog { get; set; } = null!;

    [Inject("Vibration")]
    public GenericParameter<bool> Vibrates { get; set; } = null!;

    /// <summary>Also for those who pass by the facade, so that it asks again what the player wants.</summary>
    public void Play(HapticType type)
    {
        if (!device.IsEnabled)
            return;

        if (isLogged)
            Note($"{type}");

        Feel(type);
    }

    /// <summary>
    /// True means that the catalogue has the preset, not that anything was felt: a disabled device
    /// still gives true.
    /// </summary>
    public bool Play(HapticPresetId preset)
    {
        if (Catalog.TryGetImpact(preset, out var type))
        {
            Play(type);
            return true;
        }

        NoteMissing(preset);
        return false;
    }

    public IHapticLoopHandle? Start(HapticPresetId preset)
    {
        if (Catalog.TryGetContinuous(preset, out var profile))
            return Start(profile);

        NoteMissing(preset);
        return null;
    }

    public IHapticLoopHandle Start(HapticContinuousProfile profile)
    {
        Stop();
        if (isLogged)
            Note($"Continuous start: {profile.ImpactType}, interval={profile.IntervalSeconds}, duration={profile.DurationSeconds}");

        // Nothing is felt yet, even without a delay; the first pulse comes from `FrameUpdate`.
        return current = new Train(this, profile, World.Clock.Time + profile.InitialDelaySeconds);
    }

    /// <summary>Its last pulse is short, and what else is felt goes on.</summary>
    public void Stop()
    {
        if (current is null)
            return;

        current = null;
        Note("Continuous stop");
    }

    public void FrameUpdate()
    {
        if (current is not { } train || World.Clock.Time < train.Next)
            return;

        if (train.HasRunOut)
        {
            Stop();
            return;
        }

        Feel(train.Profile.ImpactType);
        // Counted from now rather than from the missed due time, so a long frame costs pulses
        // instead of causing a burst of late ones.
        train.Advance(World.Clock.Time);
    }

    protected override void OnCreated() => device = World.Get<IHaptics>();

    protected override void OnEnabled()
    {
        HapticService.Player = this;
        GameEvents.HapticRequested += Play;
        GameEvents.ToggleHapticLogs += ToggleLogs;
        Vibrates.ValueChanged += Apply;
        Apply(Vibrates.Value);
    }

    protected override void OnDisabled()
    {
        Stop();
        // `Stop` only forgets the train, so what the device is still doing is cancelled
        // separately.
        device.Cancel();
        HapticService.Player = null;
        GameEvents.HapticRequested -= Play;
        GameEvents.ToggleHapticLogs -= ToggleLogs;
        Vibrates.ValueChanged -= Apply;
    }

    private void Feel(HapticType type) => device.Play(type, Catalog.Patterns.GetValueOrDefault(type));

    private void ToggleLogs()
    {
        (isLogged, missing) = (!isLogged, null);
        NoteSwitch();
    }

    /// <summary>
    /// Both flags must change together: the facade checks its own, `Play` the device's. Switching
    /// off also drops the train, because `FrameUpdate` checks neither; switching on doesn't bring
    /// it back.
    /// </summary>
    private void Apply(bool isOn)
    {
        (HapticService.Enabled, device.IsEnabled) = (isOn, isOn);
        if (!isOn)
            Stop();

        NoteSwitch();
    }

    private void NoteSwitch() => Note(device.IsEnabled ? "Vibration on" : "Vibration off");

    /// <summary>
    /// Only repeats in a row are held back: A, A, B, A is noted three times.
    /// </summary>
    private void NoteMissing(HapticPresetId preset)
    {
        if (!isLogged || preset == missing)
            return;

        missing = preset;
        Note($"{preset} has no row in the catalogue");
    }

    private void Note(string what)
    {
        if (isLogged)
            GameLog.Info($"[Haptic] {what}{(device.HasMotor ? "" : " (silent: nothing here vibrates)")}");
    }

    private sealed class Train(HapticServiceBootstrap player, HapticContinuousProfile profile, double start) : IHapticLoopHandle
    {
        private readonly double end = profile.IsInfinite ? double.PositiveInfinity : start + profile.DurationSeconds;

        public HapticContinuousProfile Profile => profile;

        /// <summary>When the next impact is due.</summary>
        public double Next { get; private set; } = start;

        /// <summary>
        /// Judged by the next due time. With interval 0.08 and duration 0.2, pulses fall at about
        /// 0, 0.08 and 0.16; the next, 0.24, is past the end, yet `IsPlaying` stays true until
        /// then.
        /// </summary>
        public bool HasRunOut => Next >= end;

        public bool IsPlaying => player.current == this;

        public void Advance(double now) => Next = now + MathF.Max(profile.IntervalSeconds, ShortestInterval);

        public void Stop()
        {
            if (IsPlaying)
                player.Stop();
        }
    }
}
