using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// Numbers on the graphics card that shaders read and write. A shader finds it by the name of its buffer block, like any other
/// value of a material. Needs <see cref="GraphicsCapabilities.Compute"/>.
/// </summary>
public sealed class ShaderBuffer
{
    private byte[]? data;
    private GpuBuffer? gpu;
    private bool changed = true;

    /// <param name="size">In bytes; it begins filled with zeros.</param>
    public ShaderBuffer(int size) => Size = size;

    public int Size { get; }

    /// <summary>Replaces the beginning of the buffer before it is next used; the rest becomes what was last set here.</summary>
    public void SetData<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        MemoryMarshal.AsBytes(values).CopyTo(data ??= new byte[Size]);
        changed = true;
    }

    /// <summary>Frees the graphics card's memory now. If it is used again, it begins with what was last set here.</summary>
    public void Release()
    {
        gpu?.Dispose();
        (gpu, changed) = (null, true);
    }

    internal GpuBuffer Prepare(GraphicsDevice device)
    {
        gpu ??= new GpuBuffer(device, GpuBufferKind.Storage, stream: false);
        if (changed && data is null)
            gpu.Clear(Size);
        else if (changed)
            gpu.SetData<byte>(data);

        changed = false;
        return gpu;
    }
}

/// <summary>What an indirect draw reads, so that a shader may decide how many copies there are.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct DrawArguments(uint IndexCount, uint InstanceCount)
{
    /// <summary>Size in bytes of one set in a buffer.</summary>
    public const int Size = 20;

    public uint FirstIndex;
    public int BaseVertex;
    public uint FirstInstance;

    internal static DrawArguments For(SubMesh part, MeshPlace place, int count, int firstInstance) => new((uint)part.IndexCount, (uint)count)
    {
        FirstIndex = (uint)(place.FirstIndex + part.FirstIndex), BaseVertex = place.FirstVertex, FirstInstance = (uint)firstInstance,
    };

    public static DrawArguments For(Mesh mesh, int subMesh = 0) =>
        new((uint)mesh.SubMeshes[subMesh].IndexCount, 0) { FirstIndex = (uint)mesh.SubMeshes[subMesh].FirstIndex };
}
