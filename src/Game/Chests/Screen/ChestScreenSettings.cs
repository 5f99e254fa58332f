using System.Text;
using Engine.Content;
using Engine.Motion;

namespace SpinnerChest.Idle;

/// <summary>
/// The words that ask for a tap on a chest, which pop up, settle, and beat for as long as they show, and what it brings. Times are in seconds,
/// sizes are times that at rest.
/// </summary>
[SettingsFile("UISettings/ChestScreenSettings")]
public sealed record ChestScreenSettings
{
    [From(0)]
    public float PopScale { get; init; } = 1.18f;

    [From(0)]
    public float BeatScale { get; init; } = 1.08f;

    [From(0)]
    public float PopDuration { get; init; } = 0.25f;

    [From(0)]
    public float SettleDuration { get; init; } = 0.2f;

    /// <summary>Each way.</summary>
    [From(0)]
    public float BeatDuration { get; init; } = 0.7f;

    public Ease PopEase { get; init; } = Ease.OutBack;

    public Ease SettleEase { get; init; } = Ease.InOutSine;

    public Ease BeatEase { get; init; } = Ease.InOutSine;

    /// <summary>Around the number of coins that were in it, which is {0}.</summary>
    public CompositeFormat RewardAmountFormat { get; init; } = CompositeFormat.Parse("{0}");
}
