using Engine.Content;
using Engine.Motion;

namespace Environment.Collectables;

/// <summary>How coins and diamonds fly into the whirlix that takes them. Times are in seconds.</summary>
[SettingsFile("WhirlixSettings/Collectables")]
public sealed record CollectableSettings
{
    /// <summary>Where they end and burst, seen from the whirlix's tip: to the right, up, and along the course.</summary>
    public Vector3 CollectCompleteParticlePivotOffset { get; init; }

    /// <summary>The size of the burst.</summary>
    [From(0)]
    public float CollectCompleteParticleScaleMultiplier { get; init; } = 1;

    public CoinFlight Coin { get; init; } = new();

    public DiamondFlight Diamond { get; init; } = new();
}

/// <summary>A coin turns and shrinks on its way.</summary>
public sealed record CoinFlight
{
    [From(0.01)]
    public float CollectDuration { get; init; } = 0.35f;

    public Ease CollectEase { get; init; } = Ease.InQuad;

    public float CollectRotationDegrees { get; init; } = 270;
}

/// <summary>A diamond swells first, and then shrinks.</summary>
public sealed record DiamondFlight
{
    [From(0.01)]
    public float PulseDuration { get; init; } = 0.12f;

    [From(0.01)]
    public float ShrinkDuration { get; init; } = 0.23f;

    /// <summary>How large it gets, against the size at which it stood.</summary>
    [From(0)]
    public float PulseScaleMultiplier { get; init; } = 1.25f;

    public Ease PulseEase { get; init; } = Ease.OutBack;

    public Ease ShrinkEase { get; init; } = Ease.InQuad;
}
