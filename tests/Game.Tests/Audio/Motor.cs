/*
 * Adds each type given to Play to a list, leaving out its pattern, and remembers from then on that
 * Cancel was called.
 */
using Engine.Haptics;

namespace Game.Tests.Audio;

/// <summary>Writes down what would be felt.</summary>
internal sealed class Motor : IHaptics
{
    public List<HapticType> Felt { get; } = [];

    public bool HasMotor { get; set; } = true;

    public bool IsEnabled { get; set; }

    public bool IsCancelled { get; private set; }

    public void Play(HapticType type, in HapticPattern pattern) => Felt.Add(type);

    public void Cancel() => IsCancelled = true;
}
