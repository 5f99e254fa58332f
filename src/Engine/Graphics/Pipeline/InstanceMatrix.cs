namespace Engine.Graphics;

/// <summary>Where an object stands, and how much of it is shown, as mesh.glsl reads it.</summary>
internal readonly struct InstanceMatrix(in Matrix4x4 m, float share)
{
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Instance, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 1, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 2, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 3, VertexFormat.Float));

    public readonly Vector4 Row0 = new(m.M11, m.M21, m.M31, m.M41);
    public readonly Vector4 Row1 = new(m.M12, m.M22, m.M32, m.M42);
    public readonly Vector4 Row2 = new(m.M13, m.M23, m.M33, m.M43);
    public readonly float Share = share;
}
