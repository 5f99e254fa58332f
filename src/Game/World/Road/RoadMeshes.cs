/*
 * Turns a stretch of road into one vertex-coloured mesh at one of three levels of detail. Build
 * lays asphalt over the paved parts and frays it where paving stops, then adds kerb or traces, and
 * markings, all into a single builder. Points are set relative to the course's line by Place, and
 * colours stay linear until Lit applies the cloud light and converts them. At detail 0 the kerb is
 * missing from that mesh and has to come from BuildKerb for the same range.
 */
using Engine.Graphics;
using Game.World.Ground;
using Game.World.LandShape;

namespace Game.World.Road;

/// <summary>Builds the road's meshes: worn lanes, white edges, markings, and a kerb of rounded toy blocks.</summary>
internal sealed class RoadMeshes(CourseLand land, CourseSurfaces surfaces, GroundPainter painter, CoursePalette palette)
{
    private const float SurfaceLift = 0.02f;
    /// <summary>
    /// 12 mm above the asphalt, so that the two surfaces do not flicker through each other.
    /// </summary>
    private const float PaintLift = 0.032f;
    private const float StartLine = 3.4f;
    private const float DashEvery = 3.6f;
    private const float DashLength = 1.6f;
    private const float ArrowEvery = 54;

    // Of asphalt that has broken off.
    private const float ToothWidth = 0.2f;
    private const float FarToothWidth = 0.8f;
    private const float Thickness = 0.26f;

    // Across the road, as parts of its half width and metres: lanes with two worn tracks between white lines.
    private static readonly Band[] Bands =
    [
        new(-1, -0.10f), new(-1, 0.22f, IsLine: true), new(-1, 0.36f, Worn: 0.2f), new(-0.45f, 0, Worn: 1), new(0, 0, Worn: 0.1f),
        new(0.45f, 0, Worn: 1), new(1, -0.36f, IsLine: true), new(1, -0.22f), new(1, 0.10f),
    ];

    /// <summary>
    /// The outer borders equal those of Bands, so the road keeps its width when the detail changes.
    /// </summary>
    private static readonly Band[] FarBands = [new(-1, -0.10f), new(1, 0.10f)];

    private static readonly Vector2[] Dash = Outline(DashLength / 2, 0.085f);

    private static readonly Vector2[] Arrow =
        [new(0, 0.9f), new(0.34f, 0.1f), new(0.1f, 0.1f), new(0.1f, -0.9f), new(-0.1f, -0.9f), new(-0.1f, 0.1f), new(-0.34f, 0.1f)];

    private readonly AnimalTracks tracks = new(land, surfaces, painter, palette);
    private readonly Vector4 asphalt = palette.Road.ToLinear();
    private readonly Vector4 edge = palette.RoadEdge.ToLinear();
    private readonly Vector4 paint = palette.Dash.ToLinear();
    private readonly Vector4 landTone = palette.LookOf(palette.Land).Tone.ToLinear();
    /// <summary>
    /// The share of the land's tone that the tips of broken asphalt take on. It also makes them
    /// reach farther.
    /// </summary>
    private readonly float buried = palette.Drifts ? 0.9f : 0;

    /// <param name="step">Metres between the rows.</param>
    /// <param name="detail">0 leaves the kerb to <see cref="BuildKerb"/>, 1 has flat bands in its colours, 2 no markings.</param>
    public Mesh Build(float fromZ, float toZ, int step, int detail)
    {
        var builder = new MeshBuilder();
        foreach (var (from, to) in surfaces.RoadParts(fromZ, toZ, isPaved: true))
        {
            AddAsphalt(builder, from, to, step, detail < 2 ? Bands : FarBands);
            // Looks half a metre past the part, because a part may end merely where this mesh
            // does. If the next mesh goes on with asphalt, there must be no teeth between them.
            if (!surfaces.IsPaved(from - 0.5f))
                AddBrokenEnd(builder, from, -1, detail);

            if (!surfaces.IsPaved(to + 0.5f))
                AddBrokenEnd(builder, to, 1, detail);
        }

        if (detail > 0)
            AddKerb(builder, fromZ, toZ, step, detail);
        else
            AddTraces(builder, fromZ, toZ);

        if (detail < 2)
            AddMarkings(builder, fromZ, toZ);

        return builder.Build($"Road {fromZ}");
    }

    /// <summary>Single blocks, whose shining edges want a finer light than the flat road.</summary>
    public Mesh BuildKerb(float fromZ, float toZ)
    {
        var builder = new MeshBuilder();
        // The step has no effect at this detail: KerbBuilder goes metre by metre below detail 2.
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

    private void AddTraces(MeshBuilder builder, float fromZ, float toZ)
    {
        tracks.Add(builder, fromZ, toZ);
        var wear = new RoadWear(builder, land.Line, palette, Lit);
        // A single unpaved part in the range leaves only the skate marks, which are given the
        // surfaces to go by.
        if (IsWhole(fromZ, toZ))
            wear.Add(fromZ, toZ);
        else
            wear.AddSkateMarks(surfaces, fromZ, toZ);
    }

    private void AddKerb(MeshBuilder builder, float fromZ, float toZ, int step, int detail)
    {
        var kerb = new KerbBuilder(builder, Place, surfaces, palette);
        foreach (var (from, to) in surfaces.RoadParts(fromZ, toZ, isPaved: true))
            kerb.Add(land.Line, from, to, step, detail);
    }

    private void AddAsphalt(MeshBuilder builder, float fromZ, float toZ, float step, Band[] bands)
    {
        // Each strip runs between two neighbouring bands, so nine bands make eight strips.
        for (var i = 0; i < bands.Length - 1; i++)
        {
            var last = -1;
            // The last row is clamped to toZ: from 0 to 10 in steps of 4 the rows lie at 0, 4, 8
            // and 10. The exit stands after the quad, else the last one would be missing.
            for (var z = fromZ; ; z = MathF.Min(z + step, toZ))
            {
                // Lines have hard borders, so each band has its own vertices.
                var left = AddAcross(builder, z, bands[i], bands[i]);
                // Place and wear come from the next band, but whether it is a line comes from this
                // one. So wear fades across a strip while white stays within its borders.
                AddAcross(builder, z, bands[i + 1], bands[i]);
                if (last >= 0)
                    builder.AddQuad(last, left, left + 1, last + 1);

                last = left;
                if (z >= toZ)
                    break;
            }
        }
    }

    /// <summary>
    /// Teeth of asphalt, as thick as it was laid, that reach over whatever comes behind it. Sand or snow that drifts buries them softly.
    /// </summary>
    private void AddBrokenEnd(MeshBuilder builder, float z, int outwards, int detail)
    {
        // Nothing drifts up to a road that ends at a chasm.
        var drift = land.Chasms.AreNear(z, z) ? 0 : buried;
        for (var i = 0; i < Bands.Length - 1; i++)
        {
            var (from, to) = (UOf(Bands[i], z), UOf(Bands[i + 1], z));
            var (fromColor, toColor) = (ColorOf(Bands[i], Bands[i], z), ColorOf(Bands[i + 1], Bands[i], z));
            // Rounded up, so even the narrow strips get one tooth. With a half width of 3, the
            // strip from -2.64 to -1.35 has 7 teeth near and 2 from afar.
            var teeth = (int)MathF.Ceiling((to - from) / (detail == 0 ? ToothWidth : FarToothWidth));
            for (var tooth = 0; tooth < teeth; tooth++)
                AddTooth(tooth / (float)teeth, (tooth + 1f) / teeth);

            void AddTooth(float left, float right)
            {
                var (a, b) = (float.Lerp(from, to, left), float.Lerp(from, to, right));
                var (colorA, colorB) = (Vector4.Lerp(fromColor, toColor, left), Vector4.Lerp(fromColor, toColor, right));
                // Clockwise from above and from outside, whichever end it is.
                if (outwards < 0)
                    (a, b, colorA, colorB) = (b, a, colorB, colorA);

                var (root, tip) = (AddEdge(z, SurfaceLift, 1), AddEdge(null, SurfaceLift, 1));
                builder.AddQuad(root, tip, tip + 1, root + 1);
                // The front face has vertices of its own at the same tips, since its normal points
                // outwards and it is darker, most of all at its lower edge.
                var (upper, lower) = (AddEdge(null, SurfaceLift, 0.55f), AddEdge(null, -Thickness, 0.4f));
                builder.AddQuad(upper + 1, upper, lower, lower + 1);

                int AddEdge(float? at, float lift, float light)
                {
                    var place = Place(at ?? TipOf(a), a, lift);
                    var next = Place(at ?? TipOf(b), b, lift);
                    var normal = light < 1 ? new Vector3(0, 0, outwards) : Vector3.UnitY;
                    // The root stays free of drift, so that it matches the asphalt it joins.
                    var blown = at is null ? drift : 0;
                    builder.AddVertex(place, normal, Lit(Vector4.Lerp(colorA * light, landTone, blown), place));
                    // Returns the index of the first of its two vertices; the second follows
                    // directly.
                    return builder.AddVertex(next, normal, Lit(Vector4.Lerp(colorB * light, landTone, blown), next)) - 1;
                }
            }
        }

        // Depends on u and z alone, so neighbouring teeth meet in the same tip. With a drift of
        // 0.9 and both noises at 0.5 it reaches 0.36 + 0.06 + 0.35 + 0.1 = 0.87 m.
        float TipOf(float u) => z + (outwards * ((0.4f * drift) + 0.06f + (0.7f * Noise.At(u * 1.1f, z, 4)) + (0.2f * Noise.At(u * 3.1f, z, 5))));
    }

    private int AddAcross(MeshBuilder builder, float z, Band at, Band look)
    {
        var place = Place(z, UOf(at, z), SurfaceLift);
        return builder.AddVertex(place, Vector3.UnitY, Lit(ColorOf(at, look, z), place));
    }

    /// <summary>
    /// The metres do not scale with the road, so lines keep their width where it widens: at a half
    /// width of 3, part -1 and 0.22 m give -2.78.
    /// </summary>
    private float UOf(Band at, float z) => (at.Part * land.Line.At(z).HalfWidth) + at.Metres;

    private Vector4 ColorOf(Band at, Band look, float z)
    {
        // Full wear at a noise of 0.5 blends 0.09 of the way to white.
        var wear = at.Worn * (0.05f + (0.08f * Noise.At(z / 6, at.Part * 3, 3)));
        return look.IsLine ? edge : Vector4.Lerp(asphalt, Vector4.One, wear);
    }

    private void AddMarkings(MeshBuilder builder, float fromZ, float toZ)
    {
        // Dashes sit on multiples of 3.6 m from z 0, not from the mesh's start: from 10 on, the
        // first is at 10.8. With toZ left out, adjoining meshes neither repeat nor skip one.
        for (var z = MathF.Ceiling(fromZ / DashEvery) * DashEvery; z < toZ; z += DashEvery)
        {
            if (IsWhole(z - DashLength, z + DashLength))
                AddPaint(builder, z, 0, Dash, paint);
        }

        // Arrows lie 20 m behind multiples of 54, at 20, 74, 128, and change sides, beginning on
        // the right. One belongs to the mesh that holds its multiple, even if it lies beyond toZ.
        for (var z = MathF.Ceiling(fromZ / ArrowEvery) * ArrowEvery; z < toZ; z += ArrowEvery)
            AddArrow(builder, z + 20, z / ArrowEvery % 2 == 0 ? 1 : -1);

        if (StartLine >= fromZ && StartLine < toZ)
            CheckerLine.Add(builder, land.Line, StartLine);
    }

    private void AddArrow(MeshBuilder builder, float z, int side)
    {
        if (surfaces.DriftAt(z, side) < 0.4f && IsWhole(z - 2, z + 2))
            AddPaint(builder, z, side * 0.5f * land.Line.At(z).HalfWidth, Arrow, edge);
    }

    private void AddPaint(MeshBuilder builder, float z, float u, Vector2[] outline, Vector4 color)
    {
        var center = Place(z, u, PaintLift);
        var first = builder.AddVertex(center, Vector3.UnitY, Lit(color, center));
        // All corners take the light of the centre, so a mark has one even colour.
        foreach (var corner in outline)
            builder.AddVertex(Place(z + corner.Y, u + corner.X, PaintLift), Vector3.UnitY, Lit(color, center));

        // A fan around the centre; the remainder joins the last corner to the first.
        for (var i = 0; i < outline.Length; i++)
            builder.AddTriangle(first, first + 1 + i, first + 1 + ((i + 1) % outline.Length));
    }

    private Vector3 Place(float z, float u, float lift) => land.Line.Place(z, u, lift);

    /// <summary>
    /// Scaling a colour also scales its W, so alpha is set back to 1 at the end.
    /// </summary>
    private Color32 Lit(Vector4 color, Vector3 place) =>
        (Color32)Color.FromLinear((color * painter.CloudLight(place.X, place.Z)) with { W = 1 });

    /// <param name="Part">Of the road's half width, -1 at its left edge.</param>
    /// <param name="Worn">How much lighter tyres have made the asphalt here.</param>
    private readonly record struct Band(float Part, float Metres, float Worn = 0, bool IsLine = false);
}
