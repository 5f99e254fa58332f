using Engine.Content;
using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>A gate and a chequered line where runs are won. There is none on levels without a goal.</summary>
public sealed class FinishLine(CourseGround ground) : Component, IFrameUpdate
{
    private Transform? launcher;
    private SceneObject? gate;
    private MeshRenderer? line;
    private float z = float.NaN;

    public void FrameUpdate()
    {
        // Not from the whirlix, which lies somewhere on the course after a run.
        if (CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var distance })
            StandAt((launcher?.Position.Z ?? 0) + distance);
    }

    public void StandAt(float place)
    {
        if (place == z)
            return;

        z = place;
        var content = World.Get<ContentStore>();
        gate ??= content.Load<Model>("props/FinishGate").Instantiate(Transform);
        line ??= Object.Add(new MeshRenderer { Material = content.Load<Material>("matte"), ShadowCasting = ShadowCasting.Off });
        gate.Transform.SetPose(ground.PoseAt(z, 0).Position, Rotations.Look(ground.Line.DirectionAt(z).Planar()));
        line.Mesh = CheckerLine.Build(ground.Line, z);
    }

    protected override void OnCreated() => launcher = World.FindFirst<WhirlixLauncherController>()?.Transform;
}
