using Engine.Content;
using Game.AssetLoading;
using Game.World.Courses;
using Kestrun.Whirlix;

namespace Game.World;

/// <summary>Makes every file in content/levels a scene that can be loaded under the file's name.</summary>
public sealed class LevelScenes : SceneCollection
{
    private const string Folder = "levels/";
    private const string Ending = ".json";

    public override string Container => LevelTerrainRequest.Levels;

    public override IEnumerable<string> Register(GameWorld world)
    {
        string[] levels = [.. Names(world.Get<ContentStore>().Index)];
        foreach (var level in levels)
            world.Scenes.Register(level, (root, _, cancellation) => Build(level, root, cancellation));

        return levels;
    }

    /// <summary>All levels that have a file.</summary>
    public static IEnumerable<string> Names(ContentIndex index) => index.Keys(Folder, Ending);

    public static string FileName(string level) => Folder + level + Ending;

    /// <summary>What the file of a level says.</summary>
    public static CourseData Read(ContentStore content, int level) => Read(content.Index.Get(FileName($"Level_{level}")));

    public static CourseData Read(ContentFile level) =>
        ContentJson.Read<CourseData>(level) with { Name = level.Name[Folder.Length..^Ending.Length] };

    /// <summary>Level_6 finds Level6RampStunt, if there is such a file.</summary>
    private static string RampStuntFile(string level) => $"WhirlixSettings/{level.Replace("_", "", StringComparison.Ordinal)}RampStunt";

    public static async Task Build(string level, SceneObject root, CancellationToken cancellation)
    {
        var course = await LevelPreparation.Of(root.World).Prepare(level, cancellation);
        await course.Begin(1 + SegmentStreamController.PolicyOf(root.World).SegmentsAhead).WaitAsync(cancellation);
        var stands = course.Instantiate(level, root.Transform);
        AddRules(level, stands.Require<LevelCourse>());
        stands.IsActiveSelf = true;
    }

    /// <summary>What a course gets where runs are won and lost on it: its finish, flags for the distance, and somebody who notices a fall.</summary>
    internal static void AddRules(string level, LevelCourse course)
    {
        var stands = course.Object;
        new SceneObject("Finish", stands.Transform).Add(new FinishLine(course.Land));
        new SceneObject("Flags", stands.Transform).Add(new WhirlixRunDistanceFlagSpawner(course.Land));
        stands.Add(new FallCheck(course.Land, course.Fall));
        if (stands.World.Get<SettingsStore>().Find<WhirlixRampStuntSO>(RampStuntFile(level)) is { } stunts)
            stands.Add(new LevelRampStuntManager(stunts));
    }
}
