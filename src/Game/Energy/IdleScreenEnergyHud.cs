using Game.UI;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>Keeps the pill of the idle screen at what the player has. What still flies there counts when it lands.</summary>
public sealed class IdleScreenEnergyHud : Component, IFrameUpdate
{
    private (int Count, int Seconds) shown = (-1, -1);

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    public required EnergyPill Pill { get; init; }

    public void FrameUpdate()
    {
        Pill.Object.IsActiveSelf = Energy.IsActive;
        var count = Math.Max(0, Energy.CurrentSegments - (int)Incoming.AmountOf(RewardType.Energy));
        var now = (count, (int)(Energy.TimeToNext?.TotalSeconds ?? -1));
        if (now == shown)
            return;

        shown = now;
        Pill.Show(count, Energy.TimeToNext is { } time ? GameUtility.FormatClock(time) : "");
    }

    protected override void OnEnabled() => Counters.Register(RewardType.Energy, ScreenType.Idle, Pill.Pill.Icon.Rect);
}
