/*
 * Checks SubdivideAlongZ on a plank 2 m long, made of two triangles that are a part each. The
 * helper Triangles turns the indices back into corners to measure.
 */
using Engine.Graphics;

namespace Engine.Tests.Graphics;

public sealed class MeshSubdivisionTests
{
    [Fact]
    public void A_long_mesh_gets_short_edges_and_keeps_its_shape_and_its_parts()
    {
        var mesh = new Mesh("Plank")
        {
            Positions = [new(0, 0, 0), new(1, 0, 0), new(1, 0, 2), new(0, 0, 2)],
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, 4)],
        };
        mesh.SetTriangles([0, 2, 1, 0, 3, 2], new SubMesh(0, 3), new SubMesh(3, 3));

        var fine = mesh.SubdivideAlongZ(0.35f);

        // Only the extent along z is limited. Edges across the plank may stay 1 m long.
        Assert.All(Triangles(fine), corners => Assert.InRange(corners.Max(corner => corner.Z) - corners.Min(corner => corner.Z), 0, 0.35f));
        Assert.Equal(2, Triangles(fine).Sum(corners => Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).Y / 2), 4f);
        // Triangles that meet share their vertices, even across the border of two parts.
        Assert.Equal(fine.Positions.Length, fine.Positions.Distinct().Count());
        Assert.Equal(fine.Indices.Length, fine.SubMeshes.Sum(part => part.IndexCount));
        // A mesh that is fine enough already is returned itself, not as a copy.
        Assert.Same(fine, fine.SubdivideAlongZ(0.35f));
    }

    private static IEnumerable<Vector3[]> Triangles(Mesh mesh) =>
        mesh.Indices.Chunk(3).Select(corners => Array.ConvertAll(corners, corner => mesh.Positions[corner]));
}
