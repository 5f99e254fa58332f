using System.Text.Json.Serialization;
using Engine.Content;
using Game.Levels;
using GameData;
using Kestrun.Whirlix;
using RemoteConfig;

namespace Scriptables;

/// <summary>The upgrade tables in both economy variants, the base launch power, and the stats of each level.</summary>
[SettingsFile("LevelSettings")]
[FormerField("LevelSettings_ECO_B", nameof(LauncherSettings))]
public sealed record LevelSettingsSO
{
    public float BasePower { get; init; } = 60;

    public IReadOnlyList<LauncherSettings> LauncherSettings { get; init; } = [];

    public IReadOnlyList<SpinnerSettings> SpinnerSettings { get; init; } = [];

    public IReadOnlyList<IncomeSettings> IncomeSettings { get; init; } = [];

    [JsonPropertyName("LauncherSettings_A")]
    public IReadOnlyList<LauncherSettings> LauncherSettingsA { get; init; } = [];

    [JsonPropertyName("SpinnerSettings_A")]
    public IReadOnlyList<SpinnerSettings> SpinnerSettingsA { get; init; } = [];

    [JsonPropertyName("IncomeSettings_A")]
    public IReadOnlyList<IncomeSettings> IncomeSettingsA { get; init; } = [];

    public IReadOnlyList<BoosterSettings> BoosterSettings { get; init; } = [];

    /// <summary>Levels above this one are in the files but not in the game yet; 0 releases all.</summary>
    public int ReleasedSpinnerMaxLevelOverride { get; init; }

    /// <summary>Settings path of what the whirlix wears on levels that don't say it; empty for the game's standard parts.</summary>
    public string DefaultSpinnerPartsProfile { get; init; } = "";

    /// <inheritdoc cref="DefaultSpinnerPartsProfile"/>
    public string DefaultLauncherPartsProfile { get; init; } = "";

    /// <summary>Filled from the level files when the game starts.</summary>
    [JsonIgnore]
    public IReadOnlyDictionary<int, WhirlixStatsSO> WhirlixStatsByLevelId { get; set; } = new Dictionary<int, WhirlixStatsSO>();

    /// <summary>Those of the proving ground.</summary>
    [JsonIgnore]
    public WhirlixStatsSO? TestStats { get; set; }

    /// <summary>The shared tables with the stats of all levels: "Levels/Level_3" holds those of level 3.</summary>
    public static LevelSettingsSO Load(SettingsStore settings)
    {
        var tables = settings.Get<LevelSettingsSO>();
        tables.WhirlixStatsByLevelId = settings.Keys<WhirlixStatsSO>()
            .Select(key => (Key: key, IsLevel: LevelAssetKey.TryParseLevelNumber(Path.GetFileName(key), out var level), Level: level))
            .Where(file => file.IsLevel)
            .ToDictionary(file => file.Level, file => settings.Get<WhirlixStatsSO>(file.Key));
        tables.TestStats = settings.Find<WhirlixStatsSO>($"Levels/{LevelTestLoop.AssetKey}");
        return tables;
    }

    /// <param name="stats">Of the level that is played.</param>
    public float GetBasePower(WhirlixStatsSO? stats = null) => MathF.Max(0, stats?.BasePower ?? BasePower);

    public static bool IsEconomyVariantA(string variant) => variant == EconomyVariants.A;

    public IReadOnlyList<LauncherSettings> GetLauncherTable(string variant) => Choose(variant, LauncherSettingsA, LauncherSettings);

    public IReadOnlyList<SpinnerSettings> GetSpinnerTable(string variant) => Choose(variant, SpinnerSettingsA, SpinnerSettings);

    public IReadOnlyList<IncomeSettings> GetIncomeTable(string variant) => Choose(variant, IncomeSettingsA, IncomeSettings);

    /// <summary>The rows of a table by their place in it, and from the first again behind the last. Null for an empty table.</summary>
    public LauncherSettings? GetLauncherSettings(int level, string variant = EconomyVariants.Default) => GetLauncherTable(variant).AtSlot(level);

    /// <inheritdoc cref="GetLauncherSettings"/>
    public SpinnerSettings? GetSpinnerSettings(int level, string variant = EconomyVariants.Default) => GetSpinnerTable(variant).AtSlot(level);

    /// <inheritdoc cref="GetLauncherSettings"/>
    public IncomeSettings? GetIncomeSettings(int level, string variant = EconomyVariants.Default) => GetIncomeTable(variant).AtSlot(level);

    public WhirlixStatsSO? GetStats(int level) => WhirlixStatsByLevelId.GetValueOrDefault(level);

    /// <summary>For whoever can't go on without them: the log tells when they are missing.</summary>
    public bool TryGetStats(int level, [NotNullWhen(true)] out WhirlixStatsSO? stats)
    {
        stats = GetStats(level);
        if (stats is null)
        {
            GameLog.Error(WhirlixStatsByLevelId.Count == 0
                ? "[LevelSettingsSO] Whirlix stats dictionary is null or empty."
                : $"[LevelSettingsSO] No whirlix stats found for levelId: {level}");
        }

        return stats is not null;
    }

    /// <summary>How far things can be upgraded on a level: as its stats say or, where they leave it open, the row.</summary>
    public static int GetMaxUpgradeAmount(LevelUpgradeData? row, WhirlixStatsSO? stats) =>
        stats?.GetMaxUpgradeLevel() is > 0 and var ofLevel ? ofLevel : row?.MaxUpgradeAmount ?? 0;

    /// <inheritdoc cref="GetMaxUpgradeAmount(LevelUpgradeData?, WhirlixStatsSO?)"/>
    public int GetMaxUpgradeAmount(LevelUpgradeData? row, int level) => GetMaxUpgradeAmount(row, GetStats(level));

    public string GetSpinnerPartsProfile(int level) => Choose(GetStats(level)?.SpinnerPartsProfile, DefaultSpinnerPartsProfile);

    public string GetLauncherPartsProfile(int level) => Choose(GetStats(level)?.LauncherPartsProfile, DefaultLauncherPartsProfile);

    public int GetMaxStatsLevel() => WhirlixStatsByLevelId.Count == 0 ? 0 : WhirlixStatsByLevelId.Keys.Max();

    public int GetReleasedSpinnerLevelCount()
    {
        var highest = GetMaxStatsLevel();
        if (highest <= 0)
            return 1;

        return ReleasedSpinnerMaxLevelOverride > 0 ? Math.Min(ReleasedSpinnerMaxLevelOverride, highest) : highest;
    }

    public static bool HasBooster(int level) => level > 0;

    /// <summary>The row of this booster level, or of the nearest below. False when that gives nothing.</summary>
    public bool TryGetBoosterSettings(int level, [NotNullWhen(true)] out BoosterSettings? settings)
    {
        // Asked in every frame of a run, so it makes no garbage.
        settings = null;
        for (var i = 0; i < BoosterSettings.Count; i++)
        {
            var row = BoosterSettings[i];
            if (row.LevelID > 0 && row.LevelID <= level && row.LevelID > (settings?.LevelID ?? 0))
                settings = row;
        }

        settings = settings is { IsUsable: true } ? settings : null;
        return settings is not null;
    }

    public int GetMaxBoosterLevel() => Math.Max(0, BoosterSettings.Select(row => row.LevelID).DefaultIfEmpty().Max());

    private static string Choose(string? own, string standard) => string.IsNullOrWhiteSpace(own) ? standard : own;

    private static IReadOnlyList<T> Choose<T>(string variant, IReadOnlyList<T> variantA, IReadOnlyList<T> standard) =>
        IsEconomyVariantA(variant) && variantA.Count > 0 ? variantA : standard;
}
