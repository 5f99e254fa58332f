/*
 * Registers a scene that takes the data of level 2 and replaces only its looks. Register prepares
 * the course on a worker thread, switches it on once it is instantiated, and sets up a camera that
 * doesn't move. Props and camera both count from PlaceZ, so they shift together.
 */
using Engine.Content;
using Engine.Graphics;
using Environment;
using Game.World;
using Game.World.Courses;

namespace Game.Debug;

/// <summary>What a level's <see cref="CourseData.Looks"/> can do, beside each other on a winter road: <c>./play --scene winter</c>.</summary>
public static class WinterScene
{
    private const string Name = "winter";
    private const float PlaceZ = 30;

    /// <summary>
    /// Three props stand side by side at U -1.9, 0 and 1.9, each with different snow settings. The
    /// last two entries have no model and only bring effects.
    /// </summary>
    private static readonly IReadOnlyList<CourseLook> Looks =
    [
        new() { Z = PlaceZ, U = -1.9f, Model = "props/Rock_Stone_1", RotSpeed = 20, SnowOverlayMesh = new SnowOverlay() },
        new() { Z = PlaceZ + 1, U = 0, Model = "props/CandyPole", SnowOverlayMesh = new SnowOverlay { IsAuto = false, Thickness = 0.05f } },
        new() { Z = PlaceZ, U = 1.9f, Model = "props/Rock_Stone_2", SnowOverlayMesh = new SnowOverlay { Angle = 40, UseIntersection = true } },
        new() { Z = 0, EffectCameraFollower = new EffectCameraSettings { OrthographicSize = 12 }, MaterialImageEffect = "map" },
        new() { Z = 0, MaterialImageEffect = "film" },
    ];

    public static void Register(SceneManager scenes) => scenes.Register(Name, static async (root, _, _) =>
    {
        var world = root.World;
        var content = world.Get<ContentStore>();
        var data = LevelScenes.Read(content, level: 2) with { Looks = Looks };
        var course = await Task.Run(() => CourseBuilder.Prepare(data, world.Get<SettingsStore>(), content));
        course.Instantiate("Course", root.Transform).IsActiveSelf = true;

        var camera = new SceneObject("Camera", root.Transform);
        // Stands at 23 along the road, 7 before the rocks and 8 before the pole.
        var (position, rotation) = course.Land.PoseAt(PlaceZ - 7, 0);
        // Multiplied on the right, the tilt turns about the road's own axis there, whichever way
        // the road points.
        camera.Transform.SetPose(position + new Vector3(0, 2.2f, 0), rotation * Rotations.FromEuler(9, 0, 0));
        camera.Add(new Camera { FieldOfView = 62 });
    });
}
