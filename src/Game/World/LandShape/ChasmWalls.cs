using Engine.Graphics;
using Game.World.Ground;

namespace Game.World.LandShape;

/// <summary>Builds the rocks in the walls of chasms: turf or asphalt, then earth, then stone that gets darker towards the bottom.</summary>
internal sealed class ChasmWalls(CourseLand land, CourseSurfaces surfaces, GroundPainter painter, GroundPicture picture, CoursePalette palette)
{
    private const float ColumnWidth = 1.3f;

    /// <summary>From afar one sees the layers, and no single stones.</summary>
    private const float FarColumnWidth = 3 * ColumnWidth;

    private const float Reach = 40;

    /// <summary>How far stones stick out of the wall.</summary>
    private const float Roughness = 0.5f;

    /// <summary>How light a stone is at its upper and its lower edge, which makes it look round.</summary>
    private const float UpperLight = 1.16f;
    private const float LowerLight = 0.78f;

    /// <summary>Metres below the rim, where one layer lies on the next.</summary>
    private static readonly float[] Layers = [0, 0.3f, 1.1f, 2.3f, 3.9f, 6, 8.8f, 12.5f, 18, 28, 45, 70, 100];

    /// <summary>What is left of the light far down: mostly the blue of the sky.</summary>
    private static readonly Vector4 Depths = new(0.48f, 0.39f, 0.5f, 1);

    private readonly Vector4[] earth = [palette.Dirt.OtherTone.ToLinear(), palette.Dirt.Tone.ToLinear()];

    private readonly Vector4[] stones = [.. (palette.Strata is { Count: > 0 } strata ? strata : [palette.Rock.OtherTone, palette.Rock.Tone])
        .Select(static tone => tone.ToLinear())];

    /// <summary>Null where no chasm begins or ends.</summary>
    public Mesh? Build(float fromZ, float toZ, bool isFar)
    {
        var columnWidth = isFar ? FarColumnWidth : ColumnWidth;
        var builder = new MeshBuilder();
        foreach (var (from, to) in land.Chasms.Rims)
        {
            if (from >= fromZ && from < toZ)
                AddWall(builder, (from + to) / 2, from, columnWidth);

            if (to >= fromZ && to < toZ)
                AddWall(builder, (from + to) / 2, to, columnWidth);
        }

        return builder.VertexCount == 0 ? null : builder.Build($"Chasm {fromZ}");
    }

    private void AddWall(MeshBuilder builder, float middle, float rim, float columnWidth)
    {
        var outwards = MathF.Sign(rim - middle);
        var road = land.Line.At(rim);
        var last = Column(road.X - Reach, middle, outwards);
        for (var x = road.X - Reach + columnWidth; x < road.X + Reach; x += columnWidth)
        {
            var next = Column(x, middle, outwards);
            if (!land.Chasms.Contains(x, middle))
            {
                last = next;
                continue;
            }

            var (left, right) = outwards > 0 ? (last, next) : (next, last);
            for (var i = 0; i < Layers.Length - 1 && MathF.Max(left[i].Y - left[i + 1].Y, right[i].Y - right[i + 1].Y) > 0.01f; i++)
                AddStone(builder, left[i], right[i], right[i + 1], left[i + 1], ColorOf(left[0], i, outwards));

            last = next;
        }
    }

    private static void AddStone(MeshBuilder builder, Vector3 left, Vector3 right, Vector3 lowerRight, Vector3 lowerLeft, Vector4 color)
    {
        var normal = Vector3.Cross(right - left, lowerRight - left).NormalizedOrZero();
        var (upper, lower) = (Shown(color * UpperLight), Shown(color * LowerLight));
        builder.AddQuad(
            builder.AddVertex(left, normal, upper), builder.AddVertex(right, normal, upper),
            builder.AddVertex(lowerRight, normal, lower), builder.AddVertex(lowerLeft, normal, lower));
    }

    private static Color32 Shown(Vector4 color) => (Color32)Color.FromLinear(Vector4.Min(color, Vector4.One) with { W = 1 });

    /// <summary>A line down the wall, with a corner at each layer.</summary>
    private Vector3[] Column(float x, float middle, int outwards)
    {
        const float step = 0.25f;
        var rim = middle;
        while (land.Chasms.Contains(x, rim))
            rim += outwards * step;

        // The first row that lies deep. Further in there is only the bottom.
        var inside = rim - (outwards * step);
        var foot = outwards * MathF.Floor((outwards * inside) - land.Chasms.FromRim(x, inside) - CourseLand.RowSpacing);
        var (top, z, corners) = (land.Height(x, rim + outwards), rim + outwards, new Vector3[Layers.Length]);
        for (var i = 0; i < Layers.Length; i++)
        {
            var height = top - (Layers[i] * (0.75f + (0.5f * Noise.At(x / 2, i * 3.1f, 5))));
            while ((z - foot) * outwards > 0 && land.Height(x, z) > height)
                z -= outwards * 0.1f;

            var stone = i == 0 ? 0 : 0.08f + (Roughness * Noise.At(x * 1.7f, i * 2.3f, (int)middle));
            var aside = i == 0 ? 0 : ColumnWidth * 0.8f * (Noise.At(x * 1.3f, i * 1.9f, 6) - 0.5f);
            corners[i] = new Vector3(x + aside, MathF.Max(height, land.Height(x, z)), z - (outwards * stone));
        }

        return corners;
    }

    private Vector4 ColorOf(Vector3 rim, int layer, int outwards)
    {
        var color = layer < 3 ? earth[layer % 2] : stones[layer % stones.Length];
        if (layer == 0)
        {
            var isRoad = land.FromEdge(rim.X, rim.Z) < 0 && surfaces.IsPaved(rim.Z + outwards);
            color = isRoad ? palette.Road.ToLinear() * 0.6f : ((Color)picture.ColorAt(rim.X, rim.Z + (2 * outwards))).ToLinear() * 0.7f;
        }

        var light = Vector4.Lerp(Vector4.One, Depths, Numbers.SmoothStep(0, 9, Layers[layer])) * painter.CloudLight(rim.X, rim.Z);
        return color * light * (0.88f + (0.24f * Noise.At(rim.X * 3, layer * 5, 3)));
    }
}
