using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// Ends a run that has fallen off the land. Without it a falling whirlix would keep its speed along the course and could win by
/// falling. It ends early, while the camera still sees where it happened.
/// </summary>
public sealed class FallCheck(CourseGround ground) : Component, IPhysicsStep
{
    /// <summary>This far below the ground around it there is no way back.</summary>
    private const float Depth = 3;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true, IsDisassembled: false } whirlix)
            return;

        var at = whirlix.Transform.Position;
        if (at.Y >= ground.Height(at.X, at.Z) - Depth)
            return;

        // The run counts up to here; on the road is where a flag for it can be seen.
        var place = ground.PoseAt(at.Z, 0).Position;
        whirlix.FailInZone(place, whirlix.GetTravelDirection(), new RunFail(SurfaceHeight: null, CoastThrough: false, CoastDragBonus: 0));
        whirlix.Hold();
    }
}
