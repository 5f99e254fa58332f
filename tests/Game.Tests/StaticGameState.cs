namespace Game.Tests;

/// <summary>Tests that touch the hub, the save store or another static facade run one after the other.</summary>
[CollectionDefinition("Static game state", DisableParallelization = true)]
public sealed class StaticGameState;
