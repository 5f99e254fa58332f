namespace Engine.Graphics;

internal enum GpuKind
{
    Buffer,
    Texture,
    VertexArray,
    Framebuffer,
    Renderbuffer,
    Program,
}

/// <summary>
/// Something that lives in the graphics driver. Only the drawing thread may delete it, so disposing, and the
/// garbage collector for everything forgotten, only put it on the device's list.
/// </summary>
public abstract class GpuObject : IDisposable
{
    private readonly GpuKind kind;
    private bool released;

    private protected GpuObject(GraphicsDevice device, GpuKind kind, uint handle)
    {
        Device = device;
        this.kind = kind;
        Handle = handle;
    }

    ~GpuObject() => Release();

    internal uint Handle { get; }

    private protected GraphicsDevice Device { get; }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    private void Release()
    {
        if (released)
            return;

        released = true;
        Device.DeleteLater(kind, Handle);
    }
}
