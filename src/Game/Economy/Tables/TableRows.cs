namespace GameData;

// Rows of the designers' tables that nothing in the game reads yet.

/// <summary>What a level of the whirlix costs in all.</summary>
public sealed record CarCompleteCostData(int LevelID, double Cost);

public sealed record LevelRewardsData(int LevelID);

/// <summary>What the next upgrade costs at an upgrade level.</summary>
public sealed record EconomyRow(int UpgradeLevel, double LauncherUpgradeCost, double SpinnerUpgradeCost, double IncomeUpgradeCost);

public sealed record FrictionSettingsEntry(int Level, float Friction);

public sealed record DivisionCarRawData(int CarId, string CarName);

/// <summary>Three kinds of chests, and how many of each.</summary>
public sealed record MetaTuningRewardRawData(int Id, int Count1, int Count2, int Count3, string Chest1, string Chest2, string Chest3);

public readonly record struct RewardAmountPair(RewardType RewardType, double Amount);

/// <summary>Something for sale during an event.</summary>
public sealed record ShopEventItems(int Id, RewardType RewardType, double RewardAmount, double Price)
{
    /// <summary>Empty when it gives nothing.</summary>
    public IReadOnlyList<RewardAmountPair> GetRewards() =>
        RewardType == RewardType.None ? [] : [new RewardAmountPair(RewardType, RewardAmount)];
}
