using Engine.Content;

namespace Game.World;

/// <summary>Makes every file in content/levels a scene that can be loaded under the file's name.</summary>
public static class LevelScenes
{
    /// <summary>Where the asset loader finds them.</summary>
    public const string Container = "Generic-Environment";

    private const string Folder = "levels/";
    private const string Ending = ".json";

    /// <returns>The names of the scenes.</returns>
    public static IReadOnlyList<string> Register(GameWorld world)
    {
        string[] levels = [.. world.Get<ContentStore>().Index.Keys(Folder, Ending)];
        foreach (var level in levels)
            world.Scenes.Register(level, (root, _, cancellation) => Build(level, root, cancellation));

        return levels;
    }

    public static string FileName(string level) => Folder + level + Ending;

    public static async Task Build(string level, SceneObject root, CancellationToken cancellation)
    {
        var course = await LevelPreparation.Of(root.World).Prepare(level, cancellation);
        var stands = course.Instantiate(level, root.Transform);
        new SceneObject("Finish", stands.Transform).Add(new FinishLine(course.Ground));
        stands.Add(new FallCheck(course.Ground));
        stands.IsActiveSelf = true;
    }
}
