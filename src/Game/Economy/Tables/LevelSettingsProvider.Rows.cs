using Game.Levels;
using GameData;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Economy;

/// <summary>The rows that count for the player just now.</summary>
public partial interface ILevelSettingsProvider
{
    /// <summary>Those of the tables in the player's variant that stand at the place of the level. Null for an empty table.</summary>
    LauncherSettings? CurrentLauncherSettings { get; }

    /// <inheritdoc cref="CurrentLauncherSettings"/>
    SpinnerSettings? CurrentSpinnerSettings { get; }

    /// <inheritdoc cref="CurrentLauncherSettings"/>
    IncomeSettings? CurrentIncomeSettings { get; }

    /// <summary>Which of the tables the player has.</summary>
    string EconomyVariant();

    /// <summary>The level whose goals and stats hold, also in a test of landscapes.</summary>
    int StatsLevel();

    bool IsBoosterLevelAvailable(int level);

    /// <summary>False for a level at which the booster does nothing.</summary>
    bool TryGetBoosterSettings(int level, [NotNullWhen(true)] out BoosterSettings? settings);
}

public sealed partial class LevelSettingsProvider
{
    public LauncherSettings? CurrentLauncherSettings => levelSettings.GetLauncherSettings(CurrentLevel, EconomyVariant());

    public SpinnerSettings? CurrentSpinnerSettings => levelSettings.GetSpinnerSettings(CurrentLevel, EconomyVariant());

    public IncomeSettings? CurrentIncomeSettings => levelSettings.GetIncomeSettings(CurrentLevel, EconomyVariant());

    private int CurrentLevel => database?.GetCurrentLevelId() ?? 1;

    public string EconomyVariant() => variants.VariantOrDefault();

    public int StatsLevel() => environments.StatsLevelOf(funnel is null ? CurrentLevel : environments.CurrentLevel(funnel));

    public bool IsBoosterLevelAvailable(int level) => LevelSettingsSO.HasBooster(level);

    public bool TryGetBoosterSettings(int level, [NotNullWhen(true)] out BoosterSettings? settings) =>
        levelSettings.TryGetBoosterSettings(level, out settings);
}
