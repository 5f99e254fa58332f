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

    /// <summary>Where launches cost nothing there is an endless sign in place of the numbers.</summary>
    public void Show(EnergyStatus energy)
    {
        var (isLimited, more) = (energy.IsActive, energy.Count - energy.Maximum);
        endless.Object.IsActiveSelf = !isLimited;
        count.Text = isLimited ? $"{Math.Min(energy.Count, energy.Maximum)}/{energy.Maximum}" : "";
        extra.Text = isLimited && more > 0 ? $"+{more}" : "";
        bar.Value = isLimited ? Math.Min(1, (float)energy.Count / energy.Maximum) : 1;
        timePlate.Object.IsActiveSelf = isLimited && energy.SecondsToNext is not null;
        time.Show(energy.Clock);
    }
}
