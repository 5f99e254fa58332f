using Game.World.LandShape;
using Game.World.Road;

namespace Kestrun.LevelDesign;

/// <summary>Where the deck of a bridge runs, metre by metre. It is level across, like all roads.</summary>
internal sealed class BridgeDeck
{
    public const float BeamWidth = 0.26f;

    /// <summary>Between the course's road and a deck that counts as free of it.</summary>
    private const float Gap = 0.3f;

    /// <summary>Metres that planks lie on the road before and behind a chasm.</summary>
    private const int Support = 2;

    private readonly CourseLine road;
    private readonly CourseLine line;
    private readonly BridgePath path;

    /// <param name="chasms">Those that cross the road; none if left out.</param>
    public BridgeDeck(BridgePath path, CourseLine road, Chasms? chasms = null)
    {
        (this.path, this.road, line) = (path, road, path.Line(road));
        (FromZ, ToZ) = ((int)MathF.Ceiling(path.Z), (int)MathF.Floor(path.ToZ));
        int[] free = [.. Enumerable.Range(FromZ, ToZ - FromZ).Where(z => IsBeside(z) || chasms?.At(z) is not null)];
        (FreeFrom, FreeTo) = free.Length == 0 ? (ToZ, ToZ) : (free[0], free[^1]);
        Side = Aside((FreeFrom + FreeTo) / 2) < 0 ? -1 : 1;
        MendsRoad = free.Length > 0 && !IsBeside(FreeFrom) && !IsBeside(FreeTo);
        if (MendsRoad)
            (FromZ, ToZ) = (Math.Max(FromZ, FreeFrom - Support), Math.Min(ToZ, FreeTo + Support));
    }

    /// <summary>It runs on in the road's place where that has broken off.</summary>
    public bool MendsRoad { get; }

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
        var border = edge.X + (Side * (edge.HalfWidth - overlap));
        var (left, right) = (middle - half, middle + half);
        if (!MendsRoad)
            (left, right) = Side < 0 ? (left, MathF.Min(right, border)) : (MathF.Max(left, border), right);

        return new DeckRow(z, left, right, edge.Y + (path.HeightOffsetMeters * HumpAt(z)));
    }

    /// <summary>Whether a beam closes a border there. There is none where the road comes in.</summary>
    /// <param name="side">-1 left, 1 right.</param>
    public bool HasBeam(float fromZ, float toZ, int side)
    {
        var isOpen = side == -Side && (fromZ < FreeFrom || toZ > FreeTo);
        return !isOpen && At(fromZ, 0).Width >= BeamWidth && At(toZ, 0).Width >= BeamWidth;
    }

    /// <param name="inset">From the border inwards.</param>
    public (Vector3 Near, Vector3 Far) Border(float fromZ, float toZ, int side, float inset)
    {
        var (near, far) = (At(fromZ, 0).Ends(0, inset), At(toZ, 0).Ends(0, inset));
        return side < 0 ? (near.Left, far.Left) : (near.Right, far.Right);
    }

    private bool IsBeside(float z) => MathF.Abs(Aside(z)) > (path.RoadWidthMeters / 2) + road.At(z).HalfWidth + Gap;

    private float Aside(float z) => line.At(z).X - road.At(z).X;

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
