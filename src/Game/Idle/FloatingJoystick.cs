using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Idle;

/// <summary>
/// A stick that appears under the finger, wherever that comes down, and is gone when it is lifted. It soon turns pale, and leaves the
/// road free for players who know it. One finger holds it, and others leave it alone, unless that one only rests on the screen.
/// </summary>
public sealed class FloatingJoystick : UiComponent, ISteeringStick, IPointerDown, IPointerDrag, IPointerUp
{
    private const float Size = 256;
    private const float SmallestSizeFactor = 0.25f;
    private const float PaleSeconds = 0.7f;

    /// <summary>Of its reach. A finger that rests wanders less.</summary>
    private const float RestingWay = 0.15f;

    private UiRect ring = null!;
    private CanvasGroup look = null!;
    private UiRect knob = null!;
    private Tween? fade;
    private float paleAlpha;

    /// <summary>The pointer that holds the stick.</summary>
    private int? holder;
    private bool hasSteered;

    [Inject]
    public GameSetttingsSO? Settings { get; set; }

    public Vector2 Value { get; private set; }

    /// <summary>It has just been taken, and isn't pale yet.</summary>
    public bool IsBright => ring.Object.IsActiveSelf && look.Alpha > paleAlpha;

    private float Reach => Size / 2 * MathF.Max(SmallestSizeFactor, Settings?.JoystickAreaSizeMultiplier ?? 1.5f);

    /// <summary>Makes a stick that takes presses on the whole screen, as far as nothing else does.</summary>
    public static FloatingJoystick Add(Transform parent)
    {
        // A canvas of its own, so that it can be switched off without its screen.
        var area = new SceneObject("Joystick", parent).Add<Canvas>().Rect.Fill();
        area.Object.Add<Image>().Color = Color.Clear;
        area.Object.Add<WindowCover>();
        var ring = area.AddImage("Ring", new BoxSprite(Theme.Ink with { A = 0.2f }, radius: Size)).Rect;
        ring.AddImage("Edge", new RingSprite(Color.White with { A = 0.8f }, Width: 9)).Rect.Fill();
        ring.AddIcon("arrow-left", shadow: 0).Rect.Hang(new Vector2(0, 0.5f), 44, 0, 64, 64);
        ring.AddIcon("arrow-right", shadow: 0).Rect.Hang(new Vector2(1, 0.5f), -44, 0, 64, 64);
        var knob = ring.AddImage("Knob", new BoxSprite(Color.White with { A = 0.85f }, radius: Size)).Rect;
        knob.Hang(new Vector2(0.5f), 0, 0, Size * 0.42f, Size * 0.42f);
        return area.Object.Add(new FloatingJoystick { ring = ring, look = ring.Object.Add<CanvasGroup>(), knob = knob });
    }

    public void PointerDown(in PointerEvent pointer)
    {
        if (holder is null)
            Take(pointer);
    }

    public void PointerDrag(in PointerEvent pointer)
    {
        if (pointer.PointerId == holder)
            Follow(pointer);
        else if (IsRunning && !hasSteered && Vector2.Distance(pointer.Point, Ui.Space.FromPixels(pointer.PressPosition)) > RestingWay * Reach)
            Take(pointer);
    }

    public void PointerUp(in PointerEvent pointer)
    {
        if (pointer.PointerId == holder)
            ForceRelease();
    }

    /// <summary>Lets go, whatever the finger does.</summary>
    public void ForceRelease()
    {
        (holder, hasSteered) = (null, false);
        fade?.Kill();
        Value = Vector2.Zero;
        knob.AnchoredPosition = Vector2.Zero;
        ring.Object.IsActiveSelf = false;
    }

    /// <summary>To be called again once the player has understood it.</summary>
    public void TurnPale()
    {
        var settings = World.Settings<IdleScreenSettings>();
        paleAlpha = SteeringHand.IsUnderstood ? settings.KnownStickAlpha : settings.HeldStickAlpha;
        fade?.Kill();
        fade = look.FadeTo(paleAlpha, PaleSeconds).WithEase(Ease.InQuad).Unscaled();
    }

    protected override void OnEnabled()
    {
        ForceRelease();
        // Quick players press while the whirlix is still being thrown.
        Ui.HandOverPresses(Object);
    }

    private void Take(in PointerEvent pointer)
    {
        holder = pointer.PointerId;
        ring.Size = new Vector2(2 * Reach);
        ring.Transform.Position = new Vector3(pointer.Point, 0);
        ring.Object.IsActiveSelf = true;
        look.Alpha = 1;
        TurnPale();
        Follow(pointer);
    }

    private void Follow(in PointerEvent pointer)
    {
        var way = (pointer.Point - ring.WorldCenter) / Reach;
        Value = way.LengthSquared() > 1 ? Vector2.Normalize(way) : way;
        hasSteered |= Value.Length() > RestingWay;
        knob.AnchoredPosition = Value * Reach;
    }
}
