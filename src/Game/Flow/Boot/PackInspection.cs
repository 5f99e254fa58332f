using Engine.Content;
using Game.AssetLoading;
using Game.Levels;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>
/// Lets a pack stay as it was if it now brings something that the game can't use any more, leaves out what it never could, and tells why: the player
/// can't mend it. What the game itself ships is not looked at here; a slip there ends the game, and tests find it first.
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
        // Whatever was looked at twice is told once.
        foreach (var slip in slips.Distinct())
            GameLog.Error(slip);

        slips.Clear();
    }

    /// <summary>
    /// For a level that can't be built: takes the one that was there before, or takes it out of the game, and with it those behind it. False if it is
    /// one that the game ships.
    /// </summary>
    public bool GiveUp(int level, Exception reason)
    {
        if (content.Index.Find(SettingsOf(level)) is not { } file || !packs.IsFromPack(file))
            return false;

        DoWithout(file, reason.Message);
        Inspect();
        Report();
        // The reason may lie in any file that the level is made of, and reading them takes long.
        Task.Run(packs.CheckAll).Forget("Looking for damaged files of packs");
        return true;
    }

    private static string SettingsOf(int level) => SettingsStore.FileName($"Levels/Level_{level}");

    private void Inspect()
    {
        foreach (var (file, reason) in FindSlips())
        {
            if (!DoWithout(file, reason))
                continue;

            // Other files of the pack are others now, too.
            Inspect();
            return;
        }
    }

    /// <summary>What is left out meanwhile may be the reason for the next.</summary>
    private IEnumerable<(ContentFile File, string Reason)> FindSlips()
    {
        foreach (var (file, slip) in settings.FindSlips(packs.Files, HeadStart.AssembliesWithSettings))
            yield return (file, slip.Message);

        var preparation = new LevelPreparation(content, settings);
        var courses = LevelScenes.Names(content.Index).Select(level => content.Index.Get(LevelScenes.FileName(level)));
        foreach (var course in courses.Where(packs.IsFromPack))
        {
            if (FindSlip(course, preparation) is { } slip)
                yield return (course, slip);
        }

        // Those that nobody could play, or get to.
        foreach (var (level, key) in FindLevels())
        {
            var file = content.Index.Get(SettingsStore.FileName(key));
            if (packs.IsFromPack(file) && FindObstacle(level, key) is { } obstacle)
                yield return (file, obstacle);
        }
    }

    private static string? FindSlip(ContentFile course, LevelPreparation preparation)
    {
        try
        {
            preparation.Check(course);
            return null;
        }
        catch (Exception slip)
        {
            return slip.Message;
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

    /// <summary>True when the whole pack has gone back to a version without the slip.</summary>
    private bool DoWithout(ContentFile file, string reason)
    {
        var cause = packs.Check(file) ? "Its copy is damaged and will be fetched again." : reason;
        var hasGoneBack = packs.GoBack(file);
        if (hasGoneBack)
        {
            settings.ForgetReplaced();
            content.Forget();
        }
        else
        {
            content.Index.LeaveOut(file);
        }

        slips.Add(hasGoneBack
            ? $"[Packs] The game goes on with '{file.Name}' as it was, and with all of its pack. {cause}"
            : $"[Packs] The game goes on without '{file.Name}', which came with a pack. {cause}");
        return hasGoneBack;
    }
}
