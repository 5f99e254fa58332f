using Engine.Content;
using Game.Levels;
using Kestrun.Whirlix;

namespace Scriptables;

/// <summary>How far things can be upgraded on a level, for all three kinds of upgrade.</summary>
/// <param name="RequiredUpgradeForWrench">So many upgrades earn a wrench.</param>
public sealed record LevelUpgradeData(int LevelID, int RequiredUpgradeForWrench = 5, int MaxUpgradeAmount = 10)
{
    /// <summary>Those that an upgrade at this level can still earn.</summary>
    public int GetRemainingWrenches(int upgradeLevel) => RequiredUpgradeForWrench <= 0 || MaxUpgradeAmount <= 0
        ? 0
        : (MaxUpgradeAmount / RequiredUpgradeForWrench) - (Math.Clamp(upgradeLevel, 0, MaxUpgradeAmount) / RequiredUpgradeForWrench);
}

[SettingsFile("LevelUpgradeSettings", IsOptional = true)]
public sealed record LevelUpgradeSettingsSO
{
    private static readonly LevelUpgradeData Standard = new(LevelID: 0);

    /// <summary>Levels without a row have the standard one.</summary>
    public IReadOnlyList<LevelUpgradeData> LevelUpgradeSettings { get; init; } = [];

    /// <summary>Asked with each coin that a run finds, so without garbage.</summary>
    public LevelUpgradeData GetLevelUpgradeData(int levelId)
    {
        for (var i = 0; i < LevelUpgradeSettings.Count; i++)
        {
            if (LevelUpgradeSettings[i].LevelID == levelId)
                return LevelUpgradeSettings[i];
        }

        return Standard;
    }

    /// <summary>Of all three kinds, on the level that is played.</summary>
    public double GetRemainingWrenches(ILevelDatabaseProvider levels, UpgradeLevels upgrades)
    {
        var row = GetLevelUpgradeData(levels.GetCurrentLevelPosition());
        return Enum.GetValues<WhirlixUpgradeChannel>().Sum(channel => row.GetRemainingWrenches(upgrades[channel]));
    }
}
