using Engine.UI;
using Game.UI;

namespace Game.Economy;

/// <summary>A purple button for more income: with a film on its corner as an offer, draining while the boost lasts.</summary>
public sealed class IncomeBoostBlock : UiComponent
{
    private Image drain = null!;
    private Image film = null!;
    private Label time = null!;
    private Label multiplier = null!;

    public QLButton Button { get; private set; } = null!;

    public static IncomeBoostBlock Add(UiRect parent)
    {
        var block = Block.Add(parent, "Income boost", Tone.Purple, radius: 46, lip: 10, rim: 5);
        block.TurnsGrey = false;
        block.Rect.Size = new Vector2(160);
        var shown = block.Object.Add(new IncomeBoostBlock { Button = block.AddControl<QLButton>(), drain = block.AddDrain() });
        block.Face.AddIcon("income").Rect.Around(80, 58, 132, 132);
        shown.multiplier = block.Face.AddText("Multiplier", "", Theme.Display(46, Theme.Gold));
        shown.multiplier.Rect.Around(80, 106, 140, 56);
        shown.film = block.Rect.AddIcon("film");
        shown.film.Rect.Hang(Vector2.One, -14, -14, 72, 72);
        shown.time = IconButton.AddTime(block.Rect, y: -14);
        var caption = block.Rect.AddText("Caption", "", Theme.Text(32));
        caption.SmallestSize = 24;
        caption.Rect.Hang(new Vector2(0.5f, 0), 0, -62, 200, 40);
        caption.Says("Generic/Income", isUpperCase: true);
        block.WidenFocus(shown.Button, below: 76);
        return shown;
    }

    /// <param name="time">What an advert adds, or what is left.</param>
    /// <param name="remaining">Of the boost that lasts, 1 to 0; null when none does.</param>
    /// <param name="canWatch">There is an advert for it.</param>
    public void Show(string factor, string time, float? remaining, bool canWatch)
    {
        (multiplier.Text, this.time.Text) = (factor, time);
        drain.FillAmount = 1 - (remaining ?? 1);
        Button.Interactable = film.Object.IsActiveSelf = canWatch;
    }
}
