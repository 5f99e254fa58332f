namespace Engine.Graphics;

/// <summary>
/// Vertices that are written anew every frame, for particles, trails and the interface. Works without a graphics
/// card too: then they only stay in memory.
/// </summary>
/// <typeparam name="T">A struct that matches the layout byte by byte.</typeparam>
public sealed class VertexStream<T> : Geometry where T : unmanaged
{
    private readonly VertexLayout layout;
    private readonly bool quads;
    private T[] vertices = new T[256];
    private int[] indices = [];
    private int indexCount;
    private bool changed;
    private bool indicesChanged;
    private VertexInput? input;

    /// <param name="quads">
    /// Every four vertices make a rectangle: 0 1 2, 0 2 3. Without it, indices are given by <see cref="SetIndices"/>.
    /// </param>
    public VertexStream(VertexLayout layout, bool quads = true)
    {
        layout.Require<T>();
        this.layout = layout;
        this.quads = quads;
    }

    public int Count { get; private set; }

    /// <summary>Starts over with room for this many vertices, whose old content is undefined.</summary>
    public Span<T> Write(int count)
    {
        if (vertices.Length < count)
            Array.Resize(ref vertices, Math.Max(count, vertices.Length * 2));

        Count = count;
        changed = true;
        if (quads)
            ExtendQuads(count / 4);

        return vertices.AsSpan(0, count);
    }

    /// <summary>Keeps only the first of the vertices written.</summary>
    public void Trim(int count)
    {
        Count = Math.Min(Count, count);
        if (quads)
            indexCount = Count / 4 * 6;
    }

    public void SetIndices(ReadOnlySpan<int> values)
    {
        if (indices.Length < values.Length)
            Array.Resize(ref indices, Math.Max(values.Length, indices.Length * 2));

        values.CopyTo(indices);
        indexCount = values.Length;
        indicesChanged = true;
    }

    internal override SubMesh GetSubMesh(int index) => new(0, indexCount);

    internal override VertexInput? Prepare(GraphicsDevice device)
    {
        if (Count == 0 || indexCount == 0)
            return null;

        input ??= new VertexInput(device, layout, stream: true);
        if (changed)
            input.SetVertices<T>(vertices.AsSpan(0, Count));

        if (indicesChanged)
            input.SetIndices(indices.AsSpan(0, quads ? indices.Length : indexCount));

        changed = indicesChanged = false;
        return input;
    }

    private void ExtendQuads(int count)
    {
        indexCount = count * 6;
        if (indices.Length >= indexCount)
            return;

        indices = new int[Math.Max(indexCount, indices.Length * 2)];
        for (var i = 0; i < indices.Length / 6; i++)
        {
            var vertex = i * 4;
            ReadOnlySpan<int> quad = [vertex, vertex + 1, vertex + 2, vertex, vertex + 2, vertex + 3];
            quad.CopyTo(indices.AsSpan(i * 6));
        }

        indicesChanged = true;
    }
}
