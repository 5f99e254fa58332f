/*
 * Registers two scenes that build a level and send a camera along its road at constant speed. On
 * creation the component takes the land from the finished level and sets up the segment stream and
 * the finish line. After that z, the distance along the course, is the one value that advances,
 * and each frame derives position and rotation from it.
 */
using Engine.Content;
using Engine.Graphics;
using Game.Levels;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Debug;

/// <summary>
/// Flies along a level as the run's camera sees it, to look at and to measure: <c>./play --scene course --level 2</c>, and
/// <c>test-course</c> for the test level. It begins where test runs do.
/// </summary>
public sealed class CourseFlight(float winDistance) : Component, IFrameUpdate
{
    public const string SceneName = "course";
    public const string TestSceneName = "test-course";

    /// <summary>
    /// 40 m/s are 144 km/h.
    /// </summary>
    private const float SpeedMps = 40;

    private CourseLand land = null!;
    private float z;

    public static void Register(SceneManager scenes, int level)
    {
        Register(scenes, SceneName, $"Level_{level}");
        Register(scenes, TestSceneName, LevelTestLoop.AssetKey);
    }

    public void FrameUpdate()
    {
        z += SpeedMps * World.Clock.Delta;
        // The camera stands behind z but looks in the road's direction at z, so it turns before it
        // reaches a bend: at z = 100 it is placed from the point at 93.8.
        var road = land.Line.At(z - 6.2f);
        Transform.Position = new Vector3(road.X, road.Y + 3.5f, road.Z);
        Transform.Rotation = Rotations.Look(land.Line.DirectionAt(z).Planar()) * Rotations.FromEuler(22, 0, 0);
    }

    protected override void OnCreated()
    {
        land = World.FindFirst<LevelCourse>()!.Land;
        World.FindFirst<SegmentStreamController>()!.Subject = Transform;
        World.FindFirst<FinishLine>()!.StandAt(winDistance);
        // The Y of the test position is used as a distance along the course. Without a test
        // position the flight starts at 0.
        z = World.Settings<GameSetttingsSO>().TestLauncherPosition?.Y ?? 0;
    }

    private static void Register(SceneManager scenes, string name, string level) => scenes.Register(name, async (root, _, cancellation) =>
    {
        // Has to be finished before CourseFlight is added, which looks for the course, the stream
        // and the finish line on creation.
        await LevelScenes.Build(level, root, cancellation);
        var camera = new SceneObject("Camera", root.Transform);
        camera.Add(new Camera { FieldOfView = 62 });
        var stats = root.World.Get<SettingsStore>().Get<WhirlixStatsSO>($"Levels/{level}");
        camera.Add(new CourseFlight(stats.GetWinDistanceMeters()));
    });
}
