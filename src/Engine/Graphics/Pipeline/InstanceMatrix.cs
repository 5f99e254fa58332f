/*
 * Packs a transform and a share into 13 floats of vertex data per instance.
 */
namespace Engine.Graphics;

/// <summary>Where an object stands, and how much of it is shown, as mesh.glsl reads it.</summary>
internal readonly record struct InstanceMatrix
{
    /// <summary>
    /// Elements match the fields below in order and size, so change both together.
    /// </summary>
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Instance, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 1, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 2, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 3, VertexFormat.Float));

    public readonly Vector4 Row0;
    public readonly Vector4 Row1;
    public readonly Vector4 Row2;
    public readonly float Share;

    public InstanceMatrix(in Matrix4x4 m, float share)
    {
        // Each row takes a column of m, so its dot product with (x, y, z, 1) gives one transformed
        // coordinate; the fourth column is dropped, which suits only affine matrices.
        Row0 = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Row1 = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Row2 = new Vector4(m.M13, m.M23, m.M33, m.M43);
        Share = share;
    }
}
