using Engine.Content;
using Engine.Platform;
using Game.World;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>Shows what designers have just written into the files of the level, with all its things back in place.</summary>
public sealed class LevelReloader(
    GameWorld world, ILevelTerrainRequestProvider landscapes, ILevelDatabaseProvider levels, IEnumerable<ILevelRecord> records)
{
    public void Reload() => ReloadAsync().Forget("Reading the level anew");

    /// <summary>After a slip in a file the level stays as it is, and the console tells where the slip is.</summary>
    private async Task ReloadAsync()
    {
        try
        {
            // There may be new files.
            world.Get<ContentStore>().Index.Add(world.Get<Application>().ContentFolder);
            await LevelPreparation.Of(world).PrepareAnew(landscapes.GetCurrentTerrainRequest().AssetKey, default);
        }
        catch (ContentException slip)
        {
            // It shows what is logged from now on.
            world.FindFirst<DebugConsole>()?.Open();
            GameLog.Warning($"[Debug] {slip.Message}");
            return;
        }

        world.FindFirst<WhirlixLauncherController>()?.GiveUpRun();
        // The result of a run belongs to the old level, so it comes first.
        await world.Tasks.Until(static () => GameEvents.CurrentScreen == ScreenType.Idle);
        foreach (var record in records)
            record.ClearLevel(levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey());

        GameEvents.LevelAdvanceRequested.Raise();
    }
}
