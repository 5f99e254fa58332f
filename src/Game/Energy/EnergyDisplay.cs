using Engine.UI;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>
/// Follows how much energy the player has, unless <see cref="GameEvents.SetEnergyDisplayHeld"/> holds it. What still flies there counts when it
/// lands.
/// </summary>
public abstract class EnergyDisplay : Component, IFrameUpdate
{
    private EnergyStatus? shown;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    /// <summary>The screen on which energy flies here.</summary>
    public ScreenType Screen { get; init; } = ScreenType.Idle;

    /// <summary>Where it flies to.</summary>
    protected abstract UiRect Target { get; }

    public void FrameUpdate()
    {
        var (before, now) = (shown, Energy.StatusWithout(Incoming));
        // What flies here counts as it lands, also then.
        if (before is { } held && GameEvents.IsEnergyDisplayHeld && Incoming.AmountOf(RewardType.Energy) == 0)
            now = now with { Count = held.Count, IsOut = held.IsOut };

        if (now == before)
            return;

        shown = now;
        Show(now, before?.Count ?? now.Count);
    }

    /// <param name="countBefore">The same as now when it shows for the first time.</param>
    protected abstract void Show(EnergyStatus energy, int countBefore);

    /// <summary>At once, and without a word of what it was.</summary>
    protected void ShowAnew()
    {
        shown = null;
        FrameUpdate();
    }

    protected override void OnEnabled() => Counters.Register(RewardType.Energy, Screen, Target);
}
