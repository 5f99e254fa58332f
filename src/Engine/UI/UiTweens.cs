/*
 * Starts tweens that move, fade, colour or fill interface elements over a number of seconds. Each
 * extension method gives the tween service of the element's world a getter, a setter and the end
 * value, then passes the new tween through one helper that ties it to the component and its
 * object.
 */
using Engine.Motion;

namespace Engine.UI;

/// <summary>Tweens of interface elements. The component is their target, and they die with its object.</summary>
public static class UiTweens
{
    /// <summary>
    /// Writes both coordinates, so a tween of X or Y alone on the same rectangle would be
    /// overwritten or overwrite it.
    /// </summary>
    public static Tween AnchoredTo(this UiRect rect, Vector2 position, float seconds) =>
        Own(rect, Tweens(rect).Value(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, position, seconds));

    /// <summary>Leaves the height to others.</summary>
    public static Tween AnchoredXTo(this UiRect rect, float x, float seconds) => Own(rect, Tweens(rect).Value(
        () => rect.AnchoredPosition.X, value => rect.AnchoredPosition = rect.AnchoredPosition with { X = value }, x, seconds));

    /// <summary>
    /// Each step reads the present position and replaces only Y, so a tween of X can run beside it.
    /// </summary>
    public static Tween AnchoredYTo(this UiRect rect, float y, float seconds) => Own(rect, Tweens(rect).Value(
        () => rect.AnchoredPosition.Y, value => rect.AnchoredPosition = rect.AnchoredPosition with { Y = value }, y, seconds));

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Own(group, Tweens(group).Value(() => group.Alpha, value => group.Alpha = value, alpha, seconds));

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) =>
        Own(graphic, Tweens(graphic).Value(() => graphic.Alpha, value => graphic.Alpha = value, alpha, seconds));

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) =>
        Own(graphic, Tweens(graphic).Value(() => graphic.Color, value => graphic.Color = value, color, seconds));

    public static Tween FillTo(this Image image, float amount, float seconds) =>
        Own(image, Tweens(image).Value(() => image.FillAmount, value => image.FillAmount = value, amount, seconds));

    private static Tween Own(Component target, Tween tween) => tween.WithTarget(target).LinkedTo(target.Object);

    /// <summary>
    /// Looked up through the target, so the component must already belong to a world.
    /// </summary>
    private static Tweens Tweens(Component target) => target.World.Get<Tweens>();
}
