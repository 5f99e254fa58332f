using Engine.UI;

namespace Game.UI;

/// <summary>The large yellow button of a run that fires the boost. It beats while it can do so, and drains while the boost lasts.</summary>
public sealed class BoostButton : UiComponent
{
    private const float UnavailableAlpha = 0.5f;

    private readonly ScaleAnimation beat = new() { Max = 1.05f, Seconds = 0.4f };
    private CanvasGroup group = null!;
    private Image drain = null!;

    public QLButton Button { get; private set; } = null!;

    public Label Caption { get; private set; } = null!;

    /// <summary>False lets pointers through, so that a thumb that rests there steers.</summary>
    public bool CanFire
    {
        set
        {
            Button.Interactable = group.BlocksPointer = beat.Enabled = value;
            group.Alpha = value ? 1 : UnavailableAlpha;
        }
    }

    /// <summary>Of the boost that lasts, 1 to 0. A boost to come is a full one.</summary>
    public float Remaining
    {
        set => drain.FillAmount = 1 - value;
    }

    public static BoostButton Add(UiRect parent, string name)
    {
        // The block moves itself when it is pressed, so its place beats.
        var place = parent.NewChild(name);
        place.Size = new Vector2(212);
        var block = Block.Add(place, "Button", Tone.Yellow, radius: 70, lip: 18);
        block.TurnsGrey = false;
        block.Rect.Fill();
        var button = place.Object.Add(new BoostButton { Button = block.AddControl<QLButton>(), group = place.Object.Add<CanvasGroup>(), drain = block.AddDrain() });
        place.Object.Add(button.beat);
        block.Face.AddIcon("rocket", shadow: 5).Rect.Around(108, 80, 180, 180);
        button.Caption = block.Face.AddText("Caption", "", Theme.Text(46));
        button.Caption.SmallestSize = 30;
        button.Caption.Rect.Around(106, 168, 190, 60);
        return button;
    }
}
