using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Game.World.LandShape;
using Game.World.Road;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>
/// An arch, a chequered line and a curtain of light where runs are won; none on levels without a goal. With a win the curtain opens where the
/// whirlix goes through, among confetti. The next run finds all as it was.
/// </summary>
public sealed class FinishLine(CourseLand land) : Component, IFrameUpdate
{
    /// <summary>From the middle of the arch to its feet, as far as it isn't scaled.</summary>
    private const float FootDistance = 4.2f;
    private const float Height = 4.6f;
    private const float ConfettiLean = 16;

    private AsyncWhirlixBuilder? start;
    private SceneObject? arch;
    private MeshRenderer line = null!;
    private FlagDistanceCurtain curtain = null!;
    private SceneObject feet = null!;
    private WinnerCheer cheer = null!;
    private FinishSettings settings = null!;

    /// <summary>It was won here, and the next run hasn't begun.</summary>
    private bool isOpen;
    private float z = float.NaN;

    /// <summary>Of the arch; null on levels without a goal.</summary>
    public Vector3? Top => arch?.Transform.Position + new Vector3(0, Height * settings.LevelEndScale.Y, 0);

    /// <summary>Where runs begin. The whirlix doesn't tell: it lies somewhere on the course after a run.</summary>
    public static float StartOf(GameWorld world) => StartOf(world.FindFirst<AsyncWhirlixBuilder>());

    public static float StartOf(AsyncWhirlixBuilder? builder) => builder?.SpawnPoint.Position.Z ?? 0;

    public void FrameUpdate()
    {
        if (CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var distance })
            StandAt(StartOf(start) + distance);

        if (isOpen && !settings.StaysAfterWin && !curtain.IsOpening)
            arch!.IsActiveSelf = false;
    }

    public void StandAt(float place)
    {
        if (place == z)
            return;

        z = place;
        arch ??= World.Get<ContentStore>().Load<Model>("props/FinishArch").Instantiate(Transform);
        var (foot, facing) = (land.PoseAt(z, 0).Position, Rotations.Look(land.Line.DirectionAt(z).Planar()));
        arch.Transform.SetPose(foot + new Vector3(0, settings.GroundContactFineTuneMeters, 0), facing);
        arch.Transform.LocalScale = settings.LevelEndScale;
        arch.IsActiveSelf = true;
        line.Mesh = CheckerLine.Build(land.Line, z);
        curtain.HangAt(z);
    }

    protected override void OnCreated()
    {
        settings = World.Settings<RunFlagSettings>().Finish;
        start = World.FindFirst<AsyncWhirlixBuilder>();
        line = Object.Add(new MeshRenderer { Material = World.Get<ContentStore>().Load<Material>("swept"), ShadowCasting = ShadowCasting.Off });
        curtain = new SceneObject("Curtain", Transform).Add(new FlagDistanceCurtain(land, "curtain-finish"));
        feet = new SceneObject("Feet", Transform);
        cheer = new SceneObject("Cheer", Transform).Add<WinnerCheer>();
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

        isOpen = true;
        curtain.Open(run.EndPosition);
        cheer.Begin(run.HasWonGame);
        var aside = run.EndPosition.X - arch.Transform.Position.X;
        var isBelowArch = MathF.Abs(aside) < FootDistance * settings.LevelEndScale.X;
        // Who comes past the arch is cheered there.
        var middle = arch.Transform.Position.X + (isBelowArch ? 0 : aside);
        feet.Transform.SetPose(new Vector3(middle, land.Surface(middle, z), z), arch.Transform.Rotation);
        foreach (var confetti in feet.GetAllInChildren<ParticleSystem>())
            confetti.Play();
    }

    private void OnRunReset()
    {
        cheer.End();
        // Placed anew with the next frame.
        if (isOpen)
            (isOpen, z) = (false, float.NaN);
    }

    /// <summary>Shows new settings with the next frame. After a win it does so in the next run.</summary>
    private void Refresh()
    {
        if (!isOpen)
            z = float.NaN;
    }
}
