namespace GameData;

/// <summary>One level of the game, in play order and counted from 1.</summary>
public sealed record LevelData(int LevelID);
