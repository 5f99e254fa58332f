/*
 * Builds the list of parameters, each with its name, its typed value and how it is kept. Create
 * sorts them through three helpers: saved for each level, saved once for the player, or not saved.
 */
using QuarletSDK.EnumParameters;

namespace QuarletSDK.ParameterSystem;

/// <summary>All named values of the game, how they are saved, and what they start with.</summary>
public static class GameParameters
{
    /// <summary>
    /// Each call makes new parameter objects, so those who are to share values need the list of one
    /// call. Names must be unique, as a dictionary made by name, like that of AnalyticsContainer,
    /// throws on a second one.
    /// </summary>
    public static IReadOnlyList<ParameterAsset> Create() =>
    [
        // A level that was never played starts afresh, so these go back to their defaults when another level is loaded.
        PerLevel("SoftCurrency", new DoubleParameter(resetValueOnBind: true)),
        PerLevel("WrenchCount", new DoubleParameter(resetValueOnBind: true)),
        PerLevel("SlingUpgradeLevel", new IntParameter(1, resetValueOnBind: true)),
        PerLevel("CarUpgradeLevel", new IntParameter(1, resetValueOnBind: true)),
        PerLevel("IncomeUpgradeLevel", new IntParameter(1, resetValueOnBind: true)),
        PerLevel("BoosterUpgradeLevel", new IntParameter(0, resetValueOnBind: true)),
        PerLevel("MaxDistanceReached", new IntParameter(0, resetValueOnBind: true)),
        PerLevel("RunMilestoneId", new IntParameter(1, resetValueOnBind: true)),

        Saved("HardCurrency", new DoubleParameter()),
        Saved("UpgradeCurrency", new DoubleParameter()),
        Saved("CurrentLevelID", new IntParameter(1)),
        Saved("ReachedMaxLevelID", new IntParameter(1)),
        Saved("SpinnerFunnelLevelId", new IntParameter(1)),
        Saved("LevelAbFunnelSlotId", new IntParameter(1)),
        Saved("SoundFX", new FloatParameter(100)),
        Saved("Music", new FloatParameter(100)),
        Saved("Vibration", new BoolParameter(true)),
        Saved("Mph", new BoolParameter()),

        Unsaved("SceneType", new SceneTypeParameter()),
        Unsaved("ScreenType", new ScreenTypeParameter()),
        Unsaved("ParameterAssetsLoaded", new BoolParameter()),
    ];

    /// <summary>
    /// Sets only how the value is saved. Going back to the default is up to the resetValueOnBind of
    /// the value itself, so a new entry needs both.
    /// </summary>
    private static ParameterAsset PerLevel(string name, IParameter value) => new(name, value) { IsSaved = true, SaveByLevel = true };

    private static ParameterAsset Saved(string name, IParameter value) => new(name, value) { IsSaved = true };

    /// <summary>
    /// Leaves both flags unset, for what describes only the running session, such as whether the
    /// parameters are loaded.
    /// </summary>
    private static ParameterAsset Unsaved(string name, IParameter value) => new(name, value);
}
