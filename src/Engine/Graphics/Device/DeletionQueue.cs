/*
 * Holds handles of driver objects in a concurrent queue, so that Add may be called from several
 * threads without a lock. Run empties it and makes the GL calls, so it belongs on the thread that
 * owns the GL context.
 */
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>What nobody uses any more, until the drawing thread finds time to delete it.</summary>
internal sealed class DeletionQueue(GL gl)
{
    private readonly ConcurrentQueue<(GpuKind Kind, uint Handle)> condemned = new();

    public void Add(GpuKind kind, uint handle) => condemned.Enqueue((kind, handle));

    /// <summary>True when something was deleted.</summary>
    public bool Run()
    {
        if (condemned.IsEmpty)
            return false;

        // Takes entries until none is left, so what other threads add meanwhile goes in the same
        // run.
        while (condemned.TryDequeue(out var entry))
            Delete(entry.Kind, entry.Handle);

        return true;
    }

    private void Delete(GpuKind kind, uint handle)
    {
        switch (kind)
        {
            case GpuKind.Buffer: gl.DeleteBuffer(handle); break;
            case GpuKind.Texture: gl.DeleteTexture(handle); break;
            case GpuKind.VertexArray: gl.DeleteVertexArray(handle); break;
            case GpuKind.Framebuffer: gl.DeleteFramebuffer(handle); break;
            case GpuKind.Renderbuffer: gl.DeleteRenderbuffer(handle); break;
            case GpuKind.Program: gl.DeleteProgram(handle); break;
        }
    }
}
