using Engine.Motion;
using Game.UI;
using UI.Animation.Currency;

namespace SpinnerEnergySystem;

/// <summary>Keeps the meter of a popup at what the player has. What still flies there counts when it lands.</summary>
public sealed class SpinnerEnergyPanelController : Component, IFrameUpdate
{
    private EnergyStatus? shown;
    private Tween? pop;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    public required EnergyMeter Meter { get; init; }

    /// <summary>Tells at once when there is none.</summary>
    public required LocalizedLabel Title { get; init; }

    public required ScreenType Screen { get; init; }

    public void FrameUpdate()
    {
        var now = Energy.StatusWithout(Incoming);
        if (now == shown)
            return;

        if (shown is { } before && now.Count > before.Count)
            Pop();

        shown = now;
        Title.Term = now.IsOut ? "Energy/Out" : "Energy/Title";
        Meter.Show(now);
    }

    protected override void OnEnabled()
    {
        Counters.Register(RewardType.Energy, Screen, Meter.Icon.Rect);
        shown = null;
        FrameUpdate();
    }

    private void Pop()
    {
        pop?.Kill(complete: true);
        pop = Meter.Icon.Transform.Punch(1.18f, 0.05f, 0.16f);
    }
}
