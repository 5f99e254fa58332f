using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>How much energy there is of how much, as numbers and as a bar, and the time to the next.</summary>
public sealed class EnergyMeter : UiComponent
{
    private Label count = null!;
    private Label extra = null!;
    private ProgressBar bar = null!;
    private Image endless = null!;
    private UiRect timePlate = null!;
    private IconNumber time = null!;

    /// <summary>Where energy flies to.</summary>
    public Image Icon { get; private set; } = null!;

    public static EnergyMeter Add(UiRect panel)
    {
        var tray = panel.AddImage("Meter", new BoxSprite(Theme.Navy, Theme.Ink, radius: 44)).Rect.At(40, 112, 820, 200);
        var meter = new EnergyMeter { Icon = tray.AddIcon("energy", shadow: 6), bar = ProgressBar.Add(tray, "Fill", 50) };
        meter.Icon.Rect.Around(108, 96, 236, 236);
        meter.bar.Rect.At(212, 128, 572, 50);
        meter.endless = tray.AddIcon("endless", shadow: 0);
        meter.endless.Rect.Around(290, 70, 150, 150);
        meter.count = tray.AddText("Count", "", Theme.Text(94));
        (meter.count.Alignment, meter.count.SmallestSize) = (new Vector2(0, 0.5f), 50);
        meter.count.Rect.At(214, 14, 330, 110);
        meter.extra = tray.AddText("Extra", "", Theme.Display(76, Theme.Gold));
        (meter.extra.Alignment, meter.extra.SmallestSize) = (new Vector2(1, 0.5f), 44);
        meter.extra.Rect.At(556, 20, 228, 100);
        meter.timePlate = tray.AddImage("Time", new BoxSprite(Color.White with { A = 0.14f }, radius: 34)).Rect.At(556, 34, 228, 72);
        meter.time = IconNumber.Add(meter.timePlate, "clock", 58, Theme.Text(50), gap: 8, shadow: 0);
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

    /// <summary>Launches cost nothing.</summary>
    public void ShowEndless()
    {
        count.Text = extra.Text = "";
        Show(isEndless: true, fill: 1);
        timePlate.Object.IsActiveSelf = false;
    }

    private void Show(bool isEndless, float fill)
    {
        endless.Object.IsActiveSelf = isEndless;
        bar.Value = fill;
    }
}
