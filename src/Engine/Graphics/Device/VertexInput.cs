using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Tells the driver where the vertices of a geometry are and how they are laid out.</summary>
internal sealed unsafe class VertexInput : GpuObject
{
    private const int MovesUntilBusy = 4;

    private readonly GpuBuffer vertices;
    private readonly GpuBuffer indices;
    private readonly VertexLayout layout;

    // Which instance data the slots read now; pointing them there again is most of the cost of a small draw.
    private GpuBuffer? instances;
    private VertexLayout? instanceLayout;
    private int instanceOffset;
    private int moves;

    public VertexInput(GraphicsDevice device, VertexLayout layout, bool stream)
        : base(device, GpuKind.VertexArray, device.Gl.GenVertexArray())
    {
        device.BindVertexInput(this);
        this.layout = layout;
        vertices = new GpuBuffer(device, GpuBufferKind.Vertices, stream);
        indices = new GpuBuffer(device, GpuBufferKind.Indices, stream);
        vertices.Bind();
        Point(layout, 0, divisor: 0);
        indices.Bind();
    }

    public DrawElementsType IndexType { get; private set; }

    /// <summary>Its instance slots have often been moved. Some drivers take another way for such ones, and compile shaders anew for it.</summary>
    public bool IsBusy => moves > MovesUntilBusy;

    /// <summary>What its buffers hold, as <see cref="GraphicsState"/> tells it.</summary>
    public string Description => Placeholders.Describe(layout, instanceLayout, IsBusy);

    public int IndexSize => IndexType == DrawElementsType.UnsignedShort ? 2 : 4;

    public void SetVertices<T>(ReadOnlySpan<T> data) where T : unmanaged => vertices.SetData(data);

    public void SetIndices(ReadOnlySpan<ushort> data)
    {
        Device.BindVertexInput(this);
        indices.SetData(data);
        IndexType = DrawElementsType.UnsignedShort;
    }

    public void SetIndices(ReadOnlySpan<int> data)
    {
        Device.BindVertexInput(this);
        indices.SetData(data);
        IndexType = DrawElementsType.UnsignedInt;
    }

    /// <summary>Replaces some vertices and some short indices; there must be room for them.</summary>
    public void SetPart<T>(int firstVertex, ReadOnlySpan<T> vertexData, int firstIndex, ReadOnlySpan<ushort> indexData) where T : unmanaged
    {
        vertices.SetPart(firstVertex * sizeof(T), vertexData);
        indices.SetPart(firstIndex * sizeof(ushort), indexData);
    }

    public void GrowVertices(int bytesBefore, int bytes) => vertices.Grow(bytesBefore, bytes);

    public void GrowIndices(int before, int count)
    {
        indices.Grow(before * sizeof(ushort), count * sizeof(ushort));
        IndexType = DrawElementsType.UnsignedShort;
    }

    /// <summary>Lets the instance slots read from a place in a buffer. This vertex input must be bound.</summary>
    public void PointInstances(GpuBuffer buffer, VertexLayout layout, int offset)
    {
        if (instances == buffer && instanceLayout == layout && instanceOffset == offset)
            return;

        moves++;
        (instances, instanceLayout, instanceOffset) = (buffer, layout, offset);
        buffer.BindAsVertices();
        Point(layout, offset, divisor: 1);
    }

    private void Point(VertexLayout layout, int offset, uint divisor)
    {
        var gl = Device.Gl;
        foreach (var element in layout.Elements)
        {
            var location = (uint)element.Location;
            var (type, normalized) = element.Type;
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, element.Components, type, normalized, (uint)layout.Stride, (void*)offset);
            gl.VertexAttribDivisor(location, divisor);
            offset += element.Size;
        }
    }
}
