/*
 * Lays out a run's display at fixed coordinates of the page, with sample values that are set once.
 * Only the words for the best distance and the boost come from the caller.
 */
using Engine.UI;

namespace Game.UI.Gallery;

/// <summary>What stands over a run.</summary>
internal static class RunPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        CurrencyPill.Add(page, "coin", "36").Rect.At(Theme.Margin, 52, 226, CurrencyPill.Height);
        CurrencyPill.Add(page, "diamond", "2").Rect.At(Theme.Margin, 150, 182, CurrencyPill.Height);
        IconButton.Add(page, "Pause", Tone.Blue, "pause", size: 108).Rect.Around(984, 100, 108, 108);
        page.AddText("Distance", "248<size=50%> m</size>", Theme.Display(148)).Rect.Around(560, 108, 520, 170);
        var bar = ProgressBar.Add(page, "Course");
        bar.Rect.At(300, 208, 480, 40);
        bar.Value = 0.45f;
        // Placed within the bar, not the page: 216 is 0.45 of the width of 480, so the spinner
        // stands where the bar's value ends. Another value needs another x here.
        bar.Rect.AddIcon("spinner", shadow: 0, edge: 4).Rect.Around(216, 16, 84, 84);
        page.AddIcon("finish").Rect.Around(806, 210, 92, 92);
        page.AddText("Best", words.Best, Theme.Text(30)).Rect.Around(597, 272, 300, 40);

        var gauge = SpeedGauge.Add(page, "Speed");
        // The fill is set apart from the text, so a new speed doesn't move it.
        gauge.Rect.Around(176, 1738, 256, 256);
        (gauge.Speed.Text, gauge.Fill) = ("87", 0.62f);
        var boost = Block.Add(page, "Boost", Tone.Yellow, radius: 70, lip: 18);
        boost.Rect.At(806, 1632, 212, 212);
        boost.Face.AddIcon("rocket", shadow: 5).Rect.Around(108, 80, 180, 180);
        boost.Face.AddText("Text", words.Boost, Theme.Text(46)).Rect.Around(106, 168, 210, 60);
        boost.AddControl<Button>();
    }
}
