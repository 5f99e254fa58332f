using Autofac;
using Kestrun.Whirlix.Surface;
using Managers.Installer;
using QuestSystem;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>All that designers keep in tables, in one hand for tools that fill or compare them.</summary>
public sealed record ExcelDataLoaderSO(
    ILevelDatabaseProvider LevelDatabase,
    LevelSettingsSO LevelSettings,
    LevelUpgradeSettingsSO LevelUpgradeSettings,
    LevelRewardsSO LevelRewards,
    SpinnerQuestDatabaseSO QuestDatabase,
    FrictionSettingsSO FrictionSettings)
{
    /// <summary>For tools that no container made. Null until the main scene is built.</summary>
    public static ExcelDataLoaderSO? GetInstance() => ManagerInstaller.MainContainer?.Resolve<ExcelDataLoaderSO>();
}
