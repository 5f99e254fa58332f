using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>The free way past a wall of crates that only fast ones break. Z and U are the wall's middle.</summary>
internal sealed record WallDetour : CourseThing
{
    /// <summary>Of the wall, with room for a whirlix.</summary>
    public required float HalfWidth { get; init; }

    public required float Height { get; init; }

    public required float MinSpeedKmh { get; init; }

    /// <summary>-1 left, 1 right.</summary>
    public required int Side { get; init; }

    public override void Build(SceneObject target, CourseLand land) => target.Add(new DetourGuide(this));
}

/// <summary>Turns whoever is too slow past the wall, so that nobody is stopped dead by what they can't break yet.</summary>
internal sealed class DetourGuide(WallDetour wall) : Component, IPhysicsStep
{
    private const float FromMetres = 26;

    /// <summary>Beside the wall's end a whirlix has to be so far before it.</summary>
    private const float RoomMetres = 2;

    private const float DegreesPerSecond = 80;

    /// <summary>That fast ones may lose on the last metres.</summary>
    private const float SpareKmh = 5;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { IsSpinning: true, IsOnRail: false } whirlix
            || whirlix.GetPlanarSpeedKmh() >= wall.MinSpeedKmh + SpareKmh)
        {
            return;
        }

        var (place, velocity) = (Local(whirlix.Body.Position - Transform.Position), Local(whirlix.Body.Velocity));
        var missing = wall.HalfWidth - (place.X * wall.Side);
        if (place.Z is < -FromMetres or > 0 || place.Y > wall.Height || velocity.Z <= 0
            || MathF.Abs(place.X - (place.Z * velocity.X / velocity.Z)) > wall.HalfWidth)
        {
            return;
        }

        var wanted = MathF.Atan2(missing, MathF.Max(-place.Z - RoomMetres, 0.1f));
        var lacking = float.RadiansToDegrees(wanted - MathF.Atan2(velocity.X * wall.Side, velocity.Z));
        var turn = Math.Clamp(lacking, 0, DegreesPerSecond * Clock.FixedDelta);
        whirlix.Body.Velocity = Vector3.Transform(whirlix.Body.Velocity, Rotations.AngleAxis(turn * wall.Side, Vector3.UnitY));
    }

    private Vector3 Local(Vector3 way) => Vector3.Transform(way, Quaternion.Conjugate(Transform.Rotation));
}
