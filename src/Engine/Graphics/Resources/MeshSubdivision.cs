/*
 * Halves triangles at the edge that reaches farthest along z, over and over, until no edge exceeds
 * the limit. SubdivideAlongZ feeds the sub-meshes in turn to a single Cutter, whose vertex lists
 * start as copies of the source's and only grow, so old indices stay valid.
 */
namespace Engine.Graphics;

/// <summary>Gives meshes the corners that they need to be bent.</summary>
public static class MeshSubdivision
{
    /// <summary>Cuts triangles until none reaches farther along z than <paramref name="longest"/>. A fine mesh stays as it is.</summary>
    public static Mesh SubdivideAlongZ(this Mesh source, float longest)
    {
        var cutter = new Cutter(source, longest);
        var subMeshes = new List<SubMesh>();
        foreach (var part in source.SubMeshes)
        {
            var first = cutter.Indices.Count;
            for (var i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
                cutter.Cut(source.Indices[i], source.Indices[i + 1], source.Indices[i + 2]);

            subMeshes.Add(new SubMesh(first, cutter.Indices.Count - first));
        }

        // The first cut must add a middle, so an equal count means that nothing was cut; the
        // caller then gets the source itself, not a copy.
        if (cutter.Positions.Count == source.Positions.Length)
            return source;

        var mesh = new Mesh(source.Name) { Positions = [.. cutter.Positions], Normals = [.. cutter.Normals], Colors = [.. cutter.Colors] };
        mesh.SetTriangles([.. cutter.Indices], [.. subMeshes]);
        return mesh;
    }

    private sealed class Cutter(Mesh source, float longest)
    {
        /// <summary>Neighbours share the corner on their common edge, so that no gap opens there.</summary>
        private readonly Dictionary<(int, int), int> middles = [];

        public List<Vector3> Positions { get; } = [.. source.Positions];

        public List<Vector3> Normals { get; } = [.. source.Normals];

        public List<Color32> Colors { get; } = [.. source.Colors];

        public List<int> Indices { get; } = [];

        public void Cut(int a, int b, int c)
        {
            // Corners at z 0, 4 and 10 reach 4, 6 and 10, so with a limit of 3 the edge from c to
            // a is halved at 5. Handing corners on in rotated order keeps the winding.
            var (ab, bc, ca) = (Reach(a, b), Reach(b, c), Reach(c, a));
            if (MathF.Max(ab, MathF.Max(bc, ca)) <= longest)
                Indices.AddRange([a, b, c]);
            else if (ab >= bc && ab >= ca)
                Halve(a, b, c);
            else if (bc >= ca)
                Halve(b, c, a);
            else
                Halve(c, a, b);
        }

        private void Halve(int a, int b, int opposite)
        {
            var middle = Middle(a, b);
            Cut(a, middle, opposite);
            Cut(middle, b, opposite);
        }

        private float Reach(int a, int b) => MathF.Abs(Positions[a].Z - Positions[b].Z);

        private int Middle(int a, int b)
        {
            // Neighbours run along their common edge in opposite directions; with the smaller
            // index first, 7 to 3 and 3 to 7 find one middle.
            var edge = (Math.Min(a, b), Math.Max(a, b));
            if (middles.TryGetValue(edge, out var known))
                return known;

            Positions.Add((Positions[a] + Positions[b]) / 2);
            // Empty lists stay empty, since Mesh accepts only none or one for each position.
            if (Normals.Count > 0)
                Normals.Add((Normals[a] + Normals[b]).NormalizedOrZero());
            if (Colors.Count > 0)
                Colors.Add((Color32)Color.Lerp(Colors[a], Colors[b], 0.5f));

            return middles[edge] = Positions.Count - 1;
        }
    }
}
