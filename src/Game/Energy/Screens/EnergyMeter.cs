/*
 * Builds the meter of an energy popup and switches it between two faces on one tray: count, bar
 * and small clock while a launch is possible, and a large countdown once energy is out. Add
 * creates both faces and fills the fields, and Show then sets them from a single status, so it can
 * be called at any time and in any order of states.
 */
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>
/// How much energy there is of how much, as numbers and as a bar, and the time to the next. Without any, that time is all that counts.
/// </summary>
public sealed class EnergyMeter : UiComponent
{
    private Label count = null!;
    private Label extra = null!;
    private ProgressBar bar = null!;
    private Image endless = null!;
    private UiRect timePlate = null!;
    private IconNumber time = null!;
    private Image dark = null!;
    private UiRect counted = null!;
    private UiRect awaited = null!;
    private IconNumber wait = null!;

    /// <summary>Where energy flies to.</summary>
    public Image Icon { get; private set; } = null!;

    public static EnergyMeter Add(UiRect panel)
    {
        var tray = panel.AddImage("Meter", new BoxSprite(Theme.Navy, Theme.Ink, radius: 44)).Rect.At(40, 112, 820, 200);
        var meter = new EnergyMeter { Icon = tray.AddIcon("energy", shadow: 6) };
        meter.Icon.Rect.Around(108, 96, 236, 236);
        // Lies over the lit icon as its child. Show activates it when energy is out, and being
        // enabled is what can start its flicker.
        meter.dark = OutOfTicketsLightOffAnimator.AddTo(meter.Icon);
        meter.AddCount(tray.NewChild("Counted").Fill());
        meter.AddWait(tray.NewChild("Awaited").At(204, 0, 596, 200));
        return tray.Object.Add(meter);
    }

    /// <summary>Where launches cost nothing there is an endless sign in place of the numbers.</summary>
    public void Show(EnergyStatus energy)
    {
        // IsOut decides, not a count of 0: while new energy still flies to the icon, the count may
        // be 0 although a launch is already possible.
        dark.Object.IsActiveSelf = awaited.Object.IsActiveSelf = energy.IsOut;
        counted.Object.IsActiveSelf = !energy.IsOut;
        wait.Show(energy.Clock);
        // With 7 of 5, more is 2: the count reads 5/5, the extra +2, and the bar stays at 1.
        var (isLimited, more) = (energy.IsActive, energy.Count - energy.Maximum);
        endless.Object.IsActiveSelf = !isLimited;
        count.Text = isLimited ? $"{Math.Min(energy.Count, energy.Maximum)}/{energy.Maximum}" : "";
        extra.Text = isLimited && more > 0 ? $"+{more}" : "";
        // The cast keeps the fraction: 2 of 5 gives 0.4, where whole numbers would give 0.
        bar.Value = isLimited ? Math.Min(1, (float)energy.Count / energy.Maximum) : 1;
        // The plate lies where the extra amount is. They don't meet: a count above the maximum
        // means that none is missing, and then there is no time to the next.
        timePlate.Object.IsActiveSelf = isLimited && energy.SecondsToNext is not null;
        time.Show(energy.Clock);
    }

    private void AddCount(UiRect place)
    {
        counted = place;
        bar = ProgressBar.Add(place, "Fill", 50);
        bar.Rect.At(212, 128, 572, 50);
        endless = place.AddIcon("endless", shadow: 0);
        endless.Rect.Around(290, 70, 150, 150);
        count = place.AddText("Count", "", Theme.Text(94));
        (count.Alignment, count.SmallestSize) = (new Vector2(0, 0.5f), 50);
        count.Rect.At(214, 14, 330, 110);
        extra = place.AddText("Extra", "", Theme.Display(76, Theme.Gold));
        (extra.Alignment, extra.SmallestSize) = (new Vector2(1, 0.5f), 44);
        extra.Rect.At(556, 20, 228, 100);
        timePlate = place.AddImage("Time", new BoxSprite(Color.White with { A = 0.14f }, radius: 34)).Rect.At(556, 34, 228, 72);
        time = IconNumber.Add(timePlate, "clock", 58, Theme.Text(50), gap: 8, shadow: 0);
    }

    private void AddWait(UiRect place)
    {
        awaited = place;
        var hint = place.AddText("Hint", "", Theme.Row(50) with { Color = Theme.PaleText });
        hint.SmallestSize = 34;
        hint.Rect.At(0, 20, 596, 60);
        hint.Says("Energy/Next");
        wait = IconNumber.Add(place.NewChild("Time").At(0, 74, 596, 114), "clock", 96, Theme.Text(108), shadow: 0);
    }
}
