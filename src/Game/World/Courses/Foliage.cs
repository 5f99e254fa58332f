using Engine.Content;
using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Gives plants another colour, such as that of autumn or of blossoms. Stems and snow keep theirs.</summary>
internal static class Foliage
{
    /// <summary>The brightness of the models' own green, around which their shades lie.</summary>
    private const float UsualLight = 0.3f;

    public static ModelNode Recolor(ModelNode node, Color color)
    {
        var (mesh, tone) = (node.Mesh!, color.ToLinear());
        var recolored = new Mesh(mesh.Name)
        {
            Positions = mesh.Positions,
            Normals = mesh.Normals,
            Uv = mesh.Uv,
            Colors = Array.ConvertAll(mesh.Colors, old => IsGreen(old) ? Shade(old, tone) : old),
        };
        recolored.SetTriangles(mesh.Indices, [.. mesh.SubMeshes]);
        return new ModelNode { Name = node.Name, Mesh = recolored, Materials = node.Materials };
    }

    private static bool IsGreen(Color32 color) => color.G > color.R * 1.1f && color.G > color.B * 1.1f;

    private static Color32 Shade(Color32 old, Vector4 tone)
    {
        var linear = ((Color)old).ToLinear();
        var light = ((linear.X * 0.2f) + (linear.Y * 0.7f) + (linear.Z * 0.1f)) / UsualLight;
        return (Color32)Color.FromLinear(tone * MathF.Sqrt(light)) with { A = old.A };
    }
}
