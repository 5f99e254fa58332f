using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Bytes in the graphics driver. Grows when needed; replacing all of it never waits for draws under way.</summary>
internal sealed unsafe class GpuBuffer : GpuObject
{
    private readonly BufferTargetARB target;
    private readonly bool stream;

    public GpuBuffer(GraphicsDevice device, BufferTargetARB target, bool stream)
        : base(device, GpuKind.Buffer, device.Gl.GenBuffer())
    {
        this.target = target;
        this.stream = stream;
    }

    public void Bind() => Device.Gl.BindBuffer(target, Handle);

    /// <summary>Index buffers must only be filled while their own vertex array, or none, is bound.</summary>
    public void SetData<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        Bind();
        fixed (byte* start = bytes)
            Device.Gl.BufferData(target, (nuint)bytes.Length, start, stream ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
    }
}
