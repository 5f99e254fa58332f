using Engine.Haptics;
using Engine.Platform;
using Game.Core;
using QL.Haptic;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Audio;

public sealed class HapticPlayerTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly BoolParameter vibrates = new(true);
    private readonly Motor motor = new();

    public HapticPlayerTests()
    {
        StaticState.Reset();
        world.AddModule<IHaptics>(motor);
        new SceneObject("HapticService", world.Scenes.Create("Main")).Add(new HapticServiceBootstrap
        {
            Vibrates = vibrates,
            Catalog = new HapticCatalogSO
            {
                ContinuousPresets = new Dictionary<HapticPresetId, HapticContinuousProfile>
                {
                    [HapticPresetId.SandMovementContinuous] = new() { IntervalSeconds = 0.1f, DurationSeconds = 0.5f },
                    [HapticPresetId.GrassMovementContinuous] = new() { ImpactType = HapticKind.Medium, IntervalSeconds = 0.1f, DurationSeconds = 0 },
                },
            },
        });
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_train_ends_by_itself_or_with_the_next_one_or_with_vibration()
    {
        var finite = HapticService.StartContinuousPreset(HapticPresetId.SandMovementContinuous);
        Run(1);
        Assert.False(finite!.IsPlaying);
        Assert.Equal(Enumerable.Repeat(HapticKind.Light, 5), motor.Felt);

        var endless = HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous);
        finite.Stop();
        Run(1);
        Assert.True(endless!.IsPlaying);
        Assert.InRange(motor.Felt.Count, 14, 16);

        vibrates.Value = false;
        Assert.False(endless.IsPlaying);
        Assert.Null(HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous));
    }

    [Fact]
    public void The_log_tells_what_is_felt_and_a_train_only_once()
    {
        GameLog.SetEnabled(true);
        using var log = new LogLines("[Haptic]");
        GameEvents.ToggleHapticLogs.Raise();
        GameEvents.HapticRequested.Raise(HapticKind.Heavy);
        HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous);
        Run(1);
        vibrates.Value = false;
        GameEvents.HapticRequested.Raise(HapticKind.Heavy);

        Assert.Equal(["[Haptic] Heavy", "[Haptic] Continuous start: Medium, interval=0.1, duration=0", "[Haptic] Continuous stop"], log.All);
    }

    private void Run(double seconds)
    {
        for (var i = 0; i < seconds * 50; i++)
            world.Frame(0.02);
    }
}
