using Engine.Content;
using Engine.Motion;

namespace Game.Idle;

/// <summary>The number that counts up for coins from the road. Times are in seconds, and each coin of a quick row begins them anew.</summary>
[SettingsFile("UISettings/IdleScreenCoinCollectFeedbackSettings", IsOptional = true)]
public sealed record IdleScreenCoinCollectFeedbackSettings
{
    [From(0.01)]
    public float FadeInDuration { get; init; } = 0.12f;

    [From(0.01)]
    public float FadeOutDuration { get; init; } = 0.15f;

    /// <summary>The number leaves by the same way back.</summary>
    public Ease FadeEase { get; init; } = Ease.Linear;

    [From(0.01)]
    public float CountUpDuration { get; init; } = 0.27f;

    public Ease CountUpEase { get; init; } = Ease.OutCubic;

    public string AmountPrefix { get; init; } = "+";

    /// <summary>How long the full number then stays.</summary>
    [From(0)]
    public float HoldDuration { get; init; } = 0.46f;
}
