/*
 * Keeps one ring around the control that has the focus, on a canvas of its own in the persistent
 * scene. AddTo only subscribes to changes of the focus; the first change makes the ring. Each
 * change runs Follow, which shows or hides the ring and fits its corners to the control, while
 * LateUpdate copies the control's place, size and alpha.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>Lies around the control that has the focus of the keys, and comes and fades with it. Without one it rests.</summary>
public sealed class FocusRing : UiComponent, ILateUpdate
{
    /// <summary>Above all screens.</summary>
    private const int SortingOrder = 1000;

    /// <summary>Leaves room for the control's own outline.</summary>
    private const float Gap = 8;

    private KeyFocus focus = null!;
    private Image ring = null!;

    public static void AddTo(GameWorld world)
    {
        FocusRing? made = null;
        var focus = world.Get<UserInterface>().Focus;
        // The captured variable holds the ring between changes, so one call of AddTo makes at most
        // one.
        focus.Changed += () => (made ??= Make(world)).Follow();
    }

    public void LateUpdate()
    {
        // The control can go away without a change of focus being handled here first; the ring
        // then stays as it was.
        if (!focus.Current.Exists())
            return;

        ring.Enabled = !focus.IsScrolledAway;
        ring.Alpha = CanvasGroup.AlphaAt(focus.Current.Object);
        var (target, place) = (focus.Current.FocusArea, focus.Current.FocusArea.Transform);
        // The gap counts on both sides: a target of 100 x 50 gets a ring of 116 x 66.
        Rect.Size = target.Size + new Vector2(2 * Gap);
        (Transform.Position, Transform.Rotation, Transform.LocalScale) = (new Vector3(target.WorldCenter, 0), place.Rotation, place.LossyScale);
    }

    protected override void OnCreated() => focus = Ui.Focus;

    private static FocusRing Make(GameWorld world)
    {
        var canvas = new SceneObject("Focus", world.Scenes.Persistent).Add(new Canvas { SortingOrder = SortingOrder });
        var ring = canvas.Rect.AddImage("Ring", new FocusRingSprite(0));
        return ring.Object.Add(new FocusRing { ring = ring });
    }

    private void Follow()
    {
        Object.IsActiveSelf = focus.Current is { IsWholeScreen: false };
        if (focus.Current is not { IsWholeScreen: false } control)
            return;

        // A sprite with a radius of its own decides the corners, sought on the focus area first
        // and then on the control. Otherwise it is half the shorter side: 200 x 80 gives 40, and
        // 48 with the gap.
        var radius = (control.FocusArea.Object.Get<Image>() ?? control.Object.Get<Image>())?.Sprite switch
        {
            BlockSprite block => block.Radius,
            BoxSprite box => box.Radius,
            _ => MathF.Min(control.Rect.Size.X, control.Rect.Size.Y) / 2,
        };
        ring.Sprite = new FocusRingSprite(radius + Gap);
        // Places the ring at once, so that it isn't seen where the last control was.
        LateUpdate();
    }
}
