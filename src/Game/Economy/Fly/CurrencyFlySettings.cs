using System.Text;
using Engine.Content;

namespace UI.Animation.Currency;

/// <summary>How icons fly to the counters of what the player owns. Times are in seconds.</summary>
[SettingsFile("UISettings/CurrencyFlySettings", IsOptional = true)]
public sealed record CurrencyFlySettings
{
    private static readonly CounterSettings Usual = new();

    /// <summary>An icon pops out of its place first, then it takes so long to the counter.</summary>
    [From(0)]
    public float Duration { get; init; } = 0.5f;

    /// <summary>So many icons fly, or fewer where the amount is smaller.</summary>
    [From(1, to: CurrencyFlyRequest.MostIcons)]
    public int CurrencyAmount { get; init; } = 10;

    /// <summary>Those that differ from the others.</summary>
    public IReadOnlyList<CounterSettings> Counters { get; init; } = [];

    /// <summary>Asked with each coin that a run finds, so without garbage.</summary>
    public CounterSettings Of(RewardType type, ScreenType screen)
    {
        for (var i = 0; i < Counters.Count; i++)
        {
            if (Counters[i].Type == type && Counters[i].Screen == screen)
                return Counters[i];
        }

        return Usual;
    }
}

/// <summary>A counter, which is named by what it counts and by its screen.</summary>
public sealed record CounterSettings
{
    public RewardType Type { get; init; }

    public ScreenType Screen { get; init; }

    /// <summary>Icons take so many times as long to it: above 1 they are slower.</summary>
    [From(0)]
    public float AnimationSpeedMultiplier { get; init; } = 1;

    /// <summary>Icons are so many times as large as the picture where they land.</summary>
    [From(0.01)]
    public float ScaleFactor { get; init; } = 1;

    /// <summary>From one icon to the next. The number rolls on for as long.</summary>
    [From(0)]
    public float DelayBetweenCurrencies { get; init; } = 0.075f;

    /// <summary>What stands around the amount, which takes the place of {0}.</summary>
    public CompositeFormat CurrencyStringFormat { get; init; } = CompositeFormat.Parse("{0}");
}
