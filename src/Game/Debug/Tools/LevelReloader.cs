using Engine.Content;
using Engine.Platform;
using Game.World;
using GameData;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>Shows what designers have just written into the files of the level, with all its things back in place.</summary>
public sealed class LevelReloader(
    GameWorld world, ILevelTerrainRequestProvider landscapes, ILevelDatabaseProvider levels, IEnumerable<ILevelRecord> records)
{
    public void Reload() => ReloadAsync().Forget("Reading the level anew");

    /// <summary>Leads the player to another level, unless there is a slip in its files.</summary>
    /// <param name="target">Null where there is no other.</param>
    public void GoTo(LevelData? target, Action move)
    {
        if (target is null || IsSound(landscapes.GetTerrainRequest(target.LevelID)))
            move();
    }

    private async Task ReloadAsync()
    {
        if (!IsSound(landscapes.GetCurrentTerrainRequest()))
            return;

        world.FindFirst<WhirlixLauncherController>()?.GiveUpRun();
        // The result of a run belongs to the old level, so it comes first.
        await world.Tasks.Until(static () => GameEvents.CurrentScreen == ScreenType.Idle);
        foreach (var record in records)
            record.ClearLevel(levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey());

        GameEvents.LevelAdvanceRequested.Raise();
    }

    /// <summary>Reads the files of a level. After a slip in them the old level stays, and the console tells where the slip is.</summary>
    private bool IsSound(LevelTerrainRequest level)
    {
        try
        {
            // There may be new files.
            world.Get<ContentStore>().Index.Add(world.Get<Application>().ContentFolder);
            LevelPreparation.Of(world).PrepareAnew(level.AssetKey);
            return true;
        }
        catch (ContentException slip)
        {
            // It shows what is logged from now on.
            world.FindFirst<DebugConsole>()?.Open();
            GameLog.Warning($"[Debug] {slip.Message}");
            return false;
        }
    }
}
