using Engine.Content;
using Game.UI;

namespace Game.Upgrades;

/// <summary>How the cards that sell upgrades behave and shine. Times are in seconds.</summary>
[SettingsFile("UISettings/UpgradeCardSettings")]
public sealed record UpgradeCardSettings
{
    /// <summary>A card that is held buys again and again, ever faster.</summary>
    public HeldCard Hold { get; init; } = new();

    /// <summary>The card of the booster swings while it can be unlocked, and once for each purchase.</summary>
    public BoosterRing Ring { get; init; } = new();

    /// <summary>Of the lamps for the upgrades since the last new part.</summary>
    public Color ActiveColor { get; init; } = Color.FromHex("FFF9C4");

    /// <summary>Their colour runs to this one at the bottom.</summary>
    public Color ActiveBottomColor { get; init; } = Color.FromHex("FFC914");

    /// <summary>They stay lit when a new part has come, until the next upgrade. Otherwise they go dark.</summary>
    public bool KeepsFullRow { get; init; }

    /// <summary>Amounts that rise from the income card.</summary>
    public RisingIncome Income { get; init; } = new();
}

public sealed record HeldCard
{
    /// <summary>From the press to the first purchase.</summary>
    [From(0)]
    public float InitialDelay { get; init; } = 0.5f;

    /// <summary>From one purchase to the next, at first.</summary>
    [From(0)]
    public float MaxRepeatRate { get; init; } = 0.5f;

    /// <summary>The same in the end.</summary>
    [From(0)]
    public float MinRepeatRate { get; init; } = 0.05f;

    /// <summary>Until it buys at its fastest.</summary>
    [From(0.01)]
    public float SpeedIncreaseTime { get; init; } = 2;
}

public sealed record BoosterRing
{
    /// <summary>In degrees, to each side. Later swings are smaller.</summary>
    public float SwingAngle { get; init; } = 4;

    /// <summary>How often it swings.</summary>
    [From(1, to: 100)]
    public int SwingVibrato { get; init; } = 4;

    /// <summary>Of all swings together.</summary>
    [From(0.01)]
    public float SwingDuration { get; init; } = 0.42f;

    [From(0)]
    public float PauseBetweenRings { get; init; } = 2;
}

public sealed record RisingIncome
{
    [From(0)]
    public float MoveDuration { get; init; } = 1;

    [From(0)]
    public float FadeDuration { get; init; } = 0.5f;

    public Color OvertakeBoostedColor { get; init; } = Theme.Gold;

    public Color ShiftBoostedColor { get; init; } = Theme.Cream;

    public Color OvertakeDefaultColor { get; init; } = Color.FromHex("9CF07A");

    public Color ShiftDefaultColor { get; init; } = Color.White;
}
