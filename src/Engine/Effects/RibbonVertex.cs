using Engine.Graphics;

namespace Engine.Effects;

/// <summary>For <see cref="EffectMaterials.Ribbon"/>: where it is in the world, and in X of Uv how far across, 0 to 1.</summary>
public readonly record struct RibbonVertex(Vector3 Position, Color32 Color, Vector2 Uv)
{
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Position, VertexFormat.Float3),
        new VertexElement(VertexSlot.Color, VertexFormat.Byte4),
        new VertexElement(VertexSlot.Uv, VertexFormat.Float2));
}
