using Engine.Content;
using Environment.Props;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// Ends a run that has fallen off the land. Without it a falling whirlix would keep its speed along the course and could win by
/// falling. It ends early, while the camera still sees where it happened.
/// </summary>
public sealed class FallCheck(CourseGround ground) : Component, IPhysicsStep
{
    private FallSettings settings = null!;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is not { HasLaunched: true, IsDisassembled: false } whirlix)
            return;

        var at = whirlix.Transform.Position;
        if (at.Y >= MathF.Max(ground.Height(at.X, at.Z) - settings.FailDepthMeters, settings.FailWorldY))
            return;

        // The run counts up to here; on the road is where a flag for it can be seen.
        var place = ground.PoseAt(at.Z, 0).Position;
        var fail = new RunFail(SurfaceHeight: null, settings.CoastThroughOnFail, settings.CoastDragBonus);
        whirlix.FailInZone(place, whirlix.GetTravelDirection(), fail);
        if (!whirlix.IsCoasting)
            whirlix.Hold();
    }

    protected override void OnCreated() => settings = World.Settings<RoadThingSettings>().Fall;
}
