using Engine.Graphics;
using Game.World.Ground;

namespace Game.World.Road;

/// <summary>Adds the kerb on both sides of the road, in two colours that take turns every metre.</summary>
/// <param name="place">Where something lies by its place along the road, its distance from the centre line and its height.</param>
internal sealed class KerbBuilder(
    MeshBuilder builder, Func<float, float, float, Vector3> place, CourseSurfaces surfaces, CoursePalette palette)
{
    private const float HalfWidth = 0.17f;
    private const float Height = 0.13f;
    private const float Bevel = 0.05f;
    private const float FromEdge = 0.15f;

    /// <summary>Among the sides of a block.</summary>
    private const int FarEnd = 2;

    private readonly Color32 first = (Color32)palette.KerbA;
    private readonly Color32 second = (Color32)palette.KerbB;
    private readonly Color32 between = (Color32)Color.Lerp(palette.KerbA, palette.KerbB, 0.5f);

    public void Add(CourseLine line, float fromZ, float toZ, int step, int detail)
    {
        for (var z = fromZ; z < toZ; z += detail < 2 ? 1 : step)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var u = side * (line.At(z + 0.5f).HalfWidth + FromEdge);
                var color = ((int)MathF.Floor(z) & 1) == 0 ? first : second;
                if (detail == 2)
                    AddBand(z, MathF.Min(z + step, toZ), u, between);
                else if (!surfaces.HasKerb(line.At(z + 0.5f).X + u, z + 0.5f, side))
                    continue;
                else if (detail == 1)
                    AddBand(z, z + 1, u, color);
                else
                    AddBlock(z + 0.015f, z + 0.985f, u, color);
            }
        }
    }

    private void AddBand(float fromZ, float toZ, float u, Color32 color) => builder.AddQuad(
        place(fromZ, u - HalfWidth, Height), place(toZ, u - HalfWidth, Height),
        place(toZ, u + HalfWidth, Height), place(fromZ, u + HalfWidth, Height), color);

    /// <summary>A box with a chamfered top whose normals lean outwards, so that its edges catch the light like rounded ones.</summary>
    private void AddBlock(float fromZ, float toZ, float u, Color32 color)
    {
        var foot = AddRing(fromZ, toZ, u, 0, -0.06f, 0.1f, color);
        var shoulder = AddRing(fromZ, toZ, u, 0, Height - Bevel, 0.7f, color);
        var top = AddRing(fromZ, toZ, u, Bevel, Height, 2.2f, color);
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            // The next block stands before the far end.
            if (i != FarEnd)
                builder.AddQuad(foot + i, shoulder + i, shoulder + next, foot + next);

            builder.AddQuad(shoulder + i, top + i, top + next, shoulder + next);
        }

        builder.AddQuad(top, top + 3, top + 2, top + 1);
    }

    private int AddRing(float fromZ, float toZ, float u, float inset, float height, float upwards, Color32 color)
    {
        var start = builder.VertexCount;
        // Anticlockwise from above, so that the sides face outwards.
        ReadOnlySpan<(int Z, int U)> corners = [(-1, -1), (-1, 1), (1, 1), (1, -1)];
        foreach (var (along, across) in corners)
        {
            var z = along < 0 ? fromZ + inset : toZ - inset;
            var normal = Vector3.Normalize(new Vector3(across, upwards, along));
            builder.AddVertex(place(z, u + (across * (HalfWidth - inset)), height), normal, color);
        }

        return start;
    }
}
