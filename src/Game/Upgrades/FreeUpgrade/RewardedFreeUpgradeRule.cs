namespace Game.Upgrades;

/// <summary>At which levels the next one is offered for an advert: those before a new part, from the second one on.</summary>
public static class RewardedFreeUpgradeRule
{
    private const int LevelsPerOffer = 5;
    private const int LevelInRow = 4;
    private const int LowestLevel = 9;
    private const int HighestLevel = 39;

    public static bool IsEligibleLevel(int level, int maxLevel, bool canAfford) =>
        level < maxLevel && level is >= LowestLevel and <= HighestLevel && !canAfford && level % LevelsPerOffer == LevelInRow;
}
