using Engine.Content;
using Engine.Motion;
using UI.Screens.Rewards.TripleItAb;

namespace UI.Screens.Rewards.Presentation;

/// <summary>How rewards are shown: what all have in common, then the results of runs. Times are in seconds, lengths in canvas units.</summary>
[SettingsFile("UISettings/RewardX3PresentationSettings")]
public sealed record RewardX3PresentationSettingsSO
{
    public RewardX3BurstSettings Burst { get; init; } = new();

    /// <summary>Of all but diamonds.</summary>
    public RewardRevealCountUpSettings CountUp { get; init; } = new();

    /// <summary>The button that leads on from a reward.</summary>
    public ContinueButtonSettings Continue { get; init; } = new();

    /// <summary>Also offers to multiply coins when the level has nothing left to buy, and no quest counts the advert.</summary>
    public bool MultipliesUselessCoins { get; init; } = true;

    /// <summary>The bar of multipliers, which some players get in place of a button.</summary>
    public MultiplierBarSettings Bar { get; init; } = new();

    /// <summary>The result of a run that ended before the finish.</summary>
    public StoppedResultSettings Stopped { get; init; } = new();

    public WonResultSettings Won { get; init; } = new();
}

public record RewardRevealCountUpSettings
{
    /// <summary>Before the first row counts, in seconds.</summary>
    public float RevealStartDelay { get; init; } = 0.35f;

    /// <summary>Of one row, and of all together when they are multiplied.</summary>
    public float CountUpDuration { get; init; } = 0.6f;

    public Ease CountUpEase { get; init; } = Ease.OutExpo;
}

public sealed record ContinueButtonSettings
{
    /// <summary>It swells to so many times its size when it comes, then settles.</summary>
    public float PopPeakScale { get; init; } = 1.2f;

    public float PopUpDuration { get; init; } = 0.1f;

    public Ease PopUpEase { get; init; } = Ease.OutBack;

    public float PopSettleDuration { get; init; } = 0.12f;

    public Ease PopSettleEase { get; init; } = Ease.OutCubic;

    /// <summary>It grows so far again and again while it waits; at 1 it stands still.</summary>
    public float IdleBeatScale { get; init; } = 1.04f;

    /// <summary>Each way.</summary>
    [From(0.01)]
    public float IdleBeatHalfDuration { get; init; } = 0.85f;

    public Ease IdleBeatEase { get; init; } = Ease.InOutSine;
}
