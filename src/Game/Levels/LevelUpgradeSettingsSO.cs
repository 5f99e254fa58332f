using Engine.Content;

namespace Scriptables;

/// <summary>How far things can be upgraded on a level, for all three kinds of upgrade.</summary>
/// <param name="RequiredUpgradeForWrench">So many upgrades earn a wrench.</param>
public sealed record LevelUpgradeData(int LevelID, int RequiredUpgradeForWrench = 5, int MaxUpgradeAmount = 10);

[SettingsFile("LevelUpgradeSettings", IsOptional = true)]
public sealed record LevelUpgradeSettingsSO
{
    /// <summary>Levels without a row have the standard one.</summary>
    public IReadOnlyList<LevelUpgradeData> LevelUpgradeSettings { get; init; } = [];

    public LevelUpgradeData FindUpgradeRow(int levelId) =>
        LevelUpgradeSettings.FirstOrDefault(row => row.LevelID == levelId) ?? new LevelUpgradeData(levelId);
}
