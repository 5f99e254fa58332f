using Engine.Content;
using Engine.Graphics;
using Environment;
using Game.World;
using Game.World.Courses;

namespace Game.Debug;

/// <summary>
/// Snow that settles on turning crates, filmed as in a cinema, with a map of them on the road. No level needs them yet:
/// <c>./play --scene winter</c>.
/// </summary>
public static class WinterScene
{
    private const string Name = "winter";
    private const float PlaceZ = 30;

    public static void Register(SceneManager scenes) => scenes.Register(Name, static async (root, _, _) =>
    {
        var world = root.World;
        var content = world.Get<ContentStore>();
        var course = await Task.Run(() => CourseBuilder.Prepare(LevelScenes.Read(content, level: 2), world.Get<SettingsStore>(), content));
        course.Instantiate("Course", root.Transform).IsActiveSelf = true;

        SceneObject[] crates = [.. Enumerable.Range(0, 3).Select(i => AddCrate(root, course.Ground, content, i))];
        var camera = new SceneObject("Camera", root.Transform);
        var (position, rotation) = course.Ground.PoseAt(PlaceZ - 7, 0);
        camera.Transform.SetPose(position + new Vector3(0, 2.2f, 0), rotation * Rotations.FromEuler(9, 0, 0));
        camera.Add(new Camera { FieldOfView = 62 });
        camera.Add(new MaterialImageEffect(new Material("film") { Cull = CullMode.None }));
        AddMap(root, crates[1].Transform, course.Ground);
    });

    private static SceneObject AddCrate(SceneObject root, CourseGround ground, ContentStore content, int number)
    {
        var shell = content.Load<Model>("props/Crate").Find("Shell")!;
        var crate = shell.Instantiate(root.Transform);
        crate.Transform.SetPose(
            ground.PoseAt(PlaceZ + number, (number - 1) * 1.6f).Position + new Vector3(0, 0.8f, 0), Rotations.FromEuler(35 * number, 0, 20));
        crate.Add(new SnowOverlayMesh(shell.Children[0].Mesh!));
        crate.Add(new ConstantYawRotator { DegreesPerSecond = 20 });
        return crate;
    }

    private static void AddMap(SceneObject root, Transform middle, CourseGround ground)
    {
        var map = new SceneObject("Map Camera", root.Transform).Add(new EffectCameraFollower(middle, 8));
        var board = new SceneObject("Map", root.Transform);
        board.Transform.SetPose(ground.PoseAt(PlaceZ - 3, 0).Position + new Vector3(0, 0.05f, 0), Rotations.FromEuler(90, 0, 0));
        board.Transform.LocalScale = new Vector3(1, -1, 1);
        board.Add(new SpriteRenderer { Sprite = map.Picture, Size = new Vector2(1.8f), Material = new Material("sprite") { Cull = CullMode.None } });
    }
}
