using Engine.Haptics;

namespace Game.Tests.Audio;

/// <summary>Writes down what would be felt.</summary>
internal sealed class Motor : IHaptics
{
    public List<HapticKind> Felt { get; } = [];

    public bool HasMotor { get; set; } = true;

    public bool IsEnabled { get; set; }

    public bool IsCancelled { get; private set; }

    public void Play(HapticKind kind, in HapticPattern pattern) => Felt.Add(kind);

    public void Cancel() => IsCancelled = true;
}
