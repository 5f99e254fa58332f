using System.Text.Json.Serialization;
using Engine.Content;

namespace Engine.Haptics;

public enum HapticType { Default, Light, Medium, Heavy, Selection, Success, Warning, Failure }

/// <summary>How an impact is felt where a motor only knows strength and time.</summary>
/// <param name="Strength">0 to 1.</param>
/// <param name="Pulses">Of equal length, with pauses as long as they are.</param>
// Read from a file, a struct would ignore the default without the attribute.
[method: JsonConstructor]
public readonly record struct HapticPattern(
    [property: From(0, to: 1)] float Strength,
    [property: From(0, to: 5)] float Seconds,
    [property: From(1, to: 10)] int Pulses = 1);

/// <summary>The motor of a phone or a controller; every world has one as a module.</summary>
public interface IHaptics
{
    /// <summary>Whether anything can be felt now. Controllers come and go.</summary>
    bool HasMotor { get; }

    /// <summary>The switch for all vibration. Switching it off also ends what is running.</summary>
    bool IsEnabled { get; set; }

    /// <param name="type">For motors that have a feeling of their own for each.</param>
    void Play(HapticType type, in HapticPattern pattern);

    /// <summary>Ends what is running.</summary>
    void Cancel();
}

/// <summary>Keeps the contract where there is no motor, as in a test.</summary>
public sealed class SilentHaptics : IHaptics
{
    public bool HasMotor => false;

    public bool IsEnabled { get; set; } = true;

    public void Play(HapticType type, in HapticPattern pattern)
    {
    }

    public void Cancel()
    {
    }
}
