using Engine.Content;
using Engine.Graphics;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Utilities;

namespace Game.Debug.Meadow;

/// <summary>
/// A still view down the first course with everything that a run shows, to compare pictures and to measure drawing:
/// <c>./play --scene meadow-low --frames 300 --stats out.json</c>. Its quality is fixed by the name.
/// </summary>
public static class MeadowScene
{
    private const float PlaceZ = 34;

    public static void Register(SceneManager scenes)
    {
        foreach (var quality in MeadowQuality.All)
            scenes.Register($"meadow-{quality.Name}", (root, _, _) => Build(root.World, root.Transform, quality));
    }

    private static async Task Build(GameWorld world, Transform root, MeadowQuality quality)
    {
        var content = world.Get<ContentStore>();
        var course = await Task.Run(() => CourseBuilder.Prepare(LevelScenes.Read(content, level: 1), world.Get<SettingsStore>(), content));
        var land = course.Instantiate("Course", root);
        land.IsActiveSelf = true;
        foreach (var renderer in land.GetAllInChildren<Renderer>())
            renderer.ShadowCasting = quality.PlantsCastShadows ? renderer.ShadowCasting : ShadowCasting.Off;

        AddThings(root, course.Land, content);

        quality.Pipeline.Grass = world.Settings<QualityPresetsSO>().Tiers[quality.Tier].Pipeline.Grass;
        RenderScene.Of(world).Pipeline = quality.Pipeline;
        AddCamera(root, course.Land, quality.View);
    }

    private static void AddThings(Transform root, CourseLand land, ContentStore content)
    {
        var whirlix = new SceneObject("Whirlix", root);
        whirlix.Transform.SetPose(land.PoseAt(PlaceZ, -1.4f).Position, Rotations.FromEuler(0, 20, 6));
        whirlix.Transform.LocalScale = new Vector3(1.1f);
        ShownWhirlix.Build(whirlix.Transform, content);

        for (var i = 0; i < 9; i++)
            Place("Coin", 5 + (i * 1.4f), 0.4f, 0.28f);

        for (var i = 0; i < 5; i++)
            Place("Cone", 7 + (i * 1.5f), 2);

        Place("Ramp", 19, 0.2f);
        Place("Crate", 8, -4.4f);
        Place("Crate", 8.3f, -5.3f);
        Place("Crate", 8.1f, -4.8f, 0.8f);

        void Place(string model, float ahead, float side, float lift = 0)
        {
            var thing = content.Load<Model>($"props/{model}").Instantiate(root);
            var (position, rotation) = land.PoseAt(PlaceZ + ahead, side);
            thing.Transform.SetPose(position + new Vector3(0, lift, 0), rotation);
        }
    }

    /// <summary>The view of a run: 6.2 m behind the whirlix, 3.5 m up, looking 22 degrees down.</summary>
    private static void AddCamera(Transform root, CourseLand land, float view)
    {
        var camera = new SceneObject("Camera", root);
        var (position, rotation) = land.PoseAt(PlaceZ - 6.2f, -0.8f);
        camera.Transform.SetPose(position + new Vector3(0, 3.5f, 0), Rotations.FromEuler(22, rotation.ToEuler().Y, 0));
        camera.Add(new Camera { FieldOfView = 62, Far = view });
    }
}
