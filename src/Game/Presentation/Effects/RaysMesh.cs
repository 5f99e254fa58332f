using Engine.Graphics;

namespace Game.Presentation;

/// <summary>For the shader "rays": beams of light around what is to be celebrated.</summary>
internal static class RaysMesh
{
    private const int Rays = 15;
    private const float RayShare = 0.52f;

    /// <summary>Half of the soft edge of a ray, in degrees.</summary>
    private const float SoftDegrees = 0.2f;

    /// <summary>In the plane of x and y, and large enough for every window when half the picture's height is 1.</summary>
    public static Mesh Disc { get; } = BuildDisc([0.1f, 0.25f, 0.45f, 0.7f, 1, 1.4f, 2, 5]);

    /// <summary>White in the rays, black between them.</summary>
    private static Mesh BuildDisc(ReadOnlySpan<float> rings)
    {
        var mesh = new MeshBuilder();
        var middle = mesh.AddVertex(Vector3.Zero, Vector3.UnitZ, new Color32(128, 128, 128, 255));
        foreach (var radius in rings)
        {
            var first = mesh.VertexCount;
            for (var i = 0; i < Rays; i++)
            {
                var (from, to) = (i * 360f / Rays, (i + RayShare) * 360f / Rays);
                Add(from - SoftDegrees, 0);
                Add(from + SoftDegrees, 255);
                Add(to - SoftDegrees, 255);
                Add(to + SoftDegrees, 0);
            }

            var count = mesh.VertexCount - first;
            for (var i = 0; i < count; i++)
            {
                var (a, b) = (first + i, first + ((i + 1) % count));
                if (first == middle + 1)
                    mesh.AddTriangle(middle, a, b);
                else
                    mesh.AddQuad(a - count, a, b, b - count);
            }

            void Add(float degrees, byte light)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
                mesh.AddVertex(new Vector3(cos, sin, 0) * radius, Vector3.UnitZ, new Color32(light, light, light, 255));
            }
        }

        return mesh.Build("Rays");
    }
}
