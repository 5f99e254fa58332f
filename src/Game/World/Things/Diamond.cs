using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A diamond to run into. It lies where it takes some skill.</summary>
public sealed record Diamond : Pickup
{
    public Diamond() => Lift = 0.5f;

    /// <summary>Taken without a flight, a sound or a record, so it is there again when the level is. It is only taken before the finish.</summary>
    public bool IsPlain { get; init; }

    /// <summary>Off, a plain one stays, and pays at each touch.</summary>
    public bool DisableOnCollect { get; init; } = true;

    public override string Model => "props/Diamond";

    public override float Scale => 1.3f;

    protected override string IdPrefix => IsPlain ? "" : "d";

    /// <param name="land">Of the course.</param>
    /// <param name="place">In the world.</param>
    public static Diamond Flying(CourseLand land, Vector3 place) => new()
    {
        Z = place.Z,
        U = place.X - land.Line.At(place.Z).X,
        Lift = place.Y - land.Level(place.X, place.Z),
    };
}
