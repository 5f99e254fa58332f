using Game.Economy;
using Game.Levels;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradePresentation;
using Scriptables;

namespace Game.Debug.Tools;

/// <summary>Puts whirlix and launcher at any upgrade level, up or down, without a purchase and without its scene.</summary>
public sealed class UpgradeLevelDebugTools(
    UpgradeSales sales, UpgradeLevels levels, ILevelDatabaseProvider database, UpgradePresentationSequencer presentation)
{
    /// <summary>Some levels allow more than anybody reaches, and nothing changes up there.</summary>
    private const int HighestUseful = 40;

    /// <summary>The highest that the level allows.</summary>
    public int GetMaxLevel() => sales.MaxLevel;

    /// <summary>"Max Spinner + Launcher".</summary>
    public void Apply() => SetLevels(HighestUseful, HighestUseful);

    /// <summary>What lies outside the levels that there are becomes the nearest of them. It is saved, and seen at once.</summary>
    public void SetLevels(int launcherLevel, int whirlixLevel)
    {
        using (SaveStore.ChangeTogether())
        {
            levels[WhirlixUpgradeChannel.Launcher] = Possible(launcherLevel);
            levels[WhirlixUpgradeChannel.Spinner] = Possible(whirlixLevel);
            database.SaveCurrentLevelProgress();
        }

        SaveStore.WriteNow();
        GameEvents.ReloadLevelData.Raise();
        presentation.DressAnew();
    }

    private int Possible(int level) => Math.Clamp(level, UpgradeLevels.First, GetMaxLevel());
}
