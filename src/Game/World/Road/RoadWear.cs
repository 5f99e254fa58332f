using Engine.Graphics;
using Game.World.Ground;
using Kestrun.Whirlix.Surface;

namespace Game.World.Road;

/// <summary>
/// Adds what years and seasons leave on a road: mended asphalt, marks of tyres and skates, petals or leaves. They show how fast one goes.
/// </summary>
/// <param name="shade">A colour in the light of its place.</param>
internal sealed class RoadWear(MeshBuilder builder, CourseLine line, CoursePalette palette, Func<Vector4, Vector3, Color32> shade)
{
    // One above the other, and all below the paint.
    private const float TarLift = 0.0225f;
    private const float MendedLift = 0.025f;
    private const float MarkLift = 0.028f;

    private const float TarWidth = 0.06f;

    // Petals or leaves: on the lanes, and in drifts on each side.
    private const float LeafLift = 0.034f;
    private const float LoosePerMetre = 1;
    private const float DriftEvery = 8;
    private const int LeavesInDrift = 32;
    private const float HeapHeight = 0.08f;

    private const float SkateMarksPerSquareMetre = 0.1f;

    /// <summary>How far the corners of mended pieces are cut off, by the distance from their ends.</summary>
    private static readonly (float Along, float Inset)[] Rounding = [(0, 0.3f), (0.09f, 0.11f), (0.3f, 0)];

    /// <summary>Towards the player, or leaves would shine like the road and lose their colours.</summary>
    private static readonly Vector3 LeafNormal = Vector3.Normalize(new(0, 1, -1));

    private readonly Vector4 asphalt = palette.Road.ToLinear();
    private readonly Vector4 skateMark = Vector4.Lerp(palette.LookOf(WhirlixSurfaceType.Ice).OtherTone.ToLinear(), Vector4.One, 0.6f);
    private readonly Vector4[] litter = [.. palette.Litter.Select(static color => color.ToLinear())];

    public void Add(float fromZ, float toZ)
    {
        var random = new Random((int)fromZ);
        // The launcher would hide half of what is this large.
        if (fromZ > 0)
        {
            AddMended(random, fromZ + 1 + (18 * random.NextSingle()), side: random.Next(2) == 0 ? -1 : 1);
            AddTyreMarks(random, fromZ + (10 * random.NextSingle()));
        }

        if (litter.Length > 0)
            AddLitter(random, fromZ, toZ);
    }

    /// <summary>What skaters leave on ice: pale arcs that begin and end as points.</summary>
    public void AddSkateMarks(CourseSurfaces surfaces, float fromZ, float toZ)
    {
        var random = new Random((int)fromZ);
        for (var count = (int)((toZ - fromZ) * line.At((fromZ + toZ) / 2).HalfWidth * SkateMarksPerSquareMetre); count > 0; count--)
        {
            var rows = 6 + random.Next(9);
            var z = MathF.Floor(float.Lerp(fromZ, toZ, random.NextSingle()));
            var (from, bow) = ((2 * random.NextSingle()) - 1, (random.NextSingle() - 0.5f) * 5);
            if (surfaces.IsIce(z) && surfaces.IsIce(z + rows))
                AddSkateMark(z, rows, from * (line.At(z).HalfWidth - 0.4f), bow);
        }
    }

    private void AddSkateMark(float z, int rows, float from, float bow)
    {
        var last = -1;
        for (var row = 0; row <= rows; row++)
        {
            var part = row / (float)rows;
            var inside = line.At(z + row).HalfWidth - 0.2f;
            last = AddRow(
                MarkLift, z + row, Math.Clamp(from + (bow * part * part), -inside, inside), 0.05f * MathF.Sin(part * MathF.PI), skateMark, last);
        }
    }

    /// <summary>A piece of one lane, darker than the old asphalt, with tar where they meet.</summary>
    private void AddMended(Random random, float z, int side)
    {
        var half = line.At(z).HalfWidth;
        var (length, width) = (2.2f + (3.5f * random.NextSingle()), half * (0.4f + (0.25f * random.NextSingle())));
        var middle = side * half * 0.45f;
        AddRounded(TarLift, z - TarWidth, length + (2 * TarWidth), middle, (width / 2) + TarWidth, asphalt * 0.8f);
        AddRounded(MendedLift, z, length, middle, width / 2, asphalt * 0.92f);
    }

    private void AddRounded(float lift, float z, float length, float u, float halfWidth, Vector4 color)
    {
        var last = -1;
        foreach (var (along, inset) in (ReadOnlySpan<(float, float)>)
            [.. Rounding, .. Between(z, length), .. Rounding.Reverse().Select(corner => (length - corner.Along, corner.Inset))])
        {
            last = AddRow(lift, z + along, u, halfWidth - inset, color, last);
        }
    }

    /// <summary>Where the road has its own rows, so that what is laid on it follows its hills and hollows.</summary>
    private static IEnumerable<(float Along, float Inset)> Between(float z, float length)
    {
        for (var row = MathF.Floor(z + Rounding[^1].Along) + 1; row < z + length - Rounding[^1].Along; row++)
            yield return (row - z, 0);
    }

    /// <summary>Two dark stripes that begin and end as points and lead to one side.</summary>
    private void AddTyreMarks(Random random, float z)
    {
        var half = line.At(z).HalfWidth;
        var (from, to) = ((random.NextSingle() - 0.5f) * half, (random.NextSingle() - 0.5f) * half);
        var rows = 9 + random.Next(9);
        foreach (var wheel in (ReadOnlySpan<float>)[-0.42f, 0.42f])
        {
            var last = -1;
            for (var row = 0; row <= rows; row++)
            {
                var part = row / (float)rows;
                var halfWidth = 0.1f * MathF.Sqrt(MathF.Max(0, MathF.Sin(part * MathF.PI)));
                last = AddRow(
                    MarkLift, MathF.Floor(z) + row, wheel + float.Lerp(from, to, Numbers.SmoothStep(part)), halfWidth, asphalt * 0.88f, last);
            }
        }
    }

    /// <summary>
    /// The wind sweeps it to the kerb, where it lies in drifts with gaps between. So it frames the road, and the lanes stay clean.
    /// </summary>
    private void AddLitter(Random random, float fromZ, float toZ)
    {
        // Where sand or snow lies over the kerb, nothing gathers there.
        for (var z = fromZ; z + DriftEvery <= toZ && !palette.Drifts; z += DriftEvery)
        {
            AddDrift(random, z, -1);
            AddDrift(random, z, 1);
        }

        for (var count = (int)((toZ - fromZ) * LoosePerMetre); count > 0; count--)
        {
            var away = MathF.Sqrt(float.Lerp(0.2f, 1, random.NextSingle()));
            AddLeaf(random, float.Lerp(fromZ, toZ, random.NextSingle()), random.Next(2) == 0 ? -away : away, fromKerb: 0, lift: 0);
        }
    }

    /// <summary>Thick in its middle and at the kerb, thin towards its ends and the lane.</summary>
    private void AddDrift(Random random, float fromZ, int side)
    {
        var (reach, width) = (float.Lerp(1.8f, 3.4f, random.NextSingle()), float.Lerp(0.45f, 0.9f, random.NextSingle()));
        // A mesh that reached into the next stretch would be drawn longer.
        var middle = fromZ + float.Lerp(reach, DriftEvery - reach, random.NextSingle());
        for (var count = 0; count < LeavesInDrift; count++)
        {
            var along = (2 * random.NextSingle()) - 1;
            var fromKerb = random.NextSingle() * random.NextSingle();
            AddLeaf(random, middle + (along * reach), side, width * fromKerb * (1 - (along * along)), lift: HeapHeight * (1 - fromKerb));
        }
    }

    /// <param name="part">Of the way from the middle of the road to its edge.</param>
    /// <param name="fromKerb">Metres back from there.</param>
    /// <param name="lift">How high it may lie on others.</param>
    private void AddLeaf(Random random, float z, float part, float fromKerb, float lift)
    {
        var u = part * (line.At(z).HalfWidth - 0.05f - fromKerb);
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.PI);
        var size = lift > 0 ? 2 : 1.2f;
        var (length, width) = (size * (0.05f + (0.05f * random.NextSingle())), size * (0.03f + (0.02f * random.NextSingle())));
        var color = litter[random.Next(litter.Length)] * (lift > 0 ? float.Lerp(0.75f, 1.05f, random.NextSingle()) : 1);
        // None lies quite flat, so no two of them share a plane.
        var (foot, tip) = (LeafLift + (lift * random.NextSingle()), LeafLift + (lift * random.NextSingle()));
        var first = builder.VertexCount;
        AddPoint(foot, -cos * length, -sin * length);
        AddPoint((foot + tip) / 2, sin * width, -cos * width);
        AddPoint(tip, cos * length, sin * length);
        AddPoint((foot + tip) / 2, -sin * width, cos * width);
        builder.AddQuad(first, first + 1, first + 2, first + 3);

        void AddPoint(float high, float ahead, float right)
        {
            var place = line.Place(z + ahead, u + right, high);
            builder.AddVertex(place, LeafNormal, shade(color, place));
        }
    }

    private int AddRow(float lift, float z, float u, float halfWidth, Vector4 color, int last)
    {
        var left = AddCorner(lift, z, u - halfWidth, color);
        AddCorner(lift, z, u + halfWidth, color);
        if (last >= 0)
            builder.AddQuad(last, left, left + 1, last + 1);

        return left;
    }

    private int AddCorner(float lift, float z, float u, Vector4 color)
    {
        var place = line.Place(z, u, lift);
        return builder.AddVertex(place, Vector3.UnitY, shade(color, place));
    }
}
