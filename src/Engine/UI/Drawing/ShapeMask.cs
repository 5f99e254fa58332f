namespace Engine.UI;

/// <summary>
/// Shows what lies below it only where a sprite is opaque, soft where the sprite is: a shine that runs over a rounded
/// button. The sprite covers the mask's rectangle. A rectangle alone is cheaper cut out by a <see cref="RectMask"/>.
/// </summary>
public sealed class ShapeMask : UiComponent
{
    private readonly MaskShape prepared = new();
    private Sprite? shape;

    public Sprite? Shape
    {
        get => shape;
        set
        {
            shape = value;
            if (IsRunning)
                Ui.MarkTreeChanged();
        }
    }

    protected override void OnEnabled() => Ui.MarkTreeChanged();

    protected override void OnDisabled() => Ui.MarkTreeChanged();

    /// <summary>The shape as the shader wants it, or null while there is none.</summary>
    internal MaskShape? Prepare()
    {
        var size = Rect.Box.Size * Ui.PaintedScale;
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        if (shape is null || width <= 0 || height <= 0)
            return null;

        // The box's top left corner is the painting's origin; its y runs downwards.
        var (box, world) = (Rect.Box, Transform.LocalToWorld);
        var toWorld = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        var corner = Ui.Space.ToPixels(Vector2.Transform(new Vector2(box.X, box.Top), toWorld));
        var stretch = Ui.Space.PixelsPerUnit / Ui.PaintedScale;
        var toPixels = Matrix3x2.CreateScale(stretch) * new Matrix3x2(world.M11, world.M12, -world.M21, -world.M22, corner.X, corner.Y);
        prepared.Set(Ui.Sprites.GetWhole(shape, width, height, Ui.PaintedScale), toPixels);
        return prepared;
    }
}
