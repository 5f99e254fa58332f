/*
 * Registers a scene that takes level 1 with other lighting and air, builds its course, and then
 * places a camera, rain and ripples. The course comes first, because its Land gives the camera its
 * pose and is handed to the ripples.
 */
using Engine.Content;
using Engine.Graphics;
using Environment.Props;
using Game.World;
using Game.World.Courses;

namespace Game.Debug;

/// <summary>A shower on the road of the first level, seen at rest: <c>./play --scene rain</c>.</summary>
public static class RainScene
{
    private const string Name = "rain";
    /// <summary>
    /// Camera and ripples both start here, so the wet stretch begins below the viewer.
    /// </summary>
    private const float FromZ = 20;
    private const float ToZ = 90;

    public static void Register(SceneManager scenes) => scenes.Register(Name, static async (root, _, _) =>
    {
        var world = root.World;
        var content = world.Get<ContentStore>();
        var data = LevelScenes.Read(content, level: 1) with { Lighting = "Lighting/Rain", Air = "Air/Clear" };
        // Preparing runs on the thread pool; the objects of the scene are made only after the
        // await.
        var course = await Task.Run(() => CourseBuilder.Prepare(data, world.Get<SettingsStore>(), content));
        course.Instantiate("Course", root.Transform).IsActiveSelf = true;

        var camera = new SceneObject("Camera", root.Transform);
        var (position, rotation) = course.Land.PoseAt(FromZ, 0);
        // Multiplied on the right, the tilt is about the road's own sideways axis and follows its
        // direction.
        camera.Transform.SetPose(position + new Vector3(0, 2.6f, 0), rotation * Rotations.FromEuler(12, 0, 0));
        camera.Add(new Camera { FieldOfView = 62 });
        new SceneObject("Rain", root.Transform).Add<RainVfxIntensity>();
        new RoadRipples { Z = FromZ, ToZ = ToZ }.PutOn(root.Transform, course.Land);
    });
}
