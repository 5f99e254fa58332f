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
    private Sprite? sprite;
    private bool keepsAspect;
    private float tileScale;
    private FillKind fill;
    private float fillAmount = 1;
    private float fillStartDegrees;
    private bool fillsClockwise = true;

    /// <summary>Null paints the whole rectangle in <see cref="Graphic.Color"/>.</summary>
    public Sprite? Sprite
    {
        get => sprite;
        set => ChangeContent(ref sprite, value);
    }

    /// <summary>Fits the sprite into the rectangle instead of stretching it.</summary>
    public bool KeepsAspect
    {
        get => keepsAspect;
        set => Change(ref keepsAspect, value);
    }

    /// <summary>Above 0 the sprite repeats over the rectangle at so many times its natural size.</summary>
    public float TileScale
    {
        get => tileScale;
        set => Change(ref tileScale, value);
    }

    public FillKind Fill
    {
        get => fill;
        set => Change(ref fill, value);
    }

    /// <summary>0 to 1.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, Numbers.Clamp01(value));
    }

    /// <summary>Where a radial fill begins: 0 is up, 90 is right.</summary>
    public float FillStartDegrees
    {
        get => fillStartDegrees;
        set => Change(ref fillStartDegrees, value);
    }

    public bool FillsClockwise
    {
        get => fillsClockwise;
        set => Change(ref fillsClockwise, value);
    }

    public LayoutSize Measure(Axis axis)
    {
        var length = sprite?.Size[(int)axis] ?? 0;
        return new LayoutSize(0, length);
    }

    /// <summary>Takes the sprite's natural size.</summary>
    public void UseNaturalSize()
    {
        if (sprite is not null)
            Rect.Size = sprite.Size;
    }

    protected override void Build(UiMesh mesh)
    {
    }
}
