using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// Ends a run that has left the world. Without it a falling whirlix would keep its speed along the course and could win by
/// falling.
/// </summary>
public sealed class FallCheck(CourseGround ground) : Component, IPhysicsStep
{
    /// <summary>So far below the lowest ground there is no way back.</summary>
    private const float Depth = 10;

    private readonly float failHeight = ground.LowestPoint - Depth;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { IsSpinning: true } whirlix || whirlix.Transform.Position.Y >= failHeight)
            return;

        // The run counts up to here; on the road is where a flag for it can be seen.
        var place = ground.PoseAt(whirlix.Transform.Position.Z, 0).Position;
        whirlix.FailInZone(place, whirlix.GetTravelDirection(), new RunFail(SurfaceHeight: null, CoastThrough: false, CoastDragBonus: 0));
    }
}
