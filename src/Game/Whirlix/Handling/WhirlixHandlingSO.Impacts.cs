using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>
/// Which impacts break the whirlix apart, and how its pieces fly. A graze of 0 degrees slides along the obstacle,
/// one of 90 hits it head-on.
/// </summary>
public sealed partial record WhirlixHandlingSO
{
    public bool EnableImpactDisassembly { get; init; } = true;

    /// <summary>Speed into the obstacle that always breaks.</summary>
    public float ImpactDisassemblyThresholdClosureMps { get; init; } = 30;

    public bool EnableImpactSpeedAngleDisassembly { get; init; } = true;

    /// <summary>Faster approaches break at any angle.</summary>
    public float ImpactDisassemblySpeedThresholdKmh { get; init; } = 120;

    public float ImpactDisassemblyGrazeAngleThresholdDeg { get; init; } = 60;
    public bool EnableImpactGrazeSpeedExemption { get; init; } = true;
    public float ImpactDisassemblyGrazeExemptMaxDeg { get; init; } = 10;

    /// <summary>Slower approaches never break; 0 is off.</summary>
    public float ImpactDisassemblySpeedExemptMinKmh { get; init; }

    /// <summary>Losing this much speed at once breaks; 0 is off.</summary>
    public float ImpactDisassemblyHardStopSpeedLossKmh { get; init; } = 40;

    public int ImpactDisassemblyLayerMask { get; init; } = ~LayerMask.Of(Layers.Environment, Layers.Ramp);
    public int ImpactGroundLayerMask { get; init; } = LayerMask.Of(Layers.Environment, Layers.Ramp);

    /// <summary>A contact normal at least this upright is ground on any layer.</summary>
    public float ImpactGroundNormalSkipDot { get; init; } = 0.85f;

    public bool LogImpactDisassemblyDiagnostics { get; init; }
    public float ScatterImpulse { get; init; } = 2;
    public float ScatterDirectionRandomness { get; init; } = 0.35f;

    /// <summary>How much more the pieces fly up than to the sides.</summary>
    public float ScatterLift { get; init; }

    public float PieceMass { get; init; } = 0.3f;

    /// <summary>Spin that each piece gains, in degrees per second.</summary>
    public float ScatterTorque { get; init; } = 180;

    /// <summary>What the pieces keep of the whirlix's speed. They take it away from what was hit.</summary>
    public float InheritVelocityScale { get; init; } = 1;

    public float PieceLinearDamping { get; init; }
    public float PieceAngularDamping { get; init; }

    /// <summary>How the whirlix breaks when nobody asks for anything else.</summary>
    public WhirlixDisassemblyScatterSettings DefaultScatterSettings => new()
    {
        Impulse = ScatterImpulse,
        DirectionRandomness = ScatterDirectionRandomness,
        Torque = ScatterTorque,
        DownwardBias = -ScatterLift,
        InheritVelocityScale = InheritVelocityScale,
        PieceMass = PieceMass,
        LinearDamping = PieceLinearDamping,
        AngularDamping = PieceAngularDamping,
        HapticPreset = HapticPresetId.DeathHeavy,
        PlaySound = true,
        SoundPreset = SoundPresetId.DeathCrash,
    };
}
