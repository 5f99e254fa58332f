using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Motion;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// An arch, a chequered line and a curtain of light where runs are won; none on levels without a goal. With a win the curtain opens
/// where the whirlix goes through, and the arch leaves, so that the whirlix is seen to roll on. The next run finds all as it was.
/// </summary>
public sealed class FinishLine(CourseGround ground) : Component, IFrameUpdate
{
    /// <summary>From the middle of the arch to its feet.</summary>
    private const float FootDistance = 4.2f;
    private const float ConfettiLean = 16;

    private const float LeaveDelay = 0.25f;
    private const float LeaveMetres = 12;
    private const float LeaveSeconds = 0.6f;

    private AsyncWhirlixBuilder? start;
    private SceneObject? arch;
    private MeshRenderer line = null!;
    private FlagDistanceCurtain curtain = null!;
    private SceneObject feet = null!;
    private FinishSettings settings = null!;
    private Tween? leaving;
    private float z = float.NaN;

    /// <summary>Where runs begin. The whirlix doesn't tell: it lies somewhere on the course after a run.</summary>
    public static float StartOf(GameWorld world) => StartOf(world.FindFirst<AsyncWhirlixBuilder>());

    public static float StartOf(AsyncWhirlixBuilder? builder) => builder?.SpawnPoint.Position.Z ?? 0;

    public void FrameUpdate()
    {
        if (CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var distance })
            StandAt(StartOf(start) + distance);
    }

    public void StandAt(float place)
    {
        if (place == z)
            return;

        z = place;
        arch ??= World.Get<ContentStore>().Load<Model>("props/FinishArch").Instantiate(Transform);
        var (foot, facing) = (ground.PoseAt(z, 0).Position, Rotations.Look(ground.Line.DirectionAt(z).Planar()));
        arch.Transform.SetPose(foot + new Vector3(0, settings.GroundContactFineTuneMeters, 0), facing);
        arch.Transform.LocalScale = settings.LevelEndScale;
        feet.Transform.SetPose(foot, facing);
        line.Mesh = CheckerLine.Build(ground.Line, z);
        curtain.HangAt(z);
    }

    protected override void OnCreated()
    {
        settings = World.Settings<RunFlagSettings>().Finish;
        start = World.FindFirst<AsyncWhirlixBuilder>();
        line = Object.Add(new MeshRenderer { Material = World.Get<ContentStore>().Load<Material>("swept"), ShadowCasting = ShadowCasting.Off });
        curtain = new SceneObject("Curtain", Transform).Add(new FlagDistanceCurtain(ground, "curtain-finish"));
        feet = new SceneObject("Feet", Transform);
        FlagEffects.AddConfetti(feet.Transform, new Vector3(-FootDistance, 0.5f, 0), -ConfettiLean);
        FlagEffects.AddConfetti(feet.Transform, new Vector3(FootDistance, 0.5f, 0), ConfettiLean);
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += OnRunEnded;
        CurrentWhirlix.Instance.RunReset += OnRunReset;
        World.Find<SettingsStore>()?.Changed += Refresh;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= OnRunEnded;
        CurrentWhirlix.Instance.RunReset -= OnRunReset;
        World.Find<SettingsStore>()?.Changed -= Refresh;
    }

    private void OnRunEnded(RunResult run)
    {
        if (!run.HasWon || arch is null)
            return;

        curtain.Open(run.EndPosition);
        foreach (var confetti in feet.GetAllInChildren<ParticleSystem>())
            confetti.Play();

        leaving = arch.Transform.MoveTo(arch.Transform.Position + (Vector3.UnitY * LeaveMetres), LeaveSeconds)
            .WithDelay(LeaveDelay).WithEase(Ease.InQuad);
    }

    private void OnRunReset()
    {
        // Placed anew with the next frame.
        leaving?.Kill();
        if (leaving is not null)
            (leaving, z) = (null, float.NaN);
    }

    /// <summary>Shows new settings with the next frame. An arch that has left does so in the next run.</summary>
    private void Refresh()
    {
        if (leaving is null)
            z = float.NaN;
    }
}
