using Engine.Content;
using Engine.Graphics;
using Game.World.Lighting;

namespace Game.World.Scenery;

/// <summary>Repaints the vertex colours of models for a level.</summary>
internal static class Tint
{
    /// <summary>The brightness of the plants' own green, around which their shades lie.</summary>
    private const float GreenLight = 0.3f;

    /// <summary>All colours of the sky above the horizon are at least so bright by day. Below a darker one white peaks would glow.</summary>
    private const float Daylight = 0.32f;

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
    /// Mountains are painted with their light and haze; this gives them those of the level. Alpha is how much of its light they
    /// take: windows and lava shine by themselves, also through the haze.
    /// </summary>
    public static ModelNode Distance(ModelNode node, EnvironmentLighting lighting)
    {
        var light = Vector4.Lerp(Vector4.One, lighting.SunColor.ToLinear(), 0.35f)
            * Vector4.Min(Vector4.One, lighting.SkyLow.ToLinear() / Daylight);
        var (haze, height) = (lighting.FogColor.ToLinear(), node.Mesh!.Bounds.Max.Y);
        return Repaint(node, (place, _, old) => Color.FromLinear(
            Vector4.Lerp(
                old.ToLinear() * Vector4.Lerp(Vector4.One, light, old.A), haze,
                float.Lerp(0.3f, 0.94f, old.A) * Numbers.SmoothStep(0.55f, 0, place.Y / height))));
    }

    /// <param name="paint">Makes a colour of a place, the normal there and the old colour.</param>
    public static ModelNode Repaint(ModelNode node, Func<Vector3, Vector3, Color, Color> paint)
    {
        var mesh = node.Mesh!;
        var colors = new Color32[mesh.Colors.Length];
        for (var i = 0; i < colors.Length; i++)
            colors[i] = (Color32)paint(mesh.Positions[i], mesh.Normals[i], mesh.Colors[i]) with { A = mesh.Colors[i].A };

        var painted = new Mesh(mesh.Name) { Positions = mesh.Positions, Normals = mesh.Normals, Uv = mesh.Uv, Colors = colors };
        painted.SetTriangles(mesh.Indices, [.. mesh.SubMeshes]);
        return new ModelNode { Name = node.Name, Mesh = painted, Materials = node.Materials };
    }
}
