using Engine.Input;
using Engine.UI;

namespace Game.UI;

/// <summary>A key of the keyboard, drawn beside what it does. Only players who use keys see it, unless it <see cref="IsForAll"/>.</summary>
public sealed class KeyCap : UiComponent, ILateUpdate
{
    private CanvasGroup group = null!;
    private PlayerInput input = null!;

    /// <summary>What goes down when the key is pressed.</summary>
    public UiRect Cap { get; private set; } = null!;

    /// <summary>It also helps those who play with the mouse.</summary>
    public bool IsForAll { get; set; }

    /// <summary>The long key, marked as on keyboards of all languages.</summary>
    public static KeyCap AddSpace(UiRect parent, float width)
    {
        var key = Add(parent, new Vector2(width, width / 4));
        var (middle, bottom, line) = (width / 2, width * 0.14f, width / 40);
        AddLine(middle, bottom, (width * 0.3f) + line, line);
        AddLine(middle - (width * 0.15f), bottom - (width * 0.03f), line, width * 0.06f);
        AddLine(middle + (width * 0.15f), bottom - (width * 0.03f), line, width * 0.06f);
        return key;

        void AddLine(float x, float y, float width, float height) =>
            key.Cap.AddImage("Mark", new BoxSprite(Theme.RowText, radius: line / 2)).Rect.Around(x, y, width, height);
    }

    public static KeyCap AddLetter(UiRect parent, string letter, float size)
    {
        var key = Add(parent, new Vector2(size));
        key.Cap.AddText("Letter", letter, Theme.Row(size * 0.7f)).Rect.Fill();
        return key;
    }

    public void LateUpdate() => group.Alpha = IsForAll || input.Device != InputDevice.Pointer ? 1 : 0;

    protected override void OnCreated() => input = World.Get<PlayerInput>();

    protected override void OnEnabled() => LateUpdate();

    private static KeyCap Add(UiRect parent, Vector2 size)
    {
        var (radius, lip) = (size.Y * 0.28f, size.Y * 0.14f);
        var frame = parent.AddImage("Key", new BoxSprite(Theme.Navy, radius: radius, rim: size.Y * 0.07f)).Rect;
        frame.Size = size;
        var cap = frame.AddImage("Cap", new BoxSprite(Color.White, Theme.RowPlate, radius: radius)).Rect;
        cap.Fill(bottom: lip);
        return frame.Object.Add(new KeyCap { Cap = cap, group = frame.Object.Add<CanvasGroup>() });
    }
}
