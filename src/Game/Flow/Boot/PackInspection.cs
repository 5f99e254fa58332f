using Engine.Content;
using Game.AssetLoading;
using Game.Levels;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>
/// Leaves out what a pack brings and the game can't use, and tells why: the player can't mend it. What the game itself ships is not looked at
/// here; a slip there ends the game, and tests find it first.
/// </summary>
public sealed class PackInspection(ContentPacks packs, ContentStore content, SettingsStore settings)
{
    private readonly List<string> slips = [];

    /// <summary>Whoever lists levels or settings waits for this.</summary>
    public Task Completion { get; private set; } = Task.CompletedTask;

    /// <summary>Looks at all packs in another thread. Without any there is nothing to wait for.</summary>
    public void Begin()
    {
        slips.Clear();
        Completion = packs.Files.Any() ? Task.Run(Inspect) : Task.CompletedTask;
    }

    /// <summary>Tells what was found, once it is certain that no update repairs it.</summary>
    public void Report()
    {
        slips.ForEach(GameLog.Error);
        slips.Clear();
    }

    /// <summary>Takes a level that can't be built out of the game, and with it those behind it. False if it is one that the game ships.</summary>
    public bool GiveUp(int level, Exception reason)
    {
        if (content.Index.Find(SettingsOf(level)) is not { } file || !packs.IsFromPack(file))
            return false;

        LeaveOut(file, reason.Message);
        LeaveOutStrandedLevels();
        Report();
        // The reason may lie in any file that the level is made of, and reading them takes long.
        Task.Run(packs.CheckAll).Forget("Looking for damaged files of packs");
        return true;
    }

    private static string SettingsOf(int level) => SettingsStore.FileName($"Levels/Level_{level}");

    private void Inspect()
    {
        foreach (var (file, slip) in settings.FindSlips(packs.Files, HeadStart.AssembliesWithSettings))
            LeaveOut(file, slip.Message);

        LeaveOutBrokenCourses();
        LeaveOutStrandedLevels();
    }

    private void LeaveOutBrokenCourses()
    {
        var preparation = new LevelPreparation(content, settings);
        var courses = LevelScenes.Names(content.Index).Select(level => content.Index.Get(LevelScenes.FileName(level)));
        foreach (var course in courses.Where(packs.IsFromPack))
        {
            try
            {
                preparation.Check(course);
            }
            catch (Exception slip)
            {
                LeaveOut(course, slip.Message);
            }
        }
    }

    /// <summary>Those that nobody could play, or get to.</summary>
    private void LeaveOutStrandedLevels()
    {
        foreach (var (level, key) in FindLevels())
        {
            var file = content.Index.Get(SettingsStore.FileName(key));
            if (packs.IsFromPack(file) && FindObstacle(level, key) is { } obstacle)
                LeaveOut(file, obstacle);
        }
    }

    /// <summary>In the order in which they are played, since each needs the one before.</summary>
    private List<(int Number, string Key)> FindLevels()
    {
        var levels = new List<(int, string)>();
        foreach (var key in settings.Keys<WhirlixStatsSO>())
        {
            if (LevelAssetKey.TryParseLevelNumber(Path.GetFileName(key), out var number))
                levels.Add((number, key));
        }

        levels.Sort();
        return levels;
    }

    private string? FindObstacle(int level, string key)
    {
        if (SettingsStore.FileName(key) != SettingsOf(level))
            return $"Level {level} belongs in '{SettingsOf(level)}'.";

        if (level > 1 && content.Index.Find(SettingsOf(level - 1)) is null)
            return $"There is no level {level - 1} before it.";

        var course = LevelTerrainRequest.Of(settings.Get<WhirlixStatsSO>(key));
        return course.ContainerKey == LevelTerrainRequest.Levels && content.Index.Find(LevelScenes.FileName(course.AssetKey)) is null
            ? $"'{LevelScenes.FileName(course.AssetKey)}', on which it is played, is missing or can't be used."
            : null;
    }

    private void LeaveOut(ContentFile file, string reason)
    {
        content.Index.LeaveOut(file);
        var cause = packs.Check(file) ? "Its copy is damaged and will be fetched again." : reason;
        slips.Add($"[Packs] The game goes on without '{file.Name}', which came with a pack. {cause}");
    }
}
