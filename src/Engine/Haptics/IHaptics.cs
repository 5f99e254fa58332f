namespace Engine.Haptics;

public enum HapticKind { Default, Light, Medium, Heavy, Selection, Success, Warning, Failure }

/// <summary>The motor of a phone or a controller; every world has one as a module.</summary>
public interface IHaptics
{
    /// <summary>Whether anything can be felt at all.</summary>
    bool HasMotor { get; }

    /// <summary>The switch for all vibration. Switching it off also ends what is running.</summary>
    bool IsEnabled { get; set; }

    void Play(HapticKind kind);

    /// <summary>Ends what is running.</summary>
    void Cancel();
}

/// <summary>Keeps the contract where there is no motor, as on a desktop.</summary>
public sealed class SilentHaptics : IHaptics
{
    public bool HasMotor => false;

    public bool IsEnabled { get; set; } = true;

    public void Play(HapticKind kind)
    {
    }

    public void Cancel()
    {
    }
}
