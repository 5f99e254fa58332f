using Engine.Content;

namespace Scriptables;

/// <summary>How far things can be upgraded on a level, for all three kinds of upgrade.</summary>
/// <param name="RequiredUpgradeForWrench">So many upgrades earn a wrench.</param>
public sealed record LevelUpgradeData(int LevelID, int RequiredUpgradeForWrench = 5, int MaxUpgradeAmount = 10);

[SettingsFile("LevelUpgradeSettings", IsOptional = true)]
public sealed record LevelUpgradeSettingsSO
{
    private static readonly LevelUpgradeData Standard = new(LevelID: 0);

    /// <summary>Levels without a row have the standard one.</summary>
    public IReadOnlyList<LevelUpgradeData> LevelUpgradeSettings { get; init; } = [];

    /// <summary>Asked with each coin that a run finds, so without garbage.</summary>
    public LevelUpgradeData FindUpgradeRow(int levelId)
    {
        for (var i = 0; i < LevelUpgradeSettings.Count; i++)
        {
            if (LevelUpgradeSettings[i].LevelID == levelId)
                return LevelUpgradeSettings[i];
        }

        return Standard;
    }
}
