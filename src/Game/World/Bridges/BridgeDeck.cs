using Game.World.Courses;

namespace Kestrun.LevelDesign;

/// <summary>Where the deck of a bridge runs, metre by metre. It is level across, like all roads.</summary>
internal sealed class BridgeDeck
{
    /// <summary>Between the course's road and a deck that counts as free of it.</summary>
    private const float Gap = 0.3f;

    /// <summary>How far it reaches over the rims of a chasm, onto the road.</summary>
    private const float RimOverlap = 8;

    /// <summary>It comes up from below the asphalt, and lies higher than the rim, or that would stop a whirlix.</summary>
    private const float RimLift = 0.3f;
    private const float Steepness = 0.05f;

    private readonly CourseLine road;
    private readonly CourseLine line;
    private readonly BridgePath path;
    private readonly Chasms chasms;

    public BridgeDeck(BridgePath path, CourseLine road, Chasms chasms)
    {
        (this.path, this.road, this.chasms, line) = (path, road, chasms, path.Line(road));
        (FromZ, ToZ) = ((int)MathF.Ceiling(path.Z), (int)MathF.Floor(path.ToZ));
        int[] free = [.. Enumerable.Range(FromZ, ToZ - FromZ)
            .Where(z => chasms.At(z) is not null || MathF.Abs(Aside(z)) > (path.RoadWidthMeters / 2) + road.At(z).HalfWidth + Gap)];
        (FreeFrom, FreeTo) = free.Length == 0 ? (ToZ, ToZ) : (free[0], free[^1]);
        Side = Aside((FreeFrom + FreeTo) / 2) < 0 ? -1 : 1;
    }

    public int FromZ { get; }

    public int ToZ { get; }

    /// <summary>From here to there nothing of it lies on the course's road.</summary>
    public int FreeFrom { get; }

    public int FreeTo { get; }

    /// <summary>Of the road: -1 left, 1 right.</summary>
    public int Side { get; }

    /// <param name="overlap">How far it reaches into the course's road where it leaves that.</param>
    public DeckRow At(float z, float overlap = float.PositiveInfinity)
    {
        var (middle, half, edge) = (line.At(z).X, path.RoadWidthMeters / 2, road.At(z));
        // Where the road has broken off the deck takes its place.
        var overChasm = chasms.FromRim(edge.X, z) + RimOverlap;
        var border = edge.X + (Side * (overChasm < 0 ? edge.HalfWidth - overlap : -CourseGround.LandWidth));
        var (left, right) = Side < 0 ? (middle - half, MathF.Min(middle + half, border)) : (MathF.Max(middle - half, border), middle + half);
        return new DeckRow(z, left, right, edge.Y + (path.HeightOffsetMeters * HumpAt(z)) + LiftAt(overChasm));
    }

    private float Aside(float z) => line.At(z).X - road.At(z).X;

    private static float LiftAt(float overChasm) => overChasm < 0 ? 0 : MathF.Min((overChasm - 1) * Steepness, RimLift);

    /// <summary>Where it still touches the road it must be as high as that.</summary>
    private float HumpAt(float z)
    {
        var rise = MathF.Sin(MathF.PI * Numbers.InverseLerp(FreeFrom, FreeTo, z));
        return rise * rise;
    }
}

/// <summary>A line across a deck, from left to right.</summary>
internal readonly record struct DeckRow(float Z, float Left, float Right, float Y)
{
    /// <summary>Negative where the road leaves nothing of it.</summary>
    public float Width => Right - Left;

    public Vector3 Middle => new((Left + Right) / 2, Y, Z);

    /// <param name="inset">From the borders inwards.</param>
    public (Vector3 Left, Vector3 Right) Ends(float lift, float inset = 0) => (new(Left + inset, Y + lift, Z), new(Right - inset, Y + lift, Z));
}
