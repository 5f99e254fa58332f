using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Builds the road's meshes: worn lanes, white edges, dashes, and a kerb of rounded toy blocks.</summary>
internal sealed class RoadMeshes(CourseGround ground, CoursePalette palette)
{
    private const float SurfaceLift = 0.02f;
    private const float PaintLift = 0.028f;
    private const float DashEvery = 3.6f;
    private const float DashLength = 1.6f;
    private const float KerbWidth = 0.34f;
    private const float KerbHeight = 0.13f;
    private const float KerbBevel = 0.05f;

    private readonly Vector4 asphalt = Color.FromHex(palette.Road).ToLinear();
    private readonly Color32 edge = (Color32)Color.FromHex(palette.RoadEdge);
    private readonly Color32 dash = (Color32)Color.FromHex(palette.Dash);
    private readonly Color32 kerbA = (Color32)Color.FromHex(palette.KerbA);
    private readonly Color32 kerbB = (Color32)Color.FromHex(palette.KerbB);

    /// <summary>The detailed form has single kerb blocks, the other flat bands in the same colours.</summary>
    public Mesh Build(float fromZ, float toZ, bool isDetailed)
    {
        var builder = new MeshBuilder();
        AddAsphalt(builder, fromZ, toZ, isDetailed ? 1 : 4);
        for (var z = MathF.Ceiling(fromZ / DashEvery) * DashEvery; z < toZ; z += DashEvery)
            AddDash(builder, z);

        for (var z = fromZ; z < toZ; z++)
            AddKerb(builder, z, isDetailed);

        return builder.Build($"Road {fromZ}");
    }

    private void AddAsphalt(MeshBuilder builder, float fromZ, float toZ, float step)
    {
        // Across the road, as parts of its half width or metres from its edge: lane, white line, lane with two worn tracks.
        Span<(float Part, float Metres, float Worn, bool IsLine)> bands =
        [
            (-1, 0.10f, 0, false), (-1, -0.22f, 0, true), (-1, -0.36f, 0.2f, false), (-0.45f, 0, 1, false), (0, 0, 0.1f, false),
            (0.45f, 0, 1, false), (1, -0.36f, 0, true), (1, -0.22f, 0, false), (1, 0.10f, 0, false),
        ];
        for (var i = 0; i < bands.Length - 1; i++)
        {
            var (from, to) = (bands[i], bands[i + 1]);
            var start = builder.VertexCount;
            var rows = 0;
            for (var z = fromZ; ; z = MathF.Min(z + step, toZ), rows++)
            {
                AddAcross(builder, z, from.Part, from.Metres, from.IsLine, from.Worn);
                AddAcross(builder, z, to.Part, to.Metres, from.IsLine, to.Worn);
                if (z >= toZ)
                    break;
            }

            for (var row = 0; row < rows; row++)
            {
                var near = start + (row * 2);
                builder.AddQuad(near, near + 2, near + 3, near + 1);
            }
        }
    }

    private void AddAcross(MeshBuilder builder, float z, float part, float metres, bool isLine, float worn)
    {
        var u = (part * ground.Line.At(z).HalfWidth) + (MathF.Sign(part) * metres);
        var wear = worn * (0.05f + (0.08f * ValueNoise.At(z / 6, part * 3, 3)));
        var color = isLine ? edge : (Color32)Color.FromLinear(Vector4.Lerp(asphalt, Vector4.One, wear));
        builder.AddVertex(Place(z, u, SurfaceLift), Vector3.UnitY, color);
    }

    private void AddDash(MeshBuilder builder, float z)
    {
        const float half = DashLength / 2;
        const float width = 0.085f;
        var centre = builder.AddVertex(Place(z, 0, PaintLift), Vector3.UnitY, dash);
        ReadOnlySpan<(float Z, float U)> outline =
            [(-half, 0), (-half + 0.07f, -width), (half - 0.07f, -width), (half, 0), (half - 0.07f, width), (-half + 0.07f, width)];
        foreach (var (along, across) in outline)
            builder.AddVertex(Place(z + along, across, PaintLift), Vector3.UnitY, dash);

        for (var i = 0; i < outline.Length; i++)
            builder.AddTriangle(centre, centre + 1 + i, centre + 1 + ((i + 1) % outline.Length));
    }

    private void AddKerb(MeshBuilder builder, float z, bool isDetailed)
    {
        var color = ((int)MathF.Floor(z) & 1) == 0 ? kerbA : kerbB;
        var centre = ground.Line.At(z + 0.5f).HalfWidth + 0.15f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            if (isDetailed)
                AddBlock(builder, z + 0.015f, z + 0.985f, side * centre, color);
            else
                AddBand(builder, z, z + 1, side * centre, color);
        }
    }

    private void AddBand(MeshBuilder builder, float fromZ, float toZ, float u, Color32 color)
    {
        const float half = KerbWidth / 2;
        builder.AddQuad(
            Place(fromZ, u - half, KerbHeight), Place(toZ, u - half, KerbHeight),
            Place(toZ, u + half, KerbHeight), Place(fromZ, u + half, KerbHeight), color);
    }

    /// <summary>A box with a chamfered top whose normals lean outwards, so that its edges catch the light like rounded ones.</summary>
    private void AddBlock(MeshBuilder builder, float fromZ, float toZ, float u, Color32 color)
    {
        const float half = KerbWidth / 2;
        var foot = Ring(builder, fromZ, toZ, u, half, 0, -0.06f, 0.1f, color);
        var shoulder = Ring(builder, fromZ, toZ, u, half, 0, KerbHeight - KerbBevel, 0.7f, color);
        var top = Ring(builder, fromZ, toZ, u, half, KerbBevel, KerbHeight, 2.2f, color);
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            builder.AddQuad(foot + i, shoulder + i, shoulder + next, foot + next);
            builder.AddQuad(shoulder + i, top + i, top + next, shoulder + next);
        }

        builder.AddQuad(top, top + 3, top + 2, top + 1);
    }

    private int Ring(MeshBuilder builder, float fromZ, float toZ, float u, float half, float inset, float height, float upwards, Color32 color)
    {
        var first = builder.VertexCount;
        // Anticlockwise from above, so that the sides face outwards.
        ReadOnlySpan<(int Z, int U)> corners = [(-1, -1), (-1, 1), (1, 1), (1, -1)];
        foreach (var (along, across) in corners)
        {
            var z = along < 0 ? fromZ + inset : toZ - inset;
            var normal = Vector3.Normalize(new Vector3(across, upwards, along));
            builder.AddVertex(Place(z, u + (across * (half - inset)), height), normal, color);
        }

        return first;
    }

    /// <summary>Across the road means square to its direction, not to the course's axis; else bends would pinch it.</summary>
    private Vector3 Place(float z, float u, float lift)
    {
        var road = ground.Line.At(z);
        var direction = ground.Line.DirectionAt(z);
        var right = Vector3.Normalize(new Vector3(direction.Z, 0, -direction.X));
        return new Vector3(road.X, road.Y + lift, z) + (right * u);
    }
}
