using Engine.Content;
using Engine.Graphics;

namespace Game.World.Scenery;

/// <summary>Repaints the vertex colours of models for a level.</summary>
internal static class Tint
{
    /// <summary>The brightness of the plants' own green, around which their shades lie.</summary>
    private const float GreenLight = 0.3f;

    /// <summary>Gives plants another colour, such as that of autumn or of blossoms. Stems and snow keep theirs.</summary>
    public static ModelNode Foliage(ModelNode node, Color color)
    {
        var tone = color.ToLinear();
        return Repaint(node, (_, _, old) =>
        {
            var light = old.ToLinear();
            var isGreen = old.G > old.R * 1.1f && old.G > old.B * 1.1f;
            return isGreen ? Color.FromLinear(tone * MathF.Sqrt(((light.X * 0.2f) + (light.Y * 0.7f) + (light.Z * 0.1f)) / GreenLight)) : old;
        });
    }

    /// <summary>
    /// Mountains are painted as by day. In place of texture coordinates this gives each corner its share of the level's light and haze. Alpha says
    /// how large that is: windows and lava shine by themselves, also through the haze.
    /// </summary>
    public static ModelNode Distance(ModelNode node)
    {
        var (mesh, height) = (node.Mesh!, node.Mesh!.Bounds.Max.Y);
        // A model with a picture, such as a tree, has the light and haze of any other.
        if (mesh.Uv.Length > 0)
            return node;

        var shares = mesh.Positions.Zip(mesh.Colors, (place, color) =>
        {
            var light = color.A / 255f;
            return new Vector2(light, float.Lerp(0.3f, 0.94f, light) * Numbers.SmoothStep(0.55f, 0, place.Y / height));
        });
        return Copy(node, mesh.Colors, [.. shares]);
    }

    /// <param name="paint">Makes a colour of a place, the normal there and the old colour.</param>
    public static ModelNode Repaint(ModelNode node, Func<Vector3, Vector3, Color, Color> paint)
    {
        var mesh = node.Mesh!;
        var colors = new Color32[mesh.Colors.Length];
        for (var i = 0; i < colors.Length; i++)
            colors[i] = (Color32)paint(mesh.Positions[i], mesh.Normals[i], mesh.Colors[i]) with { A = mesh.Colors[i].A };

        return Copy(node, colors, mesh.Uv);
    }

    private static ModelNode Copy(ModelNode node, Color32[] colors, Vector2[] uv)
    {
        var mesh = node.Mesh!;
        var painted = new Mesh(mesh.Name) { Positions = mesh.Positions, Normals = mesh.Normals, Uv = uv, Colors = colors };
        painted.SetTriangles(mesh.Indices, [.. mesh.SubMeshes]);
        return new ModelNode { Name = node.Name, Mesh = painted, Materials = node.Materials };
    }
}
