using Kestrun.Whirlix;
using Scriptables;

namespace Game.Levels;

/// <summary>Puts the proving ground in the place of every level, while the game settings ask for it.</summary>
public static class LevelTestLoop
{
    /// <summary>Name of the course, and of its stats among those of the levels.</summary>
    public const string AssetKey = "Level_Test";

    public static LevelTerrainRequest TestTerrainRequest { get; } = new(LevelTerrainRequest.Levels, AssetKey);

    public static bool IsForced(GameSetttingsSO? settings) => settings is { IsLevelTestLoopForced: true };
}
