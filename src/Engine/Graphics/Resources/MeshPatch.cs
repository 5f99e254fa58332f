/*
 * Cuts the index run of each sub-mesh into short pieces, in order, and boxes the positions that
 * each piece uses. Mesh numbers the pieces by their place in the array.
 */
namespace Engine.Graphics;

/// <summary>Some triangles of a mesh that follow each other, and so mostly lie together.</summary>
/// <param name="SubMesh">The one that they belong to.</param>
internal readonly record struct MeshPatch(int SubMesh, SubMesh Triangles, Bounds Bounds)
{
    /// <summary>
    /// A multiple of three, so that no triangle is split between patches.
    /// </summary>
    private const int MostIndices = 3 * 64;

    public static MeshPatch[] Cut(Mesh mesh)
    {
        var patches = new List<MeshPatch>();
        for (var part = 0; part < mesh.SubMeshes.Count; part++)
        {
            var (first, count) = mesh.SubMeshes[part];
            // 501 indices give pieces of 192, 192 and 117; an empty sub-mesh gives none.
            for (var done = 0; done < count; done += MostIndices)
            {
                var triangles = new SubMesh(first + done, Math.Min(MostIndices, count - done));
                patches.Add(new MeshPatch(part, triangles, BoundsOf(mesh, triangles)));
            }
        }

        return [.. patches];
    }

    private static Bounds BoundsOf(Mesh mesh, SubMesh triangles)
    {
        var bounds = Bounds.Empty;
        foreach (var index in mesh.Indices.AsSpan(triangles.FirstIndex, triangles.IndexCount))
            bounds = bounds.Include(mesh.Positions[index]);

        return bounds;
    }
}
