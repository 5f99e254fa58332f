using Engine.Graphics;
using Game.World.Ground;
using Game.World.LandShape;

namespace Kestrun.LevelDesign;

/// <summary>Builds what is seen of a second road: a slab with white edges and dashes like the course's road, or with a material of its own.</summary>
internal sealed class TerrainRoadMeshes(TerrainRoad road, CourseLand land, GroundPainter painter, CoursePalette palette)
{
    /// <summary>Below the course's asphalt, which covers its ends.</summary>
    private const float Lift = 0.012f;
    private const float PaintLift = 0.024f;

    /// <summary>So far into the course's road it reaches.</summary>
    private const float Overlap = 0.3f;

    /// <summary>How deep its sides go into the land.</summary>
    private const float Thickness = 0.3f;

    private const int DashEvery = 4;
    private const float DashLength = 1.6f;
    private const float DashWidth = 0.17f;

    // From the left side to the right one.
    private static readonly Band[] Bands =
    [
        new(-1, 0, Drop: Thickness), new(-1, 0), new(-1, 0.12f, IsLine: true), new(-1, 0.26f, Worn: 0.2f), new(-0.45f, 0, Worn: 1),
        new(0, 0, Worn: 0.1f), new(0.45f, 0, Worn: 1), new(1, -0.26f, IsLine: true), new(1, -0.12f), new(1, 0), new(1, 0, Drop: Thickness),
    ];

    private readonly Vector4 asphalt = (road.Path.Tone ?? palette.Road).ToLinear();
    private readonly Vector4 edge = palette.RoadEdge.ToLinear();
    private readonly Vector4 paint = palette.Dash.ToLinear();

    /// <summary>All of it is its material, without lines.</summary>
    private bool IsPlain => road.Path.RoadMaterial is not null;

    /// <param name="step">Metres between its rows.</param>
    public Mesh Build(float fromZ, float toZ, int step)
    {
        var (builder, uv, rows) = (new MeshBuilder(), new List<Vector2>(), Rows(fromZ, toZ, step));
        for (var i = 0; i < Bands.Length - 1; i++)
        {
            var last = -1;
            foreach (var (z, drop) in rows)
            {
                // Lines have hard borders, so each band has its own vertices.
                var left = AddCorner(builder, z, Bands[i], Bands[i], drop);
                AddCorner(builder, z, Bands[i + 1], Bands[i], drop);
                if (last >= 0)
                    builder.AddQuad(last, left, left + 1, last + 1);

                uv.AddRange([Uv(z, Bands[i]), Uv(z, Bands[i + 1])]);
                last = left;
            }
        }

        for (var z = (int)MathF.Ceiling(fromZ / DashEvery) * DashEvery; !IsPlain && step < 16 && z < toZ - DashLength; z += DashEvery)
            AddDash(builder, z);

        var mesh = builder.Build($"Side road {fromZ}");
        if (IsPlain)
            mesh.Uv = [.. uv];

        return mesh;
    }

    private Vector2 Uv(float z, Band band) => new Vector2(AcrossOf(band), road.LengthTo(z)) / road.Path.UvWorldScaleMeters;

    private float AcrossOf(Band band) => (band.Part * road.HalfWidth) + band.Metres;

    /// <summary>With another one at each end, from where it goes down into the land.</summary>
    private List<(float Z, float Drop)> Rows(float fromZ, float toZ, int step)
    {
        var rows = new List<(float, float)>();
        if (fromZ <= road.Path.Z)
            rows.Add((fromZ, Thickness));

        for (var z = fromZ; z < toZ; z += step)
            rows.Add((z, 0));

        rows.Add((toZ, 0));
        if (toZ >= road.Path.ToZ)
            rows.Add((toZ, Thickness));

        return rows;
    }

    private int AddCorner(MeshBuilder builder, float z, Band at, Band look, float drop)
    {
        var place = Place(z, AcrossOf(at), Lift - MathF.Max(at.Drop, drop));
        var wear = at.Worn * (0.05f + (0.08f * Noise.At(z / 6, at.Part * 3, 3)));
        var color = look.IsLine ? edge : Vector4.Lerp(asphalt, Vector4.One, wear);
        return builder.AddVertex(place, land.Normal(place.X, place.Z), Lit(IsPlain ? Vector4.One : color, place));
    }

    private void AddDash(MeshBuilder builder, float z)
    {
        var (left, right) = (-DashWidth / 2, DashWidth / 2);
        builder.AddQuad(
            Place(z, left, PaintLift), Place(z + DashLength, left, PaintLift), Place(z + DashLength, right, PaintLift), Place(z, right, PaintLift),
            Lit(paint, road.At(z, 0)));
    }

    private Vector3 Place(float z, float across, float lift)
    {
        var place = road.At(z, across);
        var height = road.Path.GenerateMeshCollider ? land.Height(place.X, place.Z) : place.Y;
        return place with { Y = height + lift - (land.FromEdge(place.X, place.Z) < -Overlap ? Thickness : 0) };
    }

    private Color32 Lit(Vector4 color, Vector3 place) =>
        (Color32)Color.FromLinear((color * painter.CloudLight(place.X, place.Z)) with { W = 1 });

    /// <param name="Part">Of the road's half width, -1 at its left edge.</param>
    /// <param name="Worn">How much lighter tyres have made the asphalt here.</param>
    /// <param name="Drop">Below the road.</param>
    private readonly record struct Band(float Part, float Metres, float Worn = 0, bool IsLine = false, float Drop = 0);
}
