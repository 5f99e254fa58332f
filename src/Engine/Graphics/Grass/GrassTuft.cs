using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>One place of a meadow where a handful of blades grows, as grass.glsl reads it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly struct GrassTuft
{
    /// <summary>About how far from their place blades reach.</summary>
    public const float Radius = 0.6f;

    internal static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Instance, VertexFormat.Float4),
        new VertexElement(VertexSlot.Instance + 1, VertexFormat.Byte4),
        new VertexElement(VertexSlot.Instance + 2, VertexFormat.SByte4));

    public readonly Vector3 Position;
    public readonly float Height;
    private readonly Color32 ground;
    private readonly sbyte normalX;
    private readonly sbyte normalZ;
    private readonly sbyte turnX;
    private readonly sbyte turnZ;

    /// <param name="height">Of the longest blades, in metres.</param>
    /// <param name="ground">Colour of the ground there, which far blades take.</param>
    /// <param name="normal">Of the ground; the tuft is lit like it.</param>
    /// <param name="turn">In radians, so that no two tufts look alike.</param>
    public GrassTuft(Vector3 position, float height, Color32 ground, Vector3 normal, float turn = 0)
    {
        Position = position;
        Height = height;
        this.ground = ground with { A = 255 };
        (normalX, normalZ) = (Pack(normal.X), Pack(normal.Z));
        var (sin, cos) = MathF.SinCos(turn);
        (turnX, turnZ) = (Pack(cos), Pack(sin));
    }

    private GrassTuft(in GrassTuft other, float height, byte missing)
    {
        this = other;
        Height = height;
        ground = ground with { A = (byte)(byte.MaxValue - missing) };
    }

    internal Color32 Ground => ground;

    internal GrassTuft As(float height, byte missing) => new(this, height, missing);

    private static sbyte Pack(float value) => (sbyte)MathF.Round(Math.Clamp(value, -1, 1) * sbyte.MaxValue);
}
