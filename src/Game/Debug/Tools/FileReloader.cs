using Engine.Content;
using Engine.Platform;
using Environment.Props;
using Game.Debug.Overlays;
using Game.Flow;
using Game.Levels;
using Game.World;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.Lighting;
using GameData;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>Shows what designers have just written into the files of settings and levels.</summary>
public sealed class FileReloader(
    GameWorld world, ILevelTerrainRequestProvider landscapes, ILevelDatabaseProvider levels, IEnumerable<ILevelRecord> records)
{
    private LevelTerrainRequest Current => landscapes.GetCurrentTerrainRequest();

    /// <summary>Numbers show at once, and a run goes on. Only what the level is made of ends it.</summary>
    public void ReadAnew()
    {
        var level = Current;
        if (ReadSettings().Values.Any(IsPartOfLevels) || Current != level || LevelPreparation.Of(world).HasChanged(level.AssetKey))
            BeginAnew().Forget("Making the level anew");
    }

    /// <summary>With all its things back in place.</summary>
    public void Reload()
    {
        ReadSettings();
        BeginAnew().Forget("Making the level anew");
    }

    /// <summary>Leads the player to another level, unless there is a slip in its files.</summary>
    /// <param name="target">Null where there is no other.</param>
    public void GoTo(LevelData? target, Action move)
    {
        ReadSettings();
        if (target is null || IsSound(landscapes.GetTerrainRequest(target.LevelID)))
            move();
    }

    private static bool IsPartOfLevels(object settings) =>
        settings is WhirlixStatsSO or RoundSettings or CoursePalette or EnvironmentLighting or AirLook or PlantKind or WhirlixSurfaceLayerMappingSO;

    private IReadOnlyDictionary<string, object> ReadSettings()
    {
        // There may be new files.
        world.Get<ContentStore>().Index.Add(world.Get<Application>().ContentFolder);
        var (changed, slips) = world.Get<SettingsStore>().ReadAnew(HeadStart.AssembliesWithSettings);
        IEnumerable<string> names = changed.Keys.Order();
        if (LevelPreparation.Of(world).HasChanged(Current.AssetKey))
            names = names.Prepend(Current.AssetKey);

        var answer = names.Any() ? $"Read anew: {string.Join(", ", names)}" : "Nothing has changed.";
        if (names.Any() || slips.Count == 0)
            GameLog.Info($"[Debug] {answer}");

        if (slips.Count > 0)
            Tell([.. slips]);
        else
            DebugNote.Show(world, answer);

        return changed;
    }

    private async Task BeginAnew()
    {
        if (!IsSound(Current))
            return;

        world.FindFirst<WhirlixLauncherController>()?.GiveUpRun();
        // The result of a run belongs to the old level, so it comes first.
        await world.Tasks.Until(static () => GameEvents.CurrentScreen == ScreenType.Idle);
        foreach (var record in records)
            record.ClearLevel(levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey());

        GameEvents.LevelAdvanceRequested.Raise();
    }

    /// <summary>After a slip in the file of a level the old one stays. Some levels have none.</summary>
    private bool IsSound(LevelTerrainRequest level)
    {
        try
        {
            if (level.ContainerKey == LevelTerrainRequest.Levels)
                LevelPreparation.Of(world).PrepareAnew(level.AssetKey);

            return true;
        }
        catch (ContentException slip)
        {
            Tell(slip);
            return false;
        }
    }

    private void Tell(params IEnumerable<ContentException> slips)
    {
        var message = string.Join("\n\n", slips.Select(static slip => slip.Message));
        GameLog.Warning($"[Debug] {message}");
        DebugNote.Show(world, message, isKept: true);
    }
}
