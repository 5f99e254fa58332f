using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>How many launches the player has, and on a tab below the time to the next.</summary>
public sealed class EnergyPill : UiComponent
{
    private static readonly Color Empty = Color.FromHex("FF9AA5");

    public CurrencyPill Pill { get; private init; } = null!;

    /// <summary>Opens what sells energy.</summary>
    public QLButton Button { get; private init; } = null!;

    private Label Time { get; init; } = null!;

    /// <param name="timeToNext">Empty hides the tab.</param>
    public void Show(int count, string timeToNext)
    {
        Pill.Amount.Text = count.ToString(CultureInfo.CurrentCulture);
        Pill.Amount.Color = count > 0 ? Color.White : Empty;
        Time.Text = timeToNext;
        Time.Transform.Parent!.Object.IsActiveSelf = timeToNext.Length > 0;
    }

    public static EnergyPill Add(UiRect parent)
    {
        var place = parent.NewChild("Energy").At(676, 52, 222, CurrencyPill.Height + 42);
        var time = AddTime(place);
        var pill = CurrencyPill.Add(place, "energy", "0");
        pill.Rect.At(0, 0, 222, CurrencyPill.Height);
        return place.Object.Add(new EnergyPill { Pill = pill, Button = pill.Object.Add<QLButton>(), Time = time });
    }

    private static Label AddTime(UiRect place)
    {
        var tab = place.AddImage("Countdown", new BoxSprite(Theme.Navy with { A = 0.82f }, radius: 22));
        tab.Rect.At(40, 56, 164, 62);
        tab.Rect.AddIcon("clock", shadow: 0).Rect.Around(30, 39, 34, 34);
        var time = tab.Rect.AddText("Time", "", Theme.Text(32));
        time.Color = Theme.PaleText;
        time.Rect.Fill(46, 18, 8);
        return time;
    }
}
