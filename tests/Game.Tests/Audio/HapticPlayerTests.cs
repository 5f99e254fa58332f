/*
 * Tests the static haptic service against a motor that only writes down what it is told to play.
 * The constructor clears the static state and then adds a bootstrap with two trains of pulses, one
 * of half a second and one without end. Run moves the world on frame by frame, since the trains
 * get their time from there, and the tests count what the motor has felt or read the log.
 */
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
        // HapticService is static, so what an earlier test left in it has to go before the
        // bootstrap sets it up.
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
                    [HapticPresetId.GrassMovementContinuous] = new() { ImpactType = HapticType.Medium, IntervalSeconds = 0.1f, DurationSeconds = 0 },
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
        // Half a second with a pulse every 0.1 seconds makes five.
        Assert.Equal(Enumerable.Repeat(HapticType.Light, 5), motor.Felt);

        var endless = HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous);
        // The handle of a finished train must not stop the one that came after it.
        finite.Stop();
        Run(1);
        Assert.True(endless!.IsPlaying);
        // The five from before and about ten more in one second; frame times don't add up exactly,
        // hence the range.
        Assert.InRange(motor.Felt.Count, 14, 16);

        vibrates.Value = false;
        Assert.False(endless.IsPlaying);
        Assert.Null(HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous));
    }

    [Fact]
    public void A_train_of_ones_own_ends_with_all_and_what_else_is_felt_goes_on()
    {
        HapticService.PlayContinuous(new HapticContinuousProfile { ImpactType = HapticType.Heavy, InitialDelaySeconds = 0.5f, DurationSeconds = 0 });
        Run(0.4);
        Assert.Empty(motor.Felt);

        // Now 0.6 seconds have passed, so after the delay of 0.5 there is room for one or two
        // pulses.
        Run(0.2);
        HapticService.StopContinuous();
        Run(1);
        Assert.InRange(motor.Felt.Count, 1, 2);
        // Cancelling the motor would also cut off effects that don't belong to the train.
        Assert.False(motor.IsCancelled);
    }

    [Fact]
    public void The_log_tells_what_is_felt_a_train_only_once_and_why_nothing_is()
    {
        GameLog.SetEnabled(true);
        using var log = new LogLines("[Haptic]");
        GameEvents.ToggleHapticLogs.Raise();
        GameEvents.HapticRequested.Raise(HapticType.Heavy);
        HapticService.StartContinuousPreset(HapticPresetId.GrassMovementContinuous);
        Run(1);
        for (var i = 0; i < 3; i++)
            HapticService.PlayPreset(HapticPresetId.CardFlip);

        motor.HasMotor = false;
        HapticService.PlayType(HapticType.Light);
        motor.HasMotor = true;
        vibrates.Value = false;
        GameEvents.HapticRequested.Raise(HapticType.Heavy);

        // The train ran for a second and CardFlip was asked for three times, yet each has one
        // line. The endless train stops before vibration is reported off, and the last Heavy
        // leaves no line.
        Assert.Equal(
        [
            "[Haptic] Vibration on", "[Haptic] Heavy", "[Haptic] Continuous start: Medium, interval=0.1, duration=0",
            "[Haptic] CardFlip has no row in the catalogue", "[Haptic] Light (silent: nothing here vibrates)",
            "[Haptic] Continuous stop", "[Haptic] Vibration off",
        ], log.All);
    }

    private void Run(double seconds)
    {
        // Frames of 0.02 seconds, 50 to the second; a part of a frame counts as a whole one.
        for (var i = 0; i < seconds * 50; i++)
            world.Frame(0.02);
    }
}
