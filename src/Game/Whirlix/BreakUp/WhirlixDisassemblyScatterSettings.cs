using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>How the pieces fly when the whirlix breaks apart.</summary>
public readonly record struct WhirlixDisassemblyScatterSettings
{
    /// <summary>Speed that each piece gains, in m/s.</summary>
    public float Impulse { get; init; }

    /// <summary>Weight of a random direction beside that of the impact.</summary>
    public float DirectionRandomness { get; init; }

    /// <summary>Spin that each piece gains about a random axis, in degrees per second.</summary>
    public float Torque { get; init; }

    public float InheritVelocityScale { get; init; }
    public float PieceMass { get; init; }
    public float LinearDamping { get; init; }
    public float AngularDamping { get; init; }

    /// <summary>Weight of straight down beside the direction of the impact.</summary>
    public float DownwardBias { get; init; }

    public HapticPresetId HapticPreset { get; init; }
    public bool PlaySound { get; init; }
    public SoundPresetId SoundPreset { get; init; }
}
