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
        meter.dark = OutOfTicketsLightOffAnimator.AddTo(meter.Icon);
        meter.AddCount(tray.NewChild("Counted").Fill());
        meter.AddWait(tray.NewChild("Awaited").At(204, 0, 596, 200));
        return tray.Object.Add(meter);
    }

    /// <param name="timeToNext">Empty when none is missing.</param>
    public void Show(int energy, int maximum, string timeToNext)
    {
        count.Text = $"{Math.Min(energy, maximum)}/{maximum}";
        extra.Text = energy > maximum ? $"+{energy - maximum}" : "";
        Show(isEndless: false, Math.Min(1, (float)energy / maximum));
        timePlate.Object.IsActiveSelf = timeToNext.Length > 0;
        if (timeToNext.Length > 0)
            time.Show(timeToNext);
    }

    /// <summary>There is none, and the player learns that it comes back by itself.</summary>
    public void ShowEmpty(string timeToNext)
    {
        SetEmpty(true);
        wait.Show(timeToNext);
    }

    /// <summary>Launches cost nothing.</summary>
    public void ShowEndless()
    {
        count.Text = extra.Text = "";
        Show(isEndless: true, fill: 1);
        timePlate.Object.IsActiveSelf = false;
    }

    private void Show(bool isEndless, float fill)
    {
        SetEmpty(false);
        endless.Object.IsActiveSelf = isEndless;
        bar.Value = fill;
    }

    private void SetEmpty(bool isEmpty)
    {
        dark.Object.IsActiveSelf = awaited.Object.IsActiveSelf = isEmpty;
        counted.Object.IsActiveSelf = !isEmpty;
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
