using Engine.Content;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>How a whirlix that falls into water breaks apart there, once it is deep enough or after a while, and how its pieces sink.</summary>
[SettingsFile("WhirlixSettings/*UnderwaterDisassembly")]
public sealed record WhirlixUnderwaterDisassemblySO
{
    /// <summary>The file that counts wherever a level names no other.</summary>
    public const string OfAllWater = "WhirlixSettings/WhirlixUnderwaterDisassembly";

    public float ScatterImpulse { get; init; } = 0.5f;
    public float ScatterDirectionRandomness { get; init; } = 0.45f;
    public float ScatterTorque { get; init; } = 60;
    public float InheritVelocityScale { get; init; } = 0.3f;
    public float PieceMass { get; init; } = 0.3f;
    public float LinearDamping { get; init; } = 3;
    public float AngularDamping { get; init; } = 2;
    public float DownwardBias { get; init; } = 0.6f;
    public HapticPresetId HapticPreset { get; init; } = HapticPresetId.CrateBreakMedium;
    public bool PlaySound { get; init; }
    public SoundPresetId SoundPreset { get; init; } = SoundPresetId.CrateBreak;

    /// <summary>The part of gravity that water takes away, 0 to 1.</summary>
    public float BuoyancyGravityScale { get; init; } = 0.7f;

    public float SettleSeconds { get; init; } = 2.5f;
    public float SettleSpeedMps { get; init; } = 0.35f;

    /// <summary>Below the surface.</summary>
    public float SubmergeDepthMeters { get; init; } = 0.45f;

    public float MaxWaitSeconds { get; init; } = 1.25f;

    /// <summary>How fast a whirlix sinks that is still whole; 0 lets it fall as in the air.</summary>
    public float SinkMps { get; init; }

    /// <summary>The share of the rest of its fall that water takes from it at first, a second.</summary>
    [From(0)]
    public float PlungeRate { get; init; } = 7;

    public WhirlixDisassemblyScatterSettings ScatterSettings => new()
    {
        Impulse = ScatterImpulse,
        DirectionRandomness = ScatterDirectionRandomness,
        Torque = ScatterTorque,
        InheritVelocityScale = InheritVelocityScale,
        PieceMass = PieceMass,
        LinearDamping = LinearDamping,
        AngularDamping = AngularDamping,
        DownwardBias = DownwardBias,
        HapticPreset = HapticPreset,
        PlaySound = PlaySound,
        SoundPreset = SoundPreset,
    };
}
