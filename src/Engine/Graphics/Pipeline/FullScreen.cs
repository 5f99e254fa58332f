namespace Engine.Graphics;

/// <summary>Covers the whole target with one triangle, whose positions are those of the target already.</summary>
internal static class FullScreen
{
    public static readonly Mesh Triangle = Make();

    private static Mesh Make()
    {
        var mesh = new Mesh("Full screen")
        {
            Positions = [new(-1, -1, 1), new(-1, 3, 1), new(3, -1, 1)],
            Uv = [new(0, 0), new(0, 2), new(2, 0)],
        };
        mesh.SetTriangles([0, 1, 2]);
        return mesh;
    }
}
