using Engine.Graphics;

namespace Engine.Effects;

/// <summary>Seen from above, its head up. Its colours are factors on that of a particle: the body is dark, and each wing palest at its tip.</summary>
internal static class ButterflyMesh
{
    /// <summary>How high a wing is raised, for each metre from the body.</summary>
    private const float Raised = -0.4f;

    private static readonly Color32 Body = (Color32)new Color(0.24f, 0.2f, 0.26f);

    /// <summary>The right ones, each from the body outwards and back to it.</summary>
    private static readonly Vector2[][] Wings =
    [
        [new(0, 0.04f), new(0.14f, 0.33f), new(0.34f, 0.46f), new(0.49f, 0.4f), new(0.47f, 0.2f), new(0.3f, 0)],
        [new(0, 0.04f), new(0.3f, 0), new(0.37f, -0.16f), new(0.3f, -0.34f), new(0.16f, -0.38f), new(0.05f, -0.2f)],
    ];

    public static Mesh Build()
    {
        var (positions, colors, indices) = (new List<Vector3>(), new List<Color32>(), new List<int>());
        foreach (var wing in Wings)
        {
            Vector3[] right = [.. wing.Select(static corner => new Vector3(corner, corner.X * Raised))];
            Add(right, TintAt);
            Add([.. right.Select(ParticleMeshes.Mirror)], TintAt);
        }

        Add([new(0, 0.28f, -0.02f), new(0.04f, 0, -0.04f), new(0, -0.28f, -0.02f), new(-0.04f, 0, -0.04f)], static _ => Body);
        var mesh = ParticleMeshes.Build("Butterfly", [.. positions], [.. indices]);
        mesh.Colors = [.. colors];
        return mesh;

        void Add(Vector3[] outline, Func<Vector3, Color32> tint)
        {
            indices.AddRange(ParticleMeshes.FanOf(positions.Count, outline.Length));
            positions.AddRange(outline);
            colors.AddRange(outline.Select(tint));
        }
    }

    private static Color32 TintAt(Vector3 corner)
    {
        var light = Numbers.Lerp(0.8f, 1, MathF.Abs(corner.X) / 0.4f);
        return (Color32)new Color(light, light, light);
    }
}
