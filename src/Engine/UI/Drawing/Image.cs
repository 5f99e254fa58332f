namespace Engine.UI;

/// <summary>Which part of an image shows while its fill amount is below 1.</summary>
public enum FillKind
{
    None,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,

    /// <summary>Like the hand of a clock, from <see cref="Image.FillStartDegrees"/> on.</summary>
    Radial,
}

/// <summary>A sprite, or a plain area of one colour.</summary>
public sealed class Image : Graphic, ILayoutSized
{
    /// <summary>Null paints the whole rectangle in <see cref="Graphic.Color"/>.</summary>
    public Sprite? Sprite { get; set => ChangeContent(ref field, value); }

    /// <summary>Lets a plain area run from <see cref="Graphic.Color"/> at its top to this one, without a picture as high as the window.</summary>
    public Color? BottomColor { get; set => Change(ref field, value); }

    /// <summary>Fits the sprite into the rectangle instead of stretching it.</summary>
    public bool KeepsAspect { get; set => Change(ref field, value); }

    /// <summary>Above 0 the sprite repeats over the rectangle at so many times its natural size.</summary>
    public float TileScale { get; set => Change(ref field, value); }

    public FillKind Fill { get; set => Change(ref field, value); }

    /// <summary>0 to 1.</summary>
    public float FillAmount { get; set => Change(ref field, Numbers.Clamp01(value)); } = 1;

    /// <summary>Where a radial fill begins: 0 is up, 90 is right.</summary>
    public float FillStartDegrees { get; set => Change(ref field, value); }

    public bool FillsClockwise { get; set => Change(ref field, value); } = true;

    public LayoutSize Measure(Axis axis)
    {
        var length = Sprite?.Size[(int)axis] ?? 0;
        return new LayoutSize(0, length);
    }

    protected override void Build(UiMesh mesh)
    {
        if (Fill != FillKind.None && FillAmount <= 0)
            return;

        if (Sprite is null)
            mesh.Add(mesh.Box, Color, BottomColor ?? Color);
        else if (TileScale > 0 && Sprite.Size != Vector2.Zero)
            AddTiles(mesh, Sprite);
        else
            mesh.Add(Sprite, KeepsAspect && Sprite.Size != Vector2.Zero ? Fit(mesh.Box, Sprite.Size) : mesh.Box, Color);

        if (Fill != FillKind.None && FillAmount < 1)
            FillCutter.Cut(mesh.Quads, mesh.Box, this);
    }

    private static Rect Fit(Rect box, Vector2 size)
    {
        var scale = MathF.Min(box.Width / size.X, box.Height / size.Y);
        var (width, height) = (MathF.Round(size.X * scale), MathF.Round(size.Y * scale));
        return new Rect(MathF.Round(box.Center.X - (width / 2)), MathF.Round(box.Center.Y - (height / 2)), width, height);
    }

    /// <summary>From the bottom left corner on; what reaches over the edges is left to a mask.</summary>
    private void AddTiles(UiMesh mesh, Sprite tile)
    {
        var size = tile.Size * TileScale * mesh.PixelsPerUnit;
        size = Vector2.Max(Vector2.One, new Vector2(MathF.Round(size.X), MathF.Round(size.Y)));
        for (var y = mesh.Box.Y; y < mesh.Box.Top; y += size.Y)
        {
            for (var x = mesh.Box.X; x < mesh.Box.Right; x += size.X)
                mesh.Add(tile, new Rect(x, y, size.X, size.Y), Color);
        }
    }
}
