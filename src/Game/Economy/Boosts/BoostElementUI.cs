/*
 * Builds one row of the boost list and keeps its texts up to date. Add creates the images and
 * labels and hands them to the component; the fields are null otherwise, so a row must come from
 * Add. BoostScreenController stacks the rows by Height and calls Show on those that last.
 */
using Engine.UI;
using Game.UI;

namespace UI.Boost;

/// <summary>A row of the list of boosts: what it does, how long it still lasts, and its factor.</summary>
public sealed class BoostElementUI : UiComponent
{
    public const float Height = 138;

    /// <summary>
    /// How far the name sits above the middle to leave room for the time below it. Show lowers it
    /// to 0 when there is no time.
    /// </summary>
    private const float NameHeight = 28;

    private Image clock = null!;
    private Label title = null!;
    private Label duration = null!;
    private Label multiplier = null!;

    public static BoostElementUI Add(UiRect parent, string icon, string term)
    {
        var rect = parent.AddImage(term, new BoxSprite(Theme.RowPlate, radius: 36)).Rect;
        rect.AddIcon(icon, shadow: 0).Rect.Hang(new Vector2(0, 0.5f), 80, 0, 116, 116);
        var name = AddLine("Name", Theme.Row(46), 166, NameHeight);
        name.Says(term);
        var clock = rect.AddIcon("clock", shadow: 0);
        clock.Rect.Hang(new Vector2(0, 0.5f), 186, -27, 40, 40);
        var duration = AddLine("Duration", Theme.Row(38), 218, -27);
        var multiplier = rect.AddText("Multiplier", "", Theme.Display(72, Theme.Gold));
        multiplier.SmallestSize = 40;
        multiplier.Rect.Hang(new Vector2(1, 0.5f), -114, 0, 180, 100);
        return rect.Object.Add(new BoostElementUI { clock = clock, title = name, duration = duration, multiplier = multiplier });

        Label AddLine(string title, TextStyle style, float left, float y)
        {
            var label = rect.AddText(title, "", style);
            (label.Alignment, label.SmallestSize) = (new Vector2(0, 0.5f), 26);
            // Hang takes the middle of the label, so half of its width of 420 is added to make
            // left its edge. The name thus begins at 166, just where the clock does with 186 - 20.
            label.Rect.Hang(new Vector2(0, 0.5f), left + 210, y, 420, 56);
            return label;
        }
    }

    /// <param name="remaining">The largest of all times for a boost that never ends; its row shows none.</param>
    public void Show(TimeSpan remaining, float factor)
    {
        // Only the exact MaxValue that BoostManager.TryGetRemaining gives counts as endless.
        var ends = remaining < TimeSpan.MaxValue;
        clock.Object.IsActiveSelf = ends;
        duration.Text = ends ? GameUtility.FormatDurationShort(remaining) : "";
        title.Rect.AnchoredPosition = title.Rect.AnchoredPosition with { Y = ends ? NameHeight : 0 };
        multiplier.Text = GameUtility.FormatMultiplier(factor);
    }
}
