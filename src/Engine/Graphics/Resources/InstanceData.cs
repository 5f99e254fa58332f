using System.Buffers;

namespace Engine.Graphics;

/// <summary>
/// Data for explicit instanced draws, one entry a copy of the mesh; the shader reads it from <see cref="VertexSlot.Instance"/> on.
/// It is uploaded when it has changed.
/// </summary>
public abstract class InstanceData
{
    private protected InstanceData(VertexLayout layout) => Layout = layout;

    public int Count { get; private protected set; }

    internal VertexLayout Layout { get; }

    internal abstract GpuBuffer Prepare(GraphicsDevice device);
}

/// <summary>Instance data that a shader has written.</summary>
public sealed class ComputedInstances(ShaderBuffer buffer, VertexLayout layout) : InstanceData(layout)
{
    internal override GpuBuffer Prepare(GraphicsDevice device) => buffer.Prepare(device);
}

/// <inheritdoc/>
public sealed class InstanceData<T> : InstanceData where T : unmanaged
{
    private const int LeastRoom = 128;

    private T[] items = [];
    private GpuBuffer? buffer;
    private bool changed;

    public InstanceData(VertexLayout layout) : base(layout) => layout.Require<T>();

    /// <summary>Starts over with room for this many entries, whose old content is undefined.</summary>
    public Span<T> Write(int count)
    {
        if (items.Length < count)
            Grow(count);

        Count = count;
        changed = true;
        return items.AsSpan(0, count);
    }

    public void Add(in T item)
    {
        if (Count == items.Length)
            Grow(Count + 1);

        items[Count++] = item;
        changed = true;
    }

    /// <summary>Forgets everything and frees its memory.</summary>
    public void Release()
    {
        buffer?.Dispose();
        ArrayPool<T>.Shared.Return(items);
        (items, buffer, Count) = ([], null, 0);
    }

    internal override GpuBuffer Prepare(GraphicsDevice device)
    {
        buffer ??= new GpuBuffer(device, GpuBufferKind.Vertices, stream: true);
        if (changed)
            buffer.SetData<T>(items.AsSpan(0, Count));

        changed = false;
        return buffer;
    }

    /// <summary>Tiles come and go in every run, so what one has left serves the next.</summary>
    private void Grow(int count)
    {
        var larger = ArrayPool<T>.Shared.Rent(Math.Max(Math.Max(count, LeastRoom), items.Length * 2));
        items.CopyTo(larger, 0);
        ArrayPool<T>.Shared.Return(items);
        items = larger;
    }
}
