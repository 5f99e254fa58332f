namespace Engine.Graphics;

/// <summary>A run of indices that is drawn with one material.</summary>
public readonly record struct SubMesh(int FirstIndex, int IndexCount);

/// <summary>Something with vertices that can be drawn: a <see cref="Mesh"/>, or a stream that is written anew every frame.</summary>
public abstract class Geometry
{
    private static int lastSortId;

    /// <summary>Ever the same for one geometry; draws are sorted by it.</summary>
    internal int SortId { get; } = Interlocked.Increment(ref lastSortId);

    internal abstract SubMesh GetSubMesh(int index);

    /// <summary>Brings changes to the graphics card. Null while there is nothing to draw.</summary>
    internal abstract VertexInput? Prepare(GraphicsDevice device);
}
