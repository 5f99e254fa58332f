using Engine.Content;
using Utilities;

namespace Kestrun.Whirlix;

public enum WhirlixUpgradeChannel
{
    Launcher = 0,
    Spinner = 1,
    Income = 2,
}

/// <summary>A value that grows evenly from no upgrade to the highest one.</summary>
public sealed record UpgradeFloatCurve(float AtMin = 1, float AtMax = 1.6f)
{
    public float Evaluate(float progress) => Numbers.Lerp(AtMin, AtMax, progress);
}

public sealed record WhirlixLevelGoals
{
    /// <summary>From the launch point. 0 means that this level can't be won.</summary>
    [From(0)]
    public float WinDistanceMeters { get; init; }

    [From(0, to: 100)]
    public int MaxUpgradeLevel { get; init; } = 10;

    /// <summary>The power that players read before any upgrade. It follows on that of the level before, so that nobody gets weaker.</summary>
    public int BaseCarRating { get; init; }
}

public sealed record WhirlixSpinnerLevelCurves
{
    public UpgradeFloatCurve MaxSpeedKmh { get; init; } = new(120, 160);

    /// <summary>Extra planar drag per second while the whirlix coasts.</summary>
    public UpgradeFloatCurve LinearDampingBonus { get; init; } = new(0.02f, 0);

    /// <summary>How hard the speed is brought back below the top speed.</summary>
    public UpgradeFloatCurve MaxSpeedCapDecelerationMps2 { get; init; } = new(12, 12);
}

/// <summary>Where an asset of a level comes from. Blank keys mean the game's standard one.</summary>
public record LevelAssetKeys
{
    public string ContainerKey { get; init; } = "";

    public string AssetKey { get; init; } = "";

    public bool HasKeys => AreKeys(ContainerKey, AssetKey);

    /// <summary>Half a name leads nowhere.</summary>
    public static bool AreKeys(string container, string asset) => !string.IsNullOrWhiteSpace(container) && !string.IsNullOrWhiteSpace(asset);

    public (string Container, string Asset) ResolveKeys(string defaultContainer, string defaultAsset) => (
        string.IsNullOrWhiteSpace(ContainerKey) ? defaultContainer : ContainerKey.Trim(),
        string.IsNullOrWhiteSpace(AssetKey) ? defaultAsset : AssetKey.Trim());
}

public sealed record WhirlixLevelBladeSpawn : LevelAssetKeys
{
    public bool StartInAttachedPhase { get; init; }
}

/// <summary>Lets designers see an upgrade state without buying it.</summary>
[FormerField("testLevel", nameof(TestLevelLauncher))]
[FormerField("testLevelCar", nameof(TestLevelSpinner))]
public sealed record WhirlixEditorTestOverrides
{
    public bool TestLevelActive { get; init; }

    public int TestLevelLauncher { get; init; }

    public int TestLevelSpinner { get; init; }

    public int TestLevelIncome { get; init; }

    public int LevelOf(WhirlixUpgradeChannel channel) => channel switch
    {
        WhirlixUpgradeChannel.Launcher => TestLevelLauncher,
        WhirlixUpgradeChannel.Spinner => TestLevelSpinner,
        _ => TestLevelIncome,
    };
}

public sealed record SpinnerShellTuning
{
    public bool Enabled { get; init; }

    public float MotionHopMinSpeedKmh { get; init; } = 30;

    public float LandingColliderLocalY { get; init; }

    public float SpinnerColliderLocalY { get; init; }
}

/// <summary>
/// How much of this level is awake around the whirlix. What is left out is the quality's, see <see cref="LevelSegmentWindowPolicy"/>.
/// </summary>
public sealed record LevelSegmentConfig
{
    [From(0)]
    public int? SegmentsBehind { get; init; }

    [From(0)]
    public int? SegmentsAhead { get; init; }

    public float? LevelEndForceOpenBufferMeters { get; init; }
}

/// <summary>
/// What one level changes about the whirlix and its surroundings: goals, upgrade curves, and the paths and keys of all
/// that is loaded for it. The levels are the files in settings/Levels.
/// </summary>
[SettingsFile("Levels/*")]
public sealed partial record WhirlixStatsSO
{
    public WhirlixLevelGoals Goals { get; init; } = new();

    /// <summary>Launch power without upgrades, where it isn't that of all levels. Whoever has come further starts faster.</summary>
    [From(0)]
    public float? BasePower { get; init; }

    /// <summary>Coins and prices of this level against those of the first. Both grow alike, so that a run buys as much as before.</summary>
    [From(1)]
    public float CoinFactor { get; init; } = 1;

    public WhirlixSpinnerLevelCurves SpinnerCurves { get; init; } = new();

    public UpgradeFloatCurve IncomeMultiplier { get; init; } = new(1, 2);

    public WhirlixEditorTestOverrides EditorTestOverrides { get; init; } = new();

    public SpinnerShellTuning ShellTuning { get; init; } = new();

    public LevelAssetKeys TerrainSpawn { get; init; } = new();

    public WhirlixLevelBladeSpawn BladeSpawn { get; init; } = new();

    /// <summary>The name of a whirlix, for levels whose <see cref="BladeSpawn"/> leaves it open.</summary>
    public string BladePrefabOverride { get; init; } = "";

    public WhirlixLevelBladeSpawn LauncherShellSpawn { get; init; } = new();

    /// <summary>Settings path, like the others below; empty for the game's standard one.</summary>
    public string SpinnerPartsProfile { get; init; } = "";

    public string LauncherPartsProfile { get; init; } = "";

    public LevelTheme EnvironmentTheme { get; init; }

    public LevelSegmentConfig SegmentStreamConfig { get; init; } = new();

    public int GetMaxUpgradeLevel() => Math.Max(0, Goals.MaxUpgradeLevel);

    public float GetWinDistanceMeters() => MathF.Max(0, Goals.WinDistanceMeters);

    public int ClampUpgradeLevel(int level) => Math.Clamp(level, 0, GetMaxUpgradeLevel());

    /// <summary>0 without upgrades to 1 at the highest; always 0 where there are none to buy.</summary>
    public float GetUpgradeProgress(int level) =>
        Goals.MaxUpgradeLevel < 1 ? 0 : Numbers.Clamp01(level / (float)Goals.MaxUpgradeLevel);

    public float EvaluateAtLevel(UpgradeFloatCurve curve, int level) => curve.Evaluate(GetUpgradeProgress(level));

    public float GetMaxSpeedKmh(int level) => MathF.Max(0, EvaluateAtLevel(SpinnerCurves.MaxSpeedKmh, level));

    public float GetLinearDampingBonus(int level) => EvaluateAtLevel(SpinnerCurves.LinearDampingBonus, level);

    public float GetMaxSpeedCapDecelerationMps2(int level) => MathF.Max(0, EvaluateAtLevel(SpinnerCurves.MaxSpeedCapDecelerationMps2, level));

    public float GetIncomeMultiplier(int level) => MathF.Max(0, EvaluateAtLevel(IncomeMultiplier, level));
}

public enum LevelTheme
{
    Default = 0,
    Winter = 1,
    Japan = 2,
    Desert = 3,
}
