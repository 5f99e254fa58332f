using System.Runtime.InteropServices;
using SharpGLTF.Schema2;

namespace Engine.Content;

/// <summary>
/// Reads the vertices of a part into our space and our colours. Modelling tools pack the numbers tightly, so they are
/// copied as a whole; the library's way, value by value, took half of the loading time and serves the rest.
/// </summary>
internal static class GltfVertices
{
    private const int Shades = 4096;

    /// <summary>From linear light, in equal steps, to sRGB.</summary>
    private static readonly byte[] Encoded =
        [.. Enumerable.Range(0, Shades).Select(shade => ((Color32)Color.FromLinear(new Vector4(shade / (Shades - 1f)))).R)];

    public static Vector3[] Vectors(MeshPrimitive part, string attribute)
    {
        var accessor = part.GetVertexAccessor(attribute);
        var vectors = Packed<Vector3>(accessor, EncodingType.FLOAT) is { IsEmpty: false } packed ? packed.ToArray() : [.. accessor.AsVector3Array()];
        foreach (ref var vector in vectors.AsSpan())
            vector.Z = -vector.Z;

        return vectors;
    }

    /// <summary>White and unshaded where a part has no colours.</summary>
    public static Color32[] Colors(MeshPrimitive part)
    {
        if (part.GetVertexAccessor("COLOR_0") is not { } accessor)
            return [.. Enumerable.Repeat(Color32.White, CountOf(part))];

        var packed = Packed<ShortColor>(accessor, EncodingType.UNSIGNED_SHORT);
        return packed.IsEmpty ? [.. accessor.AsColorArray().Select(Encode)] : Array.ConvertAll(packed.ToArray(), Encode);
    }

    public static Vector2[] Uv(MeshPrimitive part) =>
        part.GetVertexAccessor("TEXCOORD_0") is { } accessor ? [.. accessor.AsVector2Array()] : new Vector2[CountOf(part)];

    /// <summary>Mirrored triangles wind the other way.</summary>
    public static int[] Triangles(MeshPrimitive part, int firstVertex)
    {
        var isList = part.DrawPrimitiveType == PrimitiveType.TRIANGLES;
        var packed = Packed<ushort>(isList ? part.IndexAccessor : null, EncodingType.UNSIGNED_SHORT);
        var indices = packed.IsEmpty
            ? [.. part.GetTriangleIndices().SelectMany(static triangle => new[] { triangle.A, triangle.B, triangle.C })]
            : Array.ConvertAll(packed.ToArray(), static index => (int)index);
        for (var i = 0; i < indices.Length; i += 3)
            (indices[i], indices[i + 1], indices[i + 2]) = (firstVertex + indices[i], firstVertex + indices[i + 2], firstVertex + indices[i + 1]);

        return indices;
    }

    public static int CountOf(MeshPrimitive part) => part.GetVertexAccessor("POSITION").Count;

    /// <summary>The values as they lie in the file, or nothing when they are stored in another way.</summary>
    private static unsafe ReadOnlySpan<T> Packed<T>(Accessor? accessor, EncodingType encoding) where T : unmanaged
    {
        if (accessor is null || accessor.IsSparse || accessor.Encoding != encoding || accessor.Format.ByteSize != sizeof(T))
            return default;

        var view = accessor.SourceBufferView;
        return view.ByteStride > 0 && view.ByteStride != sizeof(T)
            ? default
            : MemoryMarshal.Cast<byte, T>(view.Content.AsSpan(accessor.ByteOffset, accessor.Count * sizeof(T)));
    }

    private static Color32 Encode(ShortColor linear) =>
        new(Encoded[linear.R / 16], Encoded[linear.G / 16], Encoded[linear.B / 16], (byte)((linear.A + 128) / 257));

    private static Color32 Encode(Vector4 linear)
    {
        var shorts = (Vector4.Clamp(linear, Vector4.Zero, Vector4.One) * ushort.MaxValue) + new Vector4(0.5f);
        return Encode(new ShortColor((ushort)shorts.X, (ushort)shorts.Y, (ushort)shorts.Z, (ushort)shorts.W));
    }

    private readonly record struct ShortColor(ushort R, ushort G, ushort B, ushort A);
}
