namespace Engine.UI;

/// <summary>
/// Short ways to build and place rectangles. Screens are drawn on paper from the top left corner, so these count from there:
/// x to the right, y down, in canvas units.
/// </summary>
public static class Placement
{
    public static UiRect NewChild(this UiRect parent, string name) => new SceneObject(name, parent.Transform).Add<UiRect>();

    /// <summary>A new rectangle with one component, such as an image.</summary>
    public static T NewChild<T>(this UiRect parent, string name) where T : Component, new() => parent.NewChild(name).Object.Add<T>();

    /// <summary>Places the rectangle by its top left corner, seen from the parent's.</summary>
    public static UiRect At(this UiRect rect, float x, float y, float width, float height) =>
        rect.Hang(new Vector2(0, 1), x + (width * rect.Pivot.X), -y - (height * (1 - rect.Pivot.Y)), width, height);

    /// <summary>Places the rectangle by its middle, seen from the parent's top left corner.</summary>
    public static UiRect Around(this UiRect rect, float x, float y, float width, float height) =>
        rect.At(x - (width / 2), y - (height / 2), width, height);

    /// <summary>Stretches the rectangle over its parent with these distances from the edges.</summary>
    public static UiRect Fill(this UiRect rect, float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        rect.SizeDelta = new Vector2(-left - right, -top - bottom);
        rect.AnchoredPosition = new Vector2(left, bottom) + (rect.SizeDelta * rect.Pivot);
        return rect;
    }

    /// <summary>Puts the pivot at a distance (y upwards) from a point of the parent, given in fractions.</summary>
    public static UiRect Hang(this UiRect rect, Vector2 anchor, float x, float y, float width, float height)
    {
        (rect.AnchorMin, rect.AnchorMax) = (anchor, anchor);
        rect.SizeDelta = new Vector2(width, height);
        rect.AnchoredPosition = new Vector2(x, y);
        return rect;
    }
}
