using Engine.Graphics;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>Leads prints of paws along the road over snow and sand, now near, now far. They come and go.</summary>
internal sealed class AnimalTracks(CourseLand land, CourseSurfaces surfaces, GroundPainter painter, CoursePalette palette)
{
    private const float Step = 0.6f;
    private const float Lift = 0.035f;
    private const float Nearest = 1.8f;

    /// <summary>Beyond, the land has fewer rows, and its triangles leave the heights between them.</summary>
    private const float Farthest = 8.5f;

    /// <summary>Metres to the right and ahead.</summary>
    private static readonly Vector2[] Paw =
        [new(-0.05f, -0.12f), new(-0.1f, 0), new(-0.06f, 0.12f), new(0.06f, 0.12f), new(0.1f, 0), new(0.05f, -0.12f)];

    /// <summary>Only the blue light of the sky falls into a print, and sand hardly mirrors it.</summary>
    private readonly Vector4 shade = palette.Land == WhirlixSurfaceType.Snow ? new(0.55f, 0.64f, 0.82f, 1) : new(0.76f, 0.66f, 0.52f, 1);

    public void Add(MeshBuilder builder, float fromZ, float toZ)
    {
        if (!palette.Drifts)
            return;

        for (var step = (int)MathF.Ceiling(fromZ / Step); step * Step < toZ; step++)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                if (Noise.At(step * Step / 23, side, 91) > 0.5f)
                    AddPrint(builder, step, side);
            }
        }
    }

    private void AddPrint(MeshBuilder builder, int step, int side)
    {
        var (from, to) = (Path(step * Step, side), Path((step + 1) * Step, side));
        var ahead = Vector2.Normalize(to - from);
        var right = new Vector2(ahead.Y, -ahead.X);
        var middle = from + (right * ((step & 1) == 0 ? 0.13f : -0.13f));
        if (surfaces.LandAt(middle.X, middle.Y).WeightOf(palette.Land) < 0.95f)
            return;

        var color = (Color32)Color.FromLinear((painter.At(middle.X, middle.Y, land.FromEdge(middle.X, middle.Y)) * shade) with { W = 1 });
        var first = builder.VertexCount;
        foreach (var corner in Paw)
        {
            var place = middle + (right * corner.X) + (ahead * corner.Y);
            builder.AddVertex(new Vector3(place.X, land.Height(place.X, place.Y) + Lift, place.Y), land.Normal(place.X, place.Y), color);
        }

        for (var i = 1; i < Paw.Length - 1; i++)
            builder.AddTriangle(first, first + i, first + i + 1);
    }

    /// <summary>X and z of a place on the way.</summary>
    private Vector2 Path(float z, int side)
    {
        var road = land.Line.At(z);
        return new(road.X + (side * (road.HalfWidth + float.Lerp(Nearest, Farthest, Noise.At(z / 11, side, 92)))), z);
    }
}
