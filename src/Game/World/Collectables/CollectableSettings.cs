using Engine.Content;
using Engine.Motion;

namespace Environment.Collectables;

/// <summary>Where a coin or a diamond flies when it is taken.</summary>
public enum WhirlixRunCollectTarget
{
    /// <summary>Into the whirlix. The player has it at once.</summary>
    Whirlix = 0,

    /// <summary>Over the screen to its counter. The player has it when it arrives.</summary>
    UiCurrency = 1,
}

/// <summary>How coins and diamonds fly when they are taken. Times are in seconds.</summary>
[SettingsFile("WhirlixSettings/Collectables")]
public sealed record CollectableSettings
{
    /// <summary>Where they end and burst in the whirlix, seen from its tip: to the right, up, and along the course.</summary>
    public Vector3 CollectCompleteParticlePivotOffset { get; init; }

    /// <summary>The size of the burst.</summary>
    [From(0)]
    public float CollectCompleteParticleScaleMultiplier { get; init; } = 1;

    public CoinFlight Coin { get; init; } = new();

    public ReturningCoins ReturningCoins { get; init; } = new();

    public DiamondFlight Diamond { get; init; } = new();
}

/// <summary>Small coins that each run finds where earlier ones have taken the large, so that no road is ever empty.</summary>
public sealed record ReturningCoins
{
    /// <summary>Of each row, the first of so many comes back. With 0 what was taken stays away until the level begins anew.</summary>
    [From(0)]
    public int OneOf { get; init; }

    /// <summary>Against the coin that stood there.</summary>
    [From(0.1, to: 1)]
    public float Size { get; init; } = 0.7f;

    /// <inheritdoc cref="Size"/>
    [From(0, to: 1)]
    public double Worth { get; init; } = 1;
}

/// <summary>A thing turns and shrinks on its way.</summary>
public abstract record CollectFlight
{
    /// <summary>Unless the level's file says it at the thing.</summary>
    public WhirlixRunCollectTarget CollectTarget { get; init; }

    /// <summary>The screen that has the counter.</summary>
    public ScreenType UiFlyScreen { get; init; } = ScreenType.Idle;

    /// <summary>How far it still is from the camera when it arrives at the counter, as a part of how far it was.</summary>
    [From(0.05, to: 1)]
    public float UiCollectEndDepthFactor { get; init; } = 0.45f;

    [From(0.01)]
    public float CollectDuration { get; init; }

    public Ease CollectEase { get; init; } = Ease.InQuad;

    public float CollectRotationDegrees { get; init; }
}

public sealed record CoinFlight : CollectFlight
{
    public CoinFlight() => (CollectDuration, CollectRotationDegrees) = (0.35f, 270);
}

/// <summary>On its way into the whirlix a diamond swells first, and then shrinks. What all things have is for its way to the counter.</summary>
public sealed record DiamondFlight : CollectFlight
{
    public DiamondFlight() => (CollectDuration, CollectRotationDegrees) = (0.5f, 360);

    [From(0.01)]
    public float PulseDuration { get; init; } = 0.12f;

    [From(0.01)]
    public float ShrinkDuration { get; init; } = 0.23f;

    /// <summary>How large it gets, against the size at which it stood.</summary>
    [From(0)]
    public float PulseScaleMultiplier { get; init; } = 1.25f;

    /// <summary>How far it rises above its way, so that it doesn't hide the whirlix. At 0 the way is straight.</summary>
    [From(0)]
    public float RiseHeight { get; init; }

    public Ease PulseEase { get; init; } = Ease.OutBack;

    public Ease ShrinkEase { get; init; } = Ease.InQuad;
}
