using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// A gate and a chequered line where runs are won. There is none on levels without a goal. The gate leaves with the win, so that the whirlix
/// is seen to roll on.
/// </summary>
public sealed class FinishLine(CourseGround ground) : Component, IFrameUpdate
{
    private const float LeaveMetres = 12;
    private const float LeaveSeconds = 0.6f;

    private Transform? launcher;
    private SceneObject? gate;
    private MeshRenderer? line;
    private Tween? leaving;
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
        gate ??= content.Load<Model>("props/FinishArch").Instantiate(Transform);
        line ??= Object.Add(new MeshRenderer { Material = content.Load<Material>("matte"), ShadowCasting = ShadowCasting.Off });
        gate.Transform.SetPose(ground.PoseAt(z, 0).Position, Rotations.Look(ground.Line.DirectionAt(z).Planar()));
        line.Mesh = CheckerLine.Build(ground.Line, z);
    }

    protected override void OnCreated() => launcher = World.FindFirst<WhirlixLauncherController>()?.Transform;

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += OnRunEnded;
        CurrentWhirlix.Instance.RunReset += Return;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= OnRunEnded;
        CurrentWhirlix.Instance.RunReset -= Return;
    }

    private void OnRunEnded(RunResult run)
    {
        if (run.HasWon && gate is not null)
            leaving = gate.Transform.MoveTo(gate.Transform.Position + (Vector3.UnitY * LeaveMetres), LeaveSeconds).WithEase(Ease.InQuad);
    }

    private void Return()
    {
        if (leaving is null)
            return;

        leaving.Kill();
        // Placed anew with the next frame.
        (leaving, z) = (null, float.NaN);
    }
}
