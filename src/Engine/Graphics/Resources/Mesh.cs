using System.Buffers;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// Triangles with their vertex data. It lives in memory and reaches the graphics card when it is first drawn,
/// so it can be built on any thread and used without a window. Front faces wind clockwise.
/// </summary>
public sealed class Mesh : Geometry
{
    /// <summary>In place of the number of a sub-mesh.</summary>
    internal const int AllParts = -1;

    internal static readonly VertexLayout Layout = new(
        new VertexElement(VertexSlot.Position, VertexFormat.Float3),
        new VertexElement(VertexSlot.Normal, VertexFormat.Short4),
        new VertexElement(VertexSlot.Color, VertexFormat.Byte4),
        new VertexElement(VertexSlot.Uv, VertexFormat.Float2));

    private Vector3[] positions = [];
    private SubMesh[] subMeshes = [default];
    private Bounds? bounds;
    private VertexInput? input;
    private MeshPlace? place;
    private int version = 1;
    private int uploaded;
    private int shared;
    private MeshPatch[] patches = [];
    private int patched;

    public Mesh(string name) => Name = name;

    public string Name { get; set; }

    /// <summary>The count of positions is the count of vertices; the other data is either as long or empty.</summary>
    public Vector3[] Positions
    {
        get => positions;
        set
        {
            positions = value;
            MarkChanged();
        }
    }

    public Vector3[] Normals { get; set => Change(out field, value); } = [];

    /// <summary>Colour of the surface; alpha holds the baked occlusion, 255 where all of the sky is seen. Empty counts as white.</summary>
    public Color32[] Colors { get; set => Change(out field, value); } = [];

    public Vector2[] Uv { get; set => Change(out field, value); } = [];

    public int[] Indices { get; private set; } = [];

    public IReadOnlyList<SubMesh> SubMeshes => subMeshes;

    /// <summary>The box around all positions, unless a larger one was set for a shader that moves them.</summary>
    public Bounds Bounds
    {
        get => bounds ??= Bounds.Of(positions);
        set => bounds = value;
    }

    /// <summary>Three indices a triangle. Without sub-meshes all of them are one.</summary>
    public void SetTriangles(int[] indices, params SubMesh[] parts)
    {
        if (indices.Length % 3 != 0)
            throw new ArgumentException($"{indices.Length} indices make no whole triangles.", nameof(indices));

        Indices = indices;
        subMeshes = parts.Length > 0 ? parts : [new SubMesh(0, indices.Length)];
        version++;
    }

    /// <summary>To be called after entries of the arrays were changed in place.</summary>
    public void MarkChanged()
    {
        bounds = null;
        version++;
    }

    /// <summary>Smooth normals from the triangles, weighted by their size.</summary>
    public void RecalculateNormals()
    {
        var normals = new Vector3[positions.Length];
        for (var i = 0; i + 2 < Indices.Length; i += 3)
        {
            var (a, b, c) = (Indices[i], Indices[i + 1], Indices[i + 2]);
            var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        for (var i = 0; i < normals.Length; i++)
            normals[i] = normals[i].NormalizedOrZero();

        Normals = normals;
    }

    public override string ToString() => Name;

    /// <summary>It waits in the <see cref="UploadQueue"/>, or has done so.</summary>
    internal bool IsAnnounced { get; set; }

    /// <summary>Its triangles, some at a time. Their numbers as parts follow those of the sub-meshes.</summary>
    internal IReadOnlyList<MeshPatch> Patches
    {
        get
        {
            if (patched != version)
                patches = MeshPatch.Cut(this);

            patched = version;
            return patches;
        }
    }

    internal override SubMesh GetSubMesh(int index) =>
        index == AllParts ? new SubMesh(0, Indices.Length)
            : index < subMeshes.Length ? subMeshes[index]
            : patches[index - subMeshes.Length].Triangles;

    internal override VertexInput? Prepare(GraphicsDevice device)
    {
        if (positions.Length == 0 || Indices.Length == 0)
            return null;

        input ??= new VertexInput(device, Layout, stream: false);
        if (uploaded != version)
            Upload(input);

        uploaded = version;
        return input;
    }

    /// <summary>
    /// Its place among others, in which it can be drawn together with them. Null for meshes that have changed since they got there, and
    /// for those that don't fit in: they are drawn from buffers of their own.
    /// </summary>
    internal MeshPlace? Share(MeshStore store)
    {
        if (shared == 0 && Indices.Length > 0 && positions.Length is > 0 and <= MeshStore.MostVertices)
        {
            var began = Stopwatch.GetTimestamp();
            var (vertices, indices) = (PackVertices(), PackIndices());
            place = store.Add<PackedVertex>(vertices.AsSpan(0, positions.Length), indices.AsSpan(0, Indices.Length));
            ArrayPool<PackedVertex>.Shared.Return(vertices);
            ArrayPool<ushort>.Shared.Return(indices);
            shared = version;
            HeavyWork.Report("meshes", began);
        }

        return shared == version ? place : place = null;
    }

    private void Change<T>(out T field, T value)
    {
        field = value;
        version++;
    }

    private void Upload(VertexInput target)
    {
        var began = Stopwatch.GetTimestamp();
        var vertices = PackVertices();
        target.SetVertices<PackedVertex>(vertices.AsSpan(0, positions.Length));
        ArrayPool<PackedVertex>.Shared.Return(vertices);
        if (positions.Length <= ushort.MaxValue)
        {
            var packed = PackIndices();
            target.SetIndices(packed.AsSpan(0, Indices.Length));
            ArrayPool<ushort>.Shared.Return(packed);
        }
        else
        {
            target.SetIndices(Indices);
        }

        HeavyWork.Report("meshes", began);
    }

    // On a long course new meshes come into view all the time, so what is only needed for a moment is borrowed.
    private PackedVertex[] PackVertices()
    {
        Check(Normals.Length, "normal");
        Check(Colors.Length, "colour");
        Check(Uv.Length, "texture coordinate");
        var packed = ArrayPool<PackedVertex>.Shared.Rent(positions.Length);
        for (var i = 0; i < positions.Length; i++)
        {
            packed[i] = new PackedVertex(
                positions[i],
                Normals.Length > 0 ? Normals[i] : Vector3.UnitY,
                Colors.Length > 0 ? Colors[i] : Color32.White,
                Uv.Length > 0 ? Uv[i] : default);
        }

        return packed;
    }

    private ushort[] PackIndices()
    {
        var packed = ArrayPool<ushort>.Shared.Rent(Indices.Length);
        for (var i = 0; i < Indices.Length; i++)
            packed[i] = (ushort)Indices[i];

        return packed;
    }

    private void Check(int length, string what)
    {
        if (length != 0 && length != positions.Length)
            throw new InvalidOperationException($"Mesh '{Name}' has {positions.Length} positions, but {length} {what}s.");
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly struct PackedVertex(Vector3 position, Vector3 normal, Color32 color, Vector2 uv)
    {
        public readonly Vector3 Position = position;
        public readonly short NormalX = Pack(normal.X);
        public readonly short NormalY = Pack(normal.Y);
        public readonly short NormalZ = Pack(normal.Z);
        public readonly short Unused;
        public readonly Color32 Color = color;
        public readonly Vector2 Uv = uv;

        private static short Pack(float value) => (short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);
    }
}
