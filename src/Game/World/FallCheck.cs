using Engine.Content;
using Environment.Props;
using Game.World.LandShape;
using Game.World.Road;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// Ends a run that has fallen off the land or into a chasm. Without it a falling whirlix would keep its speed along the course and could
/// win by falling. It ends early, while the camera still sees where it happened.
/// </summary>
/// <param name="land">Of the course.</param>
/// <param name="rules">What the level says about it.</param>
public sealed class FallCheck(CourseLand land, FallRules rules) : Component, IPhysicsStep
{
    /// <summary>Further below the rim of a chasm nobody gets up its wall. Others do.</summary>
    private const float DeepestAtRim = 0.5f;

    /// <summary>Whoever comes a little too low is lifted to here. More would be seen as a jump.</summary>
    private const float AboveRim = 0.02f;

    /// <summary>From the rim to where a whirlix touches the wall below it.</summary>
    private const float WallReach = 1.5f;

    /// <summary>In metres a second.</summary>
    private const float LeastRebound = 1.5f;

    private FallSettings settings = null!;

    /// <summary>Where the whirlix last had land below it.</summary>
    private float landZ;
    private float landAboveRoad;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true, IsDisassembled: false } whirlix)
            return;

        var at = whirlix.Transform.Position;
        if (land.Chasms.Contains(at.X, at.Z))
        {
            CheckChasm(whirlix, at);
            return;
        }

        // Beside the road the last land may slope into the chasm already.
        var height = land.Height(at.X, at.Z);
        (landZ, landAboveRoad) = (at.Z, MathF.Max(height - land.Line.At(at.Z).Y, 0));
        if (at.Y >= (rules.FailWorldYAt(at.Z) ?? MathF.Max(height - settings.FailDepthMeters, settings.FailWorldY)))
            return;

        Fail(whirlix, at.Z, isIntoChasm: false);
        if (!whirlix.IsCoasting)
            whirlix.Hold();
    }

    /// <summary>The run ends at the edge. There is a bottom, so the whirlix falls on.</summary>
    private void CheckChasm(WhirlixController whirlix, Vector3 at)
    {
        var (rim, away, velocity) = (land.Line.At(at.Z).Y + landAboveRoad, land.Chasms.FromWall(at.X, at.Z), whirlix.Body.Velocity);
        // Rails and bridges lead across. Below a bridge one has fallen.
        if (whirlix.IsOnRail || MathF.Min(land.Surface(at.X, at.Z), at.Y) > rim - 1)
            return;

        var isAtWall = MathF.Abs(away) < WallReach + MathF.Abs(velocity.Z * Clock.FixedDelta);
        if (at.Y >= rim - DeepestAtRim)
        {
            // A solid wall would break whoever comes a hand too low, and without one it would depend on chance whether a fast one bumps
            // over the edge or stops dead there.
            if (at.Y < rim + AboveRim && velocity.Z * away < 0 && isAtWall)
                (whirlix.Body.Position, whirlix.Body.Velocity) = (at with { Y = rim + AboveRim }, velocity with { Y = 0 });

            return;
        }

        Fail(whirlix, landZ, isIntoChasm: true);
        // The ground only carries: it would lift whoever presses against a wall up to the rim.
        if (isAtWall && velocity.Z * MathF.Sign(away) < LeastRebound)
            whirlix.Body.Velocity = velocity with { Z = LeastRebound * MathF.Sign(away) };
    }

    /// <param name="z">Where the run counts as ended. On the road is where a flag for it can be seen.</param>
    private void Fail(WhirlixController whirlix, float z, bool isIntoChasm)
    {
        // It is still down there in all steps that follow.
        if (!whirlix.IsSpinning)
            return;

        var coasts = isIntoChasm || settings.CoastThroughOnFail;
        var fail = new RunFail(SurfaceHeight: null, coasts, settings.CoastDragBonus) { IsIntoChasm = isIntoChasm };
        whirlix.FailInZone(land.PoseAt(z, 0).Position, whirlix.GetTravelDirection(), fail);
    }

    protected override void OnCreated() => settings = World.Settings<RoadThingSettings>().Fall;
}
