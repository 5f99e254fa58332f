using Engine.Content;
using Game.World.Courses;

namespace Game.World;

/// <summary>Makes every file in content/levels a scene that can be loaded under the file's name.</summary>
public static class LevelScenes
{
    /// <summary>Where the asset loader finds them.</summary>
    public const string Container = "Generic-Environment";

    /// <returns>The names of the scenes.</returns>
    public static IReadOnlyList<string> Register(GameWorld world)
    {
        var content = world.Get<ContentStore>();
        content.AddType("levels", ".json", ContentJson.Read<CourseData>);
        string[] levels = [.. content.Keys<CourseData>()];
        foreach (var level in levels)
            world.Scenes.Register(level, (_, root, _, cancellation) => Build(level, root, cancellation));

        return levels;
    }

    private static async Task Build(string level, SceneObject root, CancellationToken cancellation)
    {
        var content = root.World.Get<ContentStore>();
        var settings = root.World.Get<SettingsStore>();
        var course = await Task.Run(
            () =>
            {
                var data = content.Load<CourseData>(level);
                return CourseBuilder.Prepare(data, settings.Get<CoursePalette>(data.Palette), content);
            },
            cancellation);
        course.Instantiate(level, root.Transform).IsActiveSelf = true;
    }
}
