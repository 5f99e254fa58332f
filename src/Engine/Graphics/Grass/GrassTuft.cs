using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>One place of a meadow where a handful of blades grows, as grass.glsl reads it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly struct GrassTuft
{
    public static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Instance, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 1, VertexFormat.Byte4),
        new VertexElement(VertexSlot.Instance + 2, VertexFormat.SByte4));

    /// <param name="height">Of the longest blades, in metres; 0 hides the tuft.</param>
    /// <param name="ground">Colour of the ground there, which far blades take.</param>
    /// <param name="normal">Of the ground; the tuft is lit like it.</param>
    /// <param name="isMown">Shows the blades in the pale green of a lawn.</param>
    public GrassTuft(Vector3 position, float height, Color32 ground, Vector3 normal, bool isMown = false)
    {
        Position = position;
        Height = height;
        Ground = ground with { A = isMown ? (byte)0 : (byte)255 };
        normalX = Pack(normal.X);
        normalY = Pack(normal.Y);
        normalZ = Pack(normal.Z);
    }

    public readonly Vector3 Position;
    public readonly float Height;
    public readonly Color32 Ground;
    private readonly sbyte normalX;
    private readonly sbyte normalY;
    private readonly sbyte normalZ;
    private readonly sbyte unused;

    private static sbyte Pack(float value) => (sbyte)MathF.Round(Math.Clamp(value, -1, 1) * sbyte.MaxValue);
}
