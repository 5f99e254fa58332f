namespace Game.Core;

/// <summary>What the player is in the middle of. Each mode has a world of its own.</summary>
public enum GameMode
{
    None = 0,
    Idle = 1,
    Race = 2,
    RaceMechanics = 3,
    Dungeon = 5,
}
