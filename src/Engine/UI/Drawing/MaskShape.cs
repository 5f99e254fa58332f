using Engine.Graphics;

namespace Engine.UI;

/// <summary>The painted shape of a <see cref="ShapeMask"/> and how window pixels lead into its texture.</summary>
internal sealed class MaskShape
{
    public Texture? Page { get; private set; }

    /// <summary>Texture coordinates of a window pixel: the dot products of (x, y, 1) with these two.</summary>
    public Vector3 ToU { get; private set; }

    public Vector3 ToV { get; private set; }

    /// <summary>Lowest u and v and highest u and v of the shape; beyond them everything is cut off.</summary>
    public Vector4 Area { get; private set; }

    /// <param name="toPixels">From the shape's own pixels, top row first, to those of the window.</param>
    public void Set(in SpritePixels pixels, in Matrix3x2 toPixels)
    {
        var region = pixels.Region;
        Page = region.Page;
        Matrix3x2.Invert(toPixels, out var toShape);
        var toUv = toShape
            * Matrix3x2.CreateTranslation(region.Pixels.X + pixels.Margin.Left, region.Pixels.Y + pixels.Margin.Top)
            * Matrix3x2.CreateScale(1f / region.Page.Width, 1f / region.Page.Height);
        ToU = new Vector3(toUv.M11, toUv.M21, toUv.M31);
        ToV = new Vector3(toUv.M12, toUv.M22, toUv.M32);
        var area = region.Uv(0.5f, 0.5f, region.Pixels.Width - 1, region.Pixels.Height - 1);
        Area = new Vector4(area.X, area.Y, area.Right, area.Top);
    }
}
