using Silk.NET.OpenGL;

namespace Engine.Graphics;

public enum VertexFormat
{
    Float,
    Float2,
    Float3,
    Float4,
    Half2,
    Half4,

    /// <summary>Four bytes read as 0 to 1.</summary>
    Byte4,

    /// <summary>Four signed bytes read as -1 to 1.</summary>
    SByte4,

    /// <summary>Four signed 16-bit numbers read as -1 to 1.</summary>
    Short4,
}

/// <summary>The shader inputs that meshes fill. Per-instance data starts at <see cref="Instance"/>.</summary>
public static class VertexSlot
{
    public const int Position = 0;
    public const int Normal = 1;
    public const int Color = 2;

    /// <summary>The second to the eighth set of texture coordinates follow it.</summary>
    public const int Uv = 3;

    /// <summary>Three rows of the object's matrix. Other instance data may use the slots from here to 15 as it likes.</summary>
    public const int Instance = 11;
}

public readonly record struct VertexElement(int Location, VertexFormat Format)
{
    internal int Components => Format switch
    {
        VertexFormat.Float => 1,
        VertexFormat.Float2 or VertexFormat.Half2 => 2,
        VertexFormat.Float3 => 3,
        _ => 4,
    };

    internal int Size => Format switch
    {
        VertexFormat.Float or VertexFormat.Float2 or VertexFormat.Float3 or VertexFormat.Float4 => Components * 4,
        VertexFormat.Byte4 or VertexFormat.SByte4 => 4,
        _ => Components * 2,
    };

    internal (VertexAttribPointerType Type, bool Normalized) Type => Format switch
    {
        VertexFormat.Half2 or VertexFormat.Half4 => (VertexAttribPointerType.HalfFloat, false),
        VertexFormat.Byte4 => (VertexAttribPointerType.UnsignedByte, true),
        VertexFormat.SByte4 => (VertexAttribPointerType.Byte, true),
        VertexFormat.Short4 => (VertexAttribPointerType.Short, true),
        _ => (VertexAttribPointerType.Float, false),
    };
}

/// <summary>What one vertex, or one instance, consists of: elements that follow each other without gaps.</summary>
public sealed class VertexLayout
{
    private readonly VertexElement[] elements;

    public VertexLayout(params VertexElement[] elements)
    {
        this.elements = elements;
        foreach (var element in elements)
            Stride += element.Size;
    }

    /// <summary>Bytes from one to the next.</summary>
    public int Stride { get; }

    public ReadOnlySpan<VertexElement> Elements => elements;

    /// <summary>Throws unless the struct can be read in this way.</summary>
    internal unsafe void Require<T>() where T : unmanaged
    {
        if (Stride != sizeof(T))
            throw new ArgumentException($"{typeof(T).Name} has {sizeof(T)} bytes, its layout {Stride}.");
    }
}
