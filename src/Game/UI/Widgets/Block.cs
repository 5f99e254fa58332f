using Engine.UI;

namespace Game.UI;

/// <summary>
/// The look of a toy block. With a control beside it the block answers: its face sinks when pressed and turns grey when it
/// can't be used. Put what stands on the block into <see cref="Face"/>.
/// </summary>
public sealed class Block : UiComponent
{
    private Tone tone = Tone.Blue;
    private Control? control;
    private Image image = null!;
    private float radius;
    private float lip;
    private float rim;

    public UiRect Face { get; private set; } = null!;

    public Tone Tone
    {
        get => tone;
        set
        {
            tone = value;
            Show(control?.State ?? ControlState.Normal);
        }
    }

    /// <summary>False keeps the tone when the control can't be used, as for a card whose price shows it.</summary>
    public bool TurnsGrey { get; set; } = true;

    public static Block Add(UiRect parent, string name, Tone tone, float radius = 36, float lip = 14, float rim = 6)
    {
        var rect = parent.NewChild(name);
        var image = rect.Object.Add<Image>();
        var face = rect.NewChild("Face").Fill(bottom: lip);
        return rect.Object.Add(new Block { tone = tone, radius = radius, lip = lip, rim = rim, image = image, Face = face });
    }

    /// <summary>Keeps the face down after a press, until what was asked for has come.</summary>
    public bool StaysDown
    {
        get;
        set
        {
            field = value;
            Show(control?.State ?? ControlState.Normal);
        }
    }

    /// <summary>Makes the block a button.</summary>
    public T AddControl<T>() where T : Control, new()
    {
        var added = Object.Add<T>();
        Follow(added);
        return added;
    }

    /// <summary>Lets the ring of the focus lie around the words below the block, too, or it would cover them.</summary>
    public void WidenFocus(Control control, float below) => control.FocusArea = Rect.NewChild("Focus").Fill(bottom: -below);

    /// <summary>A word in capitals across the face, as on most buttons.</summary>
    public void AddWord(string term, float size, float smallestSize)
    {
        var word = Face.AddText("Word", "", Theme.Text(size));
        word.SmallestSize = smallestSize;
        word.Rect.Fill(24, 0, 24);
        word.Says(term, isUpperCase: true);
    }

    /// <summary>A shade that creeps down the face from its top, as what the block stands for runs out. What is added later lies above it.</summary>
    public Image AddDrain()
    {
        var shade = Face.AddImage("Drain", new BoxSprite(Theme.Ink with { A = 0.6f }, radius: radius));
        shade.Rect.Fill();
        (shade.Fill, shade.FillAmount) = (FillKind.FromTop, 0);
        return shade;
    }

    protected override void OnCreated()
    {
        if (control is null && Object.Get<Control>() is { } beside)
            Follow(beside);

        Show(control?.State ?? ControlState.Normal);
    }

    private void Follow(Control followed)
    {
        control = followed;
        followed.StateChanged += (state, _) => Show(state);
    }

    private void Show(ControlState state)
    {
        var isPressed = StaysDown || state == ControlState.Pressed;
        var shown = state == ControlState.Disabled && TurnsGrey ? Tone.Grey : tone;
        image.Sprite = new BlockSprite(shown, radius, lip, rim, isPressed);
        Face.AnchoredPosition = new Vector2(0, (lip / 2) - (isPressed ? lip * 0.65f : 0));
        Transform.LocalScale = new Vector3(isPressed ? 0.97f : 1);
    }
}
