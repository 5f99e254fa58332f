using Engine.Content;
using GameData;
using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>The dungeon has levels of its own.</summary>
[SettingsFile("LevelDatabase", IsOptional = true)]
public sealed record DungeonLevelList
{
    /// <summary>In play order, with ids from 1 on.</summary>
    public IReadOnlyList<LevelData> DungeonLevelData { get; init; } = [];
}

/// <summary>Where the player stands in the dungeon, beside the levels of the road.</summary>
public interface IDungeonLevelProvider
{
    int GetCurrentDungeonLevelId();

    /// <summary>The list repeats for ids past its end. Null only for an empty list.</summary>
    LevelData? GetCurrentDungeonLevelData();

    bool IsLastDungeonLevel();

    /// <summary>Stays on the last one.</summary>
    void AdvanceDungeonLevel();
}

/// <inheritdoc cref="IDungeonLevelProvider"/>
public sealed class DungeonLevels(
    DungeonLevelList list,
    ILevelDatabaseProvider database,
    [Inject("CurrentDungeonLevelID")] GenericParameter<int> currentId,
    [Inject("ReachedMaxDungeonLevelID")] GenericParameter<int> reachedMaxId) : IDungeonLevelProvider
{
    private IReadOnlyList<LevelData> Levels => list.DungeonLevelData;

    /// <summary>A lower one can only be damage.</summary>
    public int GetCurrentDungeonLevelId() => Math.Max(1, currentId.Value);

    public LevelData? GetCurrentDungeonLevelData() => Levels.Count == 0 ? null : Levels[(GetCurrentDungeonLevelId() - 1) % Levels.Count];

    public bool IsLastDungeonLevel() => Levels.All(level => level.LevelID != GetCurrentDungeonLevelId() + 1);

    public void AdvanceDungeonLevel()
    {
        if (IsLastDungeonLevel())
            return;

        currentId.Value = GetCurrentDungeonLevelId() + 1;
        reachedMaxId.Value = Math.Max(reachedMaxId.Value, currentId.Value);
        database.SettedCurrentLevelData = true;
        database.SaveAllProgress();
    }
}
