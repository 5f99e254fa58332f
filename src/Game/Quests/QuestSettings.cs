using Engine.Content;
using Engine.Motion;
using UI.Animation.Currency;

namespace QuestSystem;

/// <summary>How quests look and move. Times are in seconds, lengths in canvas units.</summary>
[SettingsFile("UISettings/QuestSettings")]
public sealed record QuestSettings
{
    /// <summary>The button for all quests of the day grows so far again and again while it can be pressed; at 1 it stands still.</summary>
    public float GroupClaimBeatScale { get; init; } = 1.02f;

    /// <summary>Each way.</summary>
    [From(0.01)]
    public float GroupClaimBeatHalfDuration { get; init; } = 0.55f;

    public Ease GroupClaimBeatEase { get; init; } = Ease.InOutSine;

    /// <summary>How far beyond the button its shine begins and ends.</summary>
    [From(0)]
    public float GroupClaimShineOverflowPadding { get; init; } = 20;

    /// <summary>Of the shine's way over the button.</summary>
    [From(0.01)]
    public float GroupClaimShineHalfDuration { get; init; } = 1.866f;

    /// <summary>Until it comes again.</summary>
    public float GroupClaimShineLoopDelay { get; init; } = 0.5f;

    public Ease GroupClaimShineEase { get; init; } = Ease.InOutSine;

    /// <summary>The same as <see cref="GroupClaimBeatScale"/>, for a row whose reward waits.</summary>
    public float ClaimableBeatScale { get; init; } = 1.015f;

    /// <inheritdoc cref="GroupClaimBeatHalfDuration"/>
    [From(0.01)]
    public float ClaimableBeatHalfDuration { get; init; } = 0.55f;

    public Ease ClaimableBeatEase { get; init; } = Ease.InOutSine;

    /// <summary>How much of its colour a claimed row keeps. What it loses is that of the panel: nothing shines through it.</summary>
    [From(0, to: 1)]
    public float ClaimedRowAlpha { get; init; } = 0.7f;

    /// <summary>Rows say how many coins a quest brings. Otherwise they show a heap.</summary>
    public bool CountsCoins { get; init; }

    /// <summary>Whether lights around what advances a quest go out by themselves. Without a value those do that have no button to press.</summary>
    public bool? IntervalHighlight { get; init; }

    /// <summary>At most so many icons fly to a counter for a reward.</summary>
    [From(1, to: CurrencyFlyRequest.MostIcons)]
    public int MaxFlyIcons { get; init; } = 5;

    public QuestToastSettings Toast { get; init; } = new();
}

/// <summary>The messages about quests on the idle screen.</summary>
public sealed record QuestToastSettings
{
    /// <summary>Between two of them.</summary>
    public float InterToastDelay { get; init; } = 0.25f;

    /// <summary>Beside a row of the list.</summary>
    [From(0.01)]
    public float ToastRestScale { get; init; } = 0.794f;

    /// <summary>The share of its size at which it comes and goes.</summary>
    [From(0.01, to: 1)]
    public float EnterScale { get; init; } = 0.88f;

    /// <summary>How far above its place it comes and goes.</summary>
    [From(0)]
    public float SlideOffsetY { get; init; } = 50;

    /// <summary>The sound "quest_progress" ticks along with this and the next: change it too, in art/sounds/rewards.py.</summary>
    public float SlideInDuration { get; init; } = 0.28f;

    /// <summary>Of the count.</summary>
    public float ProgressTweenDuration { get; init; } = 0.7f;

    /// <summary>Of the check mark, once the quest is done.</summary>
    public float CheckPopDuration { get; init; } = 0.35f;

    /// <summary>So long the player can read it then.</summary>
    public float HoldDuration { get; init; } = 1.5f;

    public float SlideOutDuration { get; init; } = 0.25f;
}
