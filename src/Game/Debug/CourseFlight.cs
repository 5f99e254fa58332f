using Engine.Content;
using Engine.Graphics;
using Game.World;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.Debug;

/// <summary>Flies along a level as the run's camera sees it, to look at and to measure: <c>./play --scene course --level 2</c>.</summary>
public sealed class CourseFlight(float winDistance) : Component, IFrameUpdate
{
    public const string SceneName = "course";

    private const float SpeedMps = 40;

    private CourseGround ground = null!;
    private float z;

    public static void Register(SceneManager scenes, int level) => scenes.Register(SceneName, async (root, _, cancellation) =>
    {
        await LevelScenes.Build($"Level_{level}", root, cancellation);
        var camera = new SceneObject("Camera", root.Transform);
        camera.Add(new Camera { FieldOfView = 62 });
        var stats = root.World.Get<SettingsStore>().Get<WhirlixStatsSO>($"Levels/Level_{level}");
        camera.Add(new CourseFlight(stats.GetWinDistanceMeters()));
    });

    public void FrameUpdate()
    {
        z += SpeedMps * World.Clock.Delta;
        var road = ground.Line.At(z - 6.2f);
        Transform.Position = new Vector3(road.X, road.Y + 3.5f, road.Z);
        Transform.Rotation = Rotations.Look(ground.Line.DirectionAt(z).Planar()) * Rotations.FromEuler(22, 0, 0);
    }

    protected override void OnCreated()
    {
        ground = World.FindFirst<LevelCourse>()!.Ground;
        World.FindFirst<SegmentStreamController>()!.Subject = Transform;
        World.FindFirst<FinishLine>()!.StandAt(winDistance);
    }
}
