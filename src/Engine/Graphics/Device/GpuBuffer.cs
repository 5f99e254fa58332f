using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

internal enum GpuBufferKind
{
    Vertices,
    Indices,

    /// <summary>Values that many shaders read as one block.</summary>
    Values,

    /// <summary>Numbers that shaders also write.</summary>
    Storage,

    /// <summary>What indirect draws read.</summary>
    Commands,
}

/// <summary>Bytes in the graphics driver. Grows when needed; replacing all of it never waits for draws under way.</summary>
internal sealed unsafe class GpuBuffer : GpuObject
{
    private readonly BufferTargetARB target;
    private readonly bool stream;

    /// <param name="stream">Whether it is filled anew in every frame.</param>
    public GpuBuffer(GraphicsDevice device, GpuBufferKind kind, bool stream)
        : base(device, GpuKind.Buffer, device.Gl.GenBuffer())
    {
        target = kind switch
        {
            GpuBufferKind.Vertices => BufferTargetARB.ArrayBuffer,
            GpuBufferKind.Indices => BufferTargetARB.ElementArrayBuffer,
            GpuBufferKind.Values => BufferTargetARB.UniformBuffer,
            GpuBufferKind.Commands => BufferTargetARB.DrawIndirectBuffer,
            _ => BufferTargetARB.ShaderStorageBuffer,
        };
        this.stream = stream;
    }

    public void Bind() => Device.Gl.BindBuffer(target, Handle);

    /// <summary>For vertex inputs, which also read what a shader has written.</summary>
    public void BindAsVertices() => Device.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, Handle);

    /// <summary>Lets shaders read it in one of their numbered blocks.</summary>
    public void BindToBlock(int number) => Device.Gl.BindBufferBase(target, (uint)number, Handle);

    /// <summary>Fills it with so many zeros. Needs <see cref="GraphicsCapabilities.Compute"/>.</summary>
    public void Clear(int size)
    {
        Bind();
        Device.Gl.BufferData(target, (nuint)size, null, BufferUsageARB.DynamicCopy);
        Device.Gl.ClearBufferData((BufferStorageTarget)target, SizedInternalFormat.R8ui, PixelFormat.RedInteger, PixelType.UnsignedByte, null);
    }

    /// <summary>Index buffers must only be filled while their own vertex array, or none, is bound.</summary>
    public void SetData<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        Bind();
        fixed (byte* start = bytes)
            Device.Gl.BufferData(target, (nuint)bytes.Length, start, stream ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
    }

    /// <summary>Replaces some bytes of it. Like all of the following, this needs no binding and changes none.</summary>
    public void SetPart<T>(int offset, ReadOnlySpan<T> data) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        Device.Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Handle);
        fixed (byte* start = bytes)
            Device.Gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, offset, (nuint)bytes.Length, start);
    }

    /// <summary>Makes it longer and keeps what is in it.</summary>
    public void Grow(int before, int size)
    {
        var gl = Device.Gl;
        var kept = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.CopyReadBuffer, kept);
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Handle);
        if (before > 0)
        {
            gl.BufferData(BufferTargetARB.CopyReadBuffer, (nuint)before, null, BufferUsageARB.StreamCopy);
            gl.CopyBufferSubData(CopyBufferSubDataTarget.CopyWriteBuffer, CopyBufferSubDataTarget.CopyReadBuffer, 0, 0, (nuint)before);
        }

        gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)size, null, BufferUsageARB.StaticDraw);
        if (before > 0)
            gl.CopyBufferSubData(CopyBufferSubDataTarget.CopyReadBuffer, CopyBufferSubDataTarget.CopyWriteBuffer, 0, 0, (nuint)before);

        gl.DeleteBuffer(kept);
    }
}
