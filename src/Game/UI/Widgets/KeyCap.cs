using Engine.Input;
using Engine.UI;

namespace Game.UI;

/// <summary>
/// A key of the keyboard, drawn beside what it does, or the button of a game controller while the player uses one. Players with a mouse
/// don't see it, unless it <see cref="IsForAll"/>.
/// </summary>
public sealed class KeyCap : UiComponent, ILateUpdate
{
    private CanvasGroup group = null!;
    private PlayerInput input = null!;
    private Image round = null!;
    private ControllerKind shown;

    /// <summary>What goes down when the key is pressed. Null where only the controller has a button.</summary>
    public UiRect? Cap { get; private set; }

    /// <summary>It also helps those who play with the mouse.</summary>
    public bool IsForAll { get; set; }

    /// <summary>The key only does something while this has the focus, or what lies on it. Null for keys that do so anywhere.</summary>
    public Control? Place { get; set; }

    /// <summary>Does the same on a controller. None is shown where its stick does it, too.</summary>
    public required Key Button { get; init; }

    private bool IsSeen => (Place is null || Ui.Focus.Current?.Transform.IsBelow(Place.Transform) == true) && HasKey;

    private bool HasKey => shown != ControllerKind.None ? Button != Key.None : Cap is not null && (IsForAll || input.Device != InputDevice.Pointer);

    /// <summary>The long key, marked as on keyboards of all languages.</summary>
    /// <param name="button">Does the same on a controller.</param>
    public static KeyCap AddSpace(UiRect parent, float width, Key button)
    {
        var key = Add(parent, button, new Vector2(width, width / 4), roundSize: width * 0.37f);
        var cap = key.AddCap();
        var (middle, bottom, line) = (width / 2, width * 0.14f, width / 40);
        AddLine(middle, bottom, (width * 0.3f) + line, line);
        AddLine(middle - (width * 0.15f), bottom - (width * 0.03f), line, width * 0.06f);
        AddLine(middle + (width * 0.15f), bottom - (width * 0.03f), line, width * 0.06f);
        return key;

        void AddLine(float x, float y, float width, float height) =>
            cap.AddImage("Mark", new BoxSprite(Theme.RowText, radius: line / 2)).Rect.Around(x, y, width, height);
    }

    /// <param name="button">Does the same on a controller.</param>
    public static KeyCap AddLetter(UiRect parent, string letter, Key button, float size)
    {
        var key = Add(parent, button, new Vector2(size), roundSize: size * 1.15f);
        key.AddCap().AddText("Letter", letter, Theme.Row(size * 0.7f)).Rect.Fill();
        return key;
    }

    /// <summary>For what a controller does with its stick.</summary>
    public static KeyCap AddArrow(UiRect parent, string icon, float size)
    {
        var key = Add(parent, Key.None, new Vector2(size), size);
        var arrow = key.AddCap().AddIcon(icon, shadow: 0);
        arrow.Rect.Fill();
        arrow.Color = Theme.RowText;
        return key;
    }

    /// <summary>For what players at the keyboard know anyway.</summary>
    public static KeyCap AddButton(UiRect parent, Key button, float size) => Add(parent, button, new Vector2(size), size);

    public void LateUpdate()
    {
        var kind = input.Device == InputDevice.Controller ? input.Controller : ControllerKind.None;
        if (kind != shown)
            Show(kind);

        group.Alpha = IsSeen ? 1 : 0;
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();

    protected override void OnEnabled() => LateUpdate();

    private static KeyCap Add(UiRect parent, Key button, Vector2 size, float roundSize)
    {
        var place = parent.NewChild("Key");
        place.Size = size;
        var round = place.NewChild<Image>("Button");
        round.IsHitTarget = false;
        round.Rect.Hang(new Vector2(0.5f), 0, 0, roundSize, roundSize);
        round.Object.IsActiveSelf = false;
        return place.Object.Add(new KeyCap { Button = button, round = round, group = place.Object.Add<CanvasGroup>() });
    }

    private UiRect AddCap()
    {
        var height = Rect.Size.Y;
        var (radius, lip) = (height * 0.28f, height * 0.14f);
        var frame = Rect.AddImage("Frame", new BoxSprite(Theme.Navy, radius: radius, rim: height * 0.07f)).Rect;
        frame.Fill();
        Cap = frame.AddImage("Cap", new BoxSprite(Color.White, Theme.RowPlate, radius: radius)).Rect;
        Cap.Fill(bottom: lip);
        return Cap;
    }

    private void Show(ControllerKind kind)
    {
        shown = kind;
        var isRound = kind != ControllerKind.None;
        Cap?.ParentRect!.Object.IsActiveSelf = !isRound;
        round.Object.IsActiveSelf = isRound && Button != Key.None;
        if (round.Object.IsActiveSelf)
            round.Sprite = new PadButtonSprite(Button, kind);
    }
}
