namespace Engine.Graphics;

/// <summary>
/// Puts copies of meshes, each in a shape of its own, together into one, with a sub-mesh for each material. Works on any thread.
/// </summary>
public sealed class MeshJoiner
{
    private readonly List<Vector3> positions = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Color32> colors = [];
    private readonly List<(Material Material, List<int> Indices)> parts = [];

    /// <summary>One for each sub-mesh.</summary>
    public IEnumerable<Material> Materials => parts.Select(part => part.Material);

    /// <param name="shape">Where a vertex goes, and how its normal turns.</param>
    /// <param name="only">The sub-mesh that is wanted; null takes all of them.</param>
    public void Add(Mesh mesh, IReadOnlyList<Material> materials, Func<Vector3, (Vector3 Position, Quaternion Turn)> shape, int? only = null)
    {
        var first = positions.Count;
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var (position, turn) = shape(mesh.Positions[i]);
            positions.Add(position);
            normals.Add(Vector3.Transform(mesh.Normals[i], turn));
            colors.Add(mesh.Colors.Length > 0 ? mesh.Colors[i] : Color32.White);
        }

        for (var i = 0; i < mesh.SubMeshes.Count; i++)
        {
            if (only is not null && i != only)
                continue;

            var indices = IndicesOf(materials[Math.Min(i, materials.Count - 1)]);
            var part = mesh.SubMeshes[i];
            foreach (var index in mesh.Indices.AsSpan(part.FirstIndex, part.IndexCount))
                indices.Add(first + index);
        }
    }

    public Mesh Build(string name)
    {
        var mesh = new Mesh(name) { Positions = [.. positions], Normals = [.. normals], Colors = [.. colors] };
        var (indices, subMeshes) = (new List<int>(), new List<SubMesh>());
        foreach (var part in parts)
        {
            subMeshes.Add(new SubMesh(indices.Count, part.Indices.Count));
            indices.AddRange(part.Indices);
        }

        mesh.SetTriangles([.. indices], [.. subMeshes]);
        return mesh;
    }

    private List<int> IndicesOf(Material material)
    {
        if (parts.Find(part => part.Material == material).Indices is { } known)
            return known;

        parts.Add((material, []));
        return parts[^1].Indices;
    }
}
