using Engine.Haptics;
using QuarletSDK.ParameterSystem;

namespace QL.Haptic;

/// <summary>The haptic player of the game: sends presets from the catalogue to the device, if the player wants them.</summary>
public sealed class HapticServiceBootstrap : Component, IHapticPlayer
{
    private const float ShortestInterval = 0.01f;

    private IHaptics device = null!;
    private Train? current;
    private bool isLogged;

    [Inject]
    public HapticCatalogSO Catalog { get; set; } = null!;

    [Inject("Vibration")]
    public GenericParameter<bool> Vibrates { get; set; } = null!;

    public void Play(HapticKind kind)
    {
        if (isLogged)
            GameLog.Info($"[Haptic] {kind}");

        device.Play(kind);
    }

    public bool Play(HapticPresetId preset)
    {
        if (!Catalog.ImpactPresets.TryGetValue(preset, out var kind))
            return false;

        Play(kind);
        return true;
    }

    public IHapticLoopHandle? Start(HapticPresetId preset)
    {
        if (!Catalog.ContinuousPresets.TryGetValue(preset, out var profile))
            return null;

        Stop();
        current = new Train(this);
        Run(current, profile).Forget($"Vibrating {preset}");
        return current;
    }

    public void Stop()
    {
        if (current is null)
            return;

        current = null;
        device.Cancel();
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
        HapticService.Player = null;
        GameEvents.HapticRequested -= Play;
        GameEvents.ToggleHapticLogs -= ToggleLogs;
        Vibrates.ValueChanged -= Apply;
    }

    private void ToggleLogs() => isLogged = !isLogged;

    private void Apply(bool isOn)
    {
        (HapticService.Enabled, device.IsEnabled) = (isOn, isOn);
        if (!isOn)
            Stop();
    }

    private async Task Run(Train train, HapticContinuousProfile profile)
    {
        if (profile.InitialDelaySeconds > 0)
            await World.Tasks.Delay(profile.InitialDelaySeconds, ClockKind.Game, DestroyToken);

        var interval = MathF.Max(profile.IntervalSeconds, ShortestInterval);
        for (var played = 0f; current == train && (profile.DurationSeconds <= 0 || played < profile.DurationSeconds); played += interval)
        {
            Play(profile.ImpactType);
            await World.Tasks.Delay(interval, ClockKind.Game, DestroyToken);
        }

        if (current == train)
            current = null;
    }

    private sealed class Train(HapticServiceBootstrap player) : IHapticLoopHandle
    {
        public bool IsPlaying => player.current == this;

        public void Stop()
        {
            if (IsPlaying)
                player.Stop();
        }
    }
}
