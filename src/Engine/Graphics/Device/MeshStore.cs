using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>
/// Holds the meshes of all things in the same buffers, so that one call can draw many different ones.
/// </summary>
internal sealed class MeshStore
{
    /// <summary>Indices have 16 bits.</summary>
    public const int MostVertices = ushort.MaxValue;

    /// <summary>
    /// Enough for whole levels: to grow means to copy all, which a player sees as a hitch. But what stays empty takes memory, too.
    /// </summary>
    private const int FirstVertices = 5 << 17;
    private const int FirstIndices = 9 << 18;

    /// <summary>Of the buffers, whenever they are full. Doubled, they would soon hold more air than meshes.</summary>
    private const int MoreVertices = 1 << 18;
    private const int MoreIndices = 1 << 20;

    private readonly FreeSpace vertices = new();
    private readonly FreeSpace indices = new();
    private readonly ConcurrentQueue<(int Vertex, int VertexCount, int Index, int IndexCount)> released = new();
    private readonly int vertexSize;

    public MeshStore(GraphicsDevice device, VertexLayout layout)
    {
        vertexSize = layout.Stride;
        Input = new VertexInput(device, layout, stream: false);
    }

    public VertexInput Input { get; }

    public MeshPlace Add<T>(ReadOnlySpan<T> vertexData, ReadOnlySpan<ushort> indexData) where T : unmanaged
    {
        while (released.TryDequeue(out var old))
        {
            vertices.GiveBack(old.Vertex, old.VertexCount);
            indices.GiveBack(old.Index, old.IndexCount);
        }

        var place = new MeshPlace(this, TakeVertices(vertexData.Length), vertexData.Length, TakeIndices(indexData.Length), indexData.Length);
        Input.SetPart(place.FirstVertex, vertexData, place.FirstIndex, indexData);
        return place;
    }

    /// <summary>May be called from any thread.</summary>
    public void Release(MeshPlace place) =>
        released.Enqueue((place.FirstVertex, place.VertexCount, place.FirstIndex, place.IndexCount));

    private int TakeVertices(int count)
    {
        if (vertices.Take(count) is { } place)
            return place;

        var before = vertices.Size;
        vertices.Grow(before > 0 ? before + MoreVertices : FirstVertices);
        Input.GrowVertices(before * vertexSize, vertices.Size * vertexSize);
        return TakeVertices(count);
    }

    private int TakeIndices(int count)
    {
        if (indices.Take(count) is { } place)
            return place;

        var before = indices.Size;
        indices.Grow(before > 0 ? before + MoreIndices : FirstIndices);
        Input.GrowIndices(before, indices.Size);
        return TakeIndices(count);
    }
}

/// <summary>The part of a <see cref="MeshStore"/> that a mesh fills. It is free again when the mesh is forgotten.</summary>
internal sealed class MeshPlace(MeshStore store, int firstVertex, int vertexCount, int firstIndex, int indexCount)
{
    ~MeshPlace() => store.Release(this);

    public int FirstVertex => firstVertex;

    public int VertexCount => vertexCount;

    public int FirstIndex => firstIndex;

    public int IndexCount => indexCount;
}
