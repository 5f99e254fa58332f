using Engine.Haptics;
using Engine.Platform;

namespace QL.Haptic;

/// <summary>A train of impacts that somebody has started, and may stop.</summary>
public interface IHapticLoopHandle : IDisposable
{
    /// <summary>False once it has run out or another train has taken its place.</summary>
    bool IsPlaying { get; }

    /// <summary>Stops this train only, never a newer one.</summary>
    void Stop();

    void IDisposable.Dispose() => Stop();
}

/// <summary>What the facade asks to vibrate.</summary>
public interface IHapticPlayer
{
    void Play(HapticType type);

    bool Play(HapticPresetId preset);

    /// <summary>Null when there is no such train.</summary>
    IHapticLoopHandle? Start(HapticPresetId preset);

    IHapticLoopHandle Start(HapticContinuousProfile profile);

    /// <summary>Ends the train that plays, whoever started it.</summary>
    void Stop();
}

/// <summary>Where everybody asks for vibration, by preset. With vibration off or without the preset a request does nothing.</summary>
public static class HapticService
{
    static HapticService() => StaticState.OnReset(static () => (Enabled, Player) = (true, null));

    /// <summary>The player's choice.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>The haptic player of the scene puts itself here.</summary>
    public static IHapticPlayer? Player { get; set; }

    public static void PlayType(HapticType type)
    {
        if (Enabled)
            Player?.Play(type);
    }

    /// <summary>Tells whether it could.</summary>
    public static bool PlayPreset(HapticPresetId preset) => Enabled && Player?.Play(preset) == true;

    /// <summary>Starts impacts that go on; the newest train plays. Null when nothing vibrates.</summary>
    public static IHapticLoopHandle? StartContinuousPreset(HapticPresetId preset) => Enabled ? Player?.Start(preset) : null;

    /// <summary>The same for a train that is in no catalogue.</summary>
    public static IHapticLoopHandle? StartContinuous(HapticContinuousProfile profile) => Enabled ? Player?.Start(profile) : null;

    /// <summary>For a train that ends by itself, or with <see cref="StopContinuous"/>.</summary>
    public static void PlayContinuous(HapticContinuousProfile profile) => StartContinuous(profile);

    /// <inheritdoc cref="IHapticPlayer.Stop"/>
    public static void StopContinuous() => Player?.Stop();
}
