using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>Keeps the meter of a popup at what the player has.</summary>
public sealed class SpinnerEnergyPanelController : EnergyDisplay
{
    private Tween? pop;

    public required EnergyMeter Meter { get; init; }

    /// <summary>Tells at once when there is none.</summary>
    public required LocalizedLabel Title { get; init; }

    protected override UiRect Target => Meter.Icon.Rect;

    protected override void Show(EnergyStatus energy, int countBefore)
    {
        if (energy.Count > countBefore)
            Pop();

        Title.Term = energy.IsOut ? "Energy/Out" : "Energy/Title";
        Meter.Show(energy);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowAnew();
    }

    private void Pop()
    {
        pop?.Kill(complete: true);
        pop = Meter.Icon.Transform.Punch(1.18f, 0.05f, 0.16f);
    }
}
