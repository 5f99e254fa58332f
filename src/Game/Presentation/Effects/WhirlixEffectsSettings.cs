using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix.Fx;

/// <summary>What lets players see that the whirlix is fast, how it is launched, and that it breaks.</summary>
[SettingsFile("WhirlixSettings/WhirlixEffects")]
public sealed record WhirlixEffectsSettings
{
    /// <summary>The wedges that shoot over the edge of the picture.</summary>
    public SpeedLinesSettings SpeedLines { get; init; } = new();

    /// <summary>The faint copies that trail the spin of the whirlix.</summary>
    public SpinGhostsSettings SpinGhosts { get; init; } = new();

    /// <summary>What flies off where the whirlix leaves the launcher.</summary>
    public LaunchBurstSettings LaunchBurst { get; init; } = new();

    public ViewShakeSettings ViewShake { get; init; } = new();

    /// <summary>How fast the game goes on after a crash, by real seconds. From the last of them on it has its own speed again.</summary>
    public Curve CrashSlowMotion { get; init; } = new(
        new CurveKey(0, 0.06f), new CurveKey(0.07f, 0.08f), new CurveKey(0.12f, 0.35f), new CurveKey(0.45f, 0.4f), new CurveKey(0.75f, 1));

    /// <summary>The same at the finish.</summary>
    public Curve WinSlowMotion { get; init; } = Curve.Constant(1);

    /// <summary>A soft shadow shows where a flight comes down. Otherwise there is only that of the sun, far aside.</summary>
    public bool HasFlightShadow { get; init; }
}

/// <summary>Speed shows lines, and so does each push that adds to it. A push whose value is 0 shows none.</summary>
public sealed record SpeedLinesSettings
{
    /// <summary>Slower, only a launch or a boost shows any.</summary>
    public float MinSpeedKmh { get; init; } = 75;

    /// <summary>From here on more speed shows no more of them.</summary>
    public float MaxDisplaySpeedKmh { get; init; } = 200;

    /// <summary>Many lines come soon above the least speed, and the last ones slowly.</summary>
    public bool EaseSpeedCurve { get; init; } = true;

    /// <summary>The same for pushes.</summary>
    public bool EaseAccelCurve { get; init; } = true;

    /// <summary>The push along its way that shows as many lines as full speed.</summary>
    public float MaxForwardAccelMps2 { get; init; } = 12;

    /// <summary>The gain of speed that does.</summary>
    public float MaxSpeedSurgeMps2 { get; init; } = 8;

    /// <summary>In the air, the push upwards that does.</summary>
    public float MaxVerticalAccelMps2 { get; init; } = 20;

    /// <summary>In the air, the speed upwards that would, but for <see cref="AirborneVelocityWeight"/>.</summary>
    public float MaxUpwardVelocityMps { get; init; } = 8;

    /// <summary>How much the fastest way up counts, against a full push: a whirlix on it feels light, not fast.</summary>
    [From(0, to: 1)]
    public float AirborneVelocityWeight { get; init; } = 0.5f;

    /// <summary>How many of all lines speed and pushes may show.</summary>
    public float SpeedShare { get; init; } = 1;

    /// <summary>Until nothing is left of the lines of a launch. At 0 it shows none.</summary>
    [From(0)]
    public float LaunchSeconds { get; init; }

    /// <summary>A slower launch shows no lines.</summary>
    public float LaunchMinSpeedKmh { get; init; } = 50;

    /// <summary>A launch as fast as this shows all of them.</summary>
    public float LaunchFullSpeedKmh { get; init; } = 160;

    /// <summary>It shows all of them as long as it lasts.</summary>
    public bool BoostShowsLines { get; init; }

    /// <summary>A smaller share of the lines doesn't show at all.</summary>
    public float VisibilityThreshold { get; init; } = 0.01f;

    /// <summary>In seconds: how softly lines come.</summary>
    public float AttackSmoothTime { get; init; } = 0.08f;

    /// <summary>In seconds: how softly they go.</summary>
    public float ReleaseSmoothTime { get; init; } = 0.4f;
}

public sealed record LaunchBurstSettings
{
    [From(0, to: 1000)]
    public int Sparks { get; init; } = 26;

    /// <summary>By how much of the whirlix's speed they fly along. They overtake it at first, then it leaves them behind.</summary>
    public float SparksSpeedShare { get; init; } = 0.8f;

    /// <summary>Of the dust on the ground.</summary>
    [From(0, to: 1000)]
    public int Puffs { get; init; } = 18;

    /// <summary>A launch as fast as this throws up all of it.</summary>
    [From(1)]
    public float FullSpeedKmh { get; init; } = 160;

    /// <summary>The share that even the feeblest launch throws up.</summary>
    [From(0, to: 1)]
    public float LeastStrength { get; init; } = 0.6f;
}

/// <summary>How the picture of a run shakes: how long, and how far to each side.</summary>
public sealed record ViewShakeSettings
{
    public float CrashSeconds { get; init; } = 0.45f;

    public float CrashDegrees { get; init; } = 1.6f;

    public float BoostSeconds { get; init; } = 0.3f;

    public float BoostDegrees { get; init; } = 0.9f;
}
