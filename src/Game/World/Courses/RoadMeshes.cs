using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Builds the road's meshes: worn lanes, white edges, markings, and a kerb of rounded toy blocks.</summary>
internal sealed class RoadMeshes(CourseGround ground, CourseSurfaces surfaces, GroundPainter painter, CoursePalette palette)
{
    private const float SurfaceLift = 0.02f;
    private const float PaintLift = 0.032f;
    private const float StartLine = 3.4f;
    private const float DashEvery = 3.6f;
    private const float DashLength = 1.6f;
    private const float ArrowEvery = 54;

    // Across the road, as parts of its half width and metres: lanes with two worn tracks between white lines.
    private static readonly Band[] Bands =
    [
        new(-1, -0.10f), new(-1, 0.22f, IsLine: true), new(-1, 0.36f, Worn: 0.2f), new(-0.45f, 0, Worn: 1), new(0, 0, Worn: 0.1f),
        new(0.45f, 0, Worn: 1), new(1, -0.36f, IsLine: true), new(1, -0.22f), new(1, 0.10f),
    ];

    private static readonly Band[] FarBands = [new(-1, -0.10f), new(1, 0.10f)];

    private static readonly Vector2[] Dash = Outline(DashLength / 2, 0.085f);

    private static readonly Vector2[] Arrow =
        [new(0, 0.9f), new(0.34f, 0.1f), new(0.1f, 0.1f), new(0.1f, -0.9f), new(-0.1f, -0.9f), new(-0.1f, 0.1f), new(-0.34f, 0.1f)];

    private readonly Vector4 asphalt = palette.Road.ToLinear();
    private readonly Vector4 edge = palette.RoadEdge.ToLinear();
    private readonly Vector4 paint = palette.Dash.ToLinear();

    /// <param name="step">Metres between the rows.</param>
    /// <param name="detail">0 leaves the kerb to <see cref="BuildKerb"/>, 1 has flat bands in its colours, 2 no markings.</param>
    public Mesh Build(float fromZ, float toZ, int step, int detail)
    {
        var builder = new MeshBuilder();
        foreach (var (from, to) in surfaces.RoadParts(fromZ, toZ, isPaved: true))
            AddAsphalt(builder, from, to, step, detail < 2 ? Bands : FarBands);

        if (detail > 0)
            AddKerb(builder, fromZ, toZ, step, detail);
        else if (IsWhole(fromZ, toZ))
            new RoadWear(builder, ground.Line, palette, Lit).Add(fromZ, toZ);

        if (detail < 2)
            AddMarkings(builder, fromZ, toZ);

        return builder.Build($"Road {fromZ}");
    }

    /// <summary>Single blocks, whose shining edges want a finer light than the flat road.</summary>
    public Mesh BuildKerb(float fromZ, float toZ)
    {
        var builder = new MeshBuilder();
        AddKerb(builder, fromZ, toZ, step: 1, detail: 0);
        return builder.Build($"Kerb {fromZ}");
    }

    private static Vector2[] Outline(float halfLength, float halfWidth) =>
    [
        new(0, halfLength), new(halfWidth, halfLength - 0.07f), new(halfWidth, 0.07f - halfLength),
        new(0, -halfLength), new(-halfWidth, 0.07f - halfLength), new(-halfWidth, halfLength - 0.07f),
    ];

    /// <summary>Whether asphalt lies everywhere from one place to another.</summary>
    private bool IsWhole(float fromZ, float toZ) => !surfaces.RoadParts(MathF.Floor(fromZ), MathF.Ceiling(toZ), isPaved: false).Any();

    private void AddKerb(MeshBuilder builder, float fromZ, float toZ, int step, int detail)
    {
        var kerb = new KerbBuilder(builder, Place, surfaces, palette);
        foreach (var (from, to) in surfaces.RoadParts(fromZ, toZ, isPaved: true))
            kerb.Add(ground.Line, from, to, step, detail);
    }

    private void AddAsphalt(MeshBuilder builder, float fromZ, float toZ, float step, Band[] bands)
    {
        for (var i = 0; i < bands.Length - 1; i++)
        {
            var last = -1;
            for (var z = fromZ; ; z = MathF.Min(z + step, toZ))
            {
                // Lines have hard borders, so each band has its own vertices.
                var left = AddAcross(builder, z, bands[i], bands[i]);
                AddAcross(builder, z, bands[i + 1], bands[i]);
                if (last >= 0)
                    builder.AddQuad(last, left, left + 1, last + 1);

                last = left;
                if (z >= toZ)
                    break;
            }
        }
    }

    private int AddAcross(MeshBuilder builder, float z, Band at, Band look)
    {
        var place = Place(z, (at.Part * ground.Line.At(z).HalfWidth) + at.Metres, SurfaceLift);
        var wear = at.Worn * (0.05f + (0.08f * Noise.At(z / 6, at.Part * 3, 3)));
        var color = look.IsLine ? edge : Vector4.Lerp(asphalt, Vector4.One, wear);
        return builder.AddVertex(place, Vector3.UnitY, Lit(color, place));
    }

    private void AddMarkings(MeshBuilder builder, float fromZ, float toZ)
    {
        for (var z = MathF.Ceiling(fromZ / DashEvery) * DashEvery; z < toZ; z += DashEvery)
        {
            if (IsWhole(z - DashLength, z + DashLength))
                AddPaint(builder, z, 0, Dash, paint);
        }

        for (var z = MathF.Ceiling(fromZ / ArrowEvery) * ArrowEvery; z < toZ; z += ArrowEvery)
            AddArrow(builder, z + 20, z / ArrowEvery % 2 == 0 ? 1 : -1);

        if (StartLine >= fromZ && StartLine < toZ)
            CheckerLine.Add(builder, ground.Line, StartLine);
    }

    private void AddArrow(MeshBuilder builder, float z, int side)
    {
        if (surfaces.DriftAt(z, side) < 0.4f && IsWhole(z - 2, z + 2))
            AddPaint(builder, z, side * 0.5f * ground.Line.At(z).HalfWidth, Arrow, edge);
    }

    private void AddPaint(MeshBuilder builder, float z, float u, Vector2[] outline, Vector4 color)
    {
        var center = Place(z, u, PaintLift);
        var first = builder.AddVertex(center, Vector3.UnitY, Lit(color, center));
        foreach (var corner in outline)
            builder.AddVertex(Place(z + corner.Y, u + corner.X, PaintLift), Vector3.UnitY, Lit(color, center));

        for (var i = 0; i < outline.Length; i++)
            builder.AddTriangle(first, first + 1 + i, first + 1 + ((i + 1) % outline.Length));
    }

    private Vector3 Place(float z, float u, float lift) => ground.Line.Place(z, u, lift);

    private Color32 Lit(Vector4 color, Vector3 place) =>
        (Color32)Color.FromLinear((color * painter.CloudLight(place.X, place.Z)) with { W = 1 });

    /// <param name="Part">Of the road's half width, -1 at its left edge.</param>
    /// <param name="Worn">How much lighter tyres have made the asphalt here.</param>
    private readonly record struct Band(float Part, float Metres, float Worn = 0, bool IsLine = false);
}
