using Engine.Content;
using Engine.Physics;

namespace Environment.Props;

/// <summary>How the things on and beside the road behave when a whirlix meets them.</summary>
[SettingsFile("WhirlixSettings/RoadThings")]
public sealed record RoadThingSettings
{
    public CrateSettings Crate { get; init; } = new();

    public ConeSettings Cone { get; init; } = new();

    public BushSettings Bush { get; init; } = new();

    public MillSettings Mill { get; init; } = new();

    public LakeSettings Lake { get; init; } = new();

    public FallSettings Fall { get; init; } = new();
}

/// <summary>How the boards of a crate fly off when it breaks.</summary>
public sealed record CrateSettings
{
    /// <summary>Of each board.</summary>
    [From(0.01)]
    public float PieceMass { get; init; } = 0.3f;

    /// <summary>The speed that a hard hit gives them, in metres a second.</summary>
    [From(0)]
    public float ScatterImpulse { get; init; } = 8;

    /// <summary>How fast they spin at most, in degrees a second.</summary>
    [From(0)]
    public float ScatterTorque { get; init; } = 45;

    /// <summary>At 0 they fly straight away from the crate's middle.</summary>
    [From(0)]
    public float ScatterDirectionRandomness { get; init; } = 0.45f;

    /// <summary>How much they fly up rather than apart.</summary>
    [From(0)]
    public float ExplosionUpwardBias { get; init; } = 0.35f;

    /// <summary>By which part some are faster and others slower.</summary>
    [From(0)]
    public float ExplosionSpeedVariation { get; init; } = 0.3f;

    /// <summary>Up to here a hit counts as soft.</summary>
    [From(0)]
    public float ExplosionScaleMinSpeedKmh { get; init; } = 5;

    /// <summary>From here on it is a hard one.</summary>
    [From(0)]
    public float ExplosionScaleMaxSpeedKmh { get; init; } = 100;

    /// <summary>What is left of the impulse at a soft one.</summary>
    [From(0, to: 1)]
    public float ExplosionScaleAtMinSpeed { get; init; } = 0.25f;

    /// <summary>The part of the whirlix's speed that they take along.</summary>
    [From(0)]
    public float InheritVelocityScale { get; init; }

    [From(0)]
    public float PieceLinearDamping { get; init; } = 0.35f;

    [From(0)]
    public float PieceAngularDamping { get; init; } = 2.5f;

    /// <summary>In radians a second.</summary>
    [From(0.1)]
    public float PieceMaxAngularVelocity { get; init; } = 5;

    /// <summary>How they slide and bounce. The ground takes its part: with a "bounciness" of 1 they come back up at half their speed.</summary>
    public PhysicsMaterial PiecePhysicsMaterial { get; init; } = new();

    /// <summary>Seconds until they are gone.</summary>
    [From(0.1)]
    public float ScatterCleanupDelay { get; init; } = 4;

    /// <summary>Seconds in which they pass through everything at first.</summary>
    [From(0)]
    public float ScatterColliderArmDelay { get; init; } = 0.12f;

    /// <summary>The same, where a whirlix has just landed.</summary>
    [From(0)]
    public float ScatterColliderArmDelayLanding { get; init; } = 0.25f;

    /// <summary>Otherwise they hold up the whirlix.</summary>
    public bool IgnoreWhirlixCollisionOnScatter { get; init; } = true;

    /// <summary>Otherwise they bounce off each other, and off cones.</summary>
    public bool IgnoreSiblingCollisionOnScatter { get; init; } = true;

    public float ExplosionScaleAt(float speedKmh) => ExplosionScaleMinSpeedKmh < ExplosionScaleMaxSpeedKmh
        ? Numbers.Remap(speedKmh, ExplosionScaleMinSpeedKmh, ExplosionScaleMaxSpeedKmh, ExplosionScaleAtMinSpeed, 1)
        : 1;
}

/// <summary>When a cone counts as knocked over. 0 means that it doesn't matter.</summary>
public sealed record ConeSettings
{
    /// <summary>Metres from where it stood.</summary>
    [From(0)]
    public float PositionThreshold { get; init; } = 0.25f;

    [From(0)]
    public float RotationThresholdDeg { get; init; } = 12;
}

/// <summary>When a bush swings and loses leaves.</summary>
public sealed record BushSettings
{
    /// <summary>Not again so soon.</summary>
    [From(0)]
    public float RetriggerCooldownSeconds { get; init; } = 0.35f;

    /// <summary>Slower ones pass unnoticed.</summary>
    [From(0)]
    public float MinSpeedKmh { get; init; }

    public bool OneShotPerRun { get; init; }
}

/// <summary>How the sails of mills turn.</summary>
public sealed record MillSettings
{
    public float DegreesPerSecond { get; init; } = 72;

    /// <summary>About which they turn, as their model lies.</summary>
    public Vector3 LocalAxis { get; init; } = Vector3.UnitZ;
}

/// <summary>What happens to a whirlix in deep water.</summary>
public sealed record LakeSettings
{
    /// <summary>The run counts as ended so far before the water.</summary>
    [From(0)]
    public float ShoreBackstepMeters { get; init; } = 0.5f;

    /// <summary>Off, a whirlix stops where it falls in, unless it breaks apart.</summary>
    public bool CoastThroughOnFail { get; init; } = true;

    /// <summary>The least speed that water takes away, a second. Fast ones lose more, so that they sink near the shore.</summary>
    [From(0)]
    public float CoastDragBonus { get; init; } = 0.35f;

    /// <summary>Whether it sinks and breaks apart, as WhirlixUnderwaterDisassembly tells.</summary>
    public bool DisassembleOnFail { get; init; }
}

/// <summary>When a run has fallen off the land.</summary>
public sealed record FallSettings
{
    /// <summary>A height in the world below which every run ends.</summary>
    public float FailWorldY { get; init; } = -1330;

    /// <summary>So far below the ground around it there is no way back either.</summary>
    [From(0.5)]
    public float FailDepthMeters { get; init; } = 3;

    /// <summary>Otherwise the whirlix is held where the run ends.</summary>
    public bool CoastThroughOnFail { get; init; }

    /// <summary>Speed that it loses on its way, a second.</summary>
    [From(0)]
    public float CoastDragBonus { get; init; }
}
