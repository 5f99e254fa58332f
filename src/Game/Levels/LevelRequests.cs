using Game.Levels;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>Which model to spawn, and whether it starts on the launcher.</summary>
public readonly record struct WhirlixSpawnRequest(string ContainerKey, string AssetKey, bool StartInAttachedPhase = false)
{
    /// <summary>What levels have that ask for nothing else.</summary>
    public static readonly WhirlixSpawnRequest StandardWhirlix = new("SpinnerCollection-Spinners", "Spinner_Base");

    /// <inheritdoc cref="StandardWhirlix"/>
    public static readonly WhirlixSpawnRequest StandardLauncher = new("LauncherCollection-Launchers", "Launcher_2");

    public bool IsValid => LevelAssetKeys.AreKeys(ContainerKey, AssetKey);
}

/// <summary>Which level environment to load.</summary>
public readonly record struct LevelTerrainRequest(string ContainerKey, string AssetKey)
{
    /// <summary>The container of everything in content/levels.</summary>
    public const string Levels = "Generic-Environment";

    public bool IsValid => LevelAssetKeys.AreKeys(ContainerKey, AssetKey);

    /// <summary>What a level's stats ask for.</summary>
    public static LevelTerrainRequest Of(WhirlixStatsSO? stats)
    {
        var (container, asset) = (stats?.TerrainSpawn ?? new LevelAssetKeys()).ResolveKeys(Levels, "Level_1");
        return new LevelTerrainRequest(container, asset);
    }
}

/// <summary>The models of a level, and of the one that is played.</summary>
public interface IWhirlixSpawnRequestProvider
{
    WhirlixSpawnRequest GetSpinnerRequest(int level);

    WhirlixSpawnRequest GetCurrentSpinnerRequest();

    WhirlixSpawnRequest GetLauncherShellRequest(int level);

    WhirlixSpawnRequest GetCurrentLauncherShellRequest();
}

public interface ILevelTerrainRequestProvider
{
    LevelTerrainRequest GetTerrainRequest(int level);

    LevelTerrainRequest GetCurrentTerrainRequest();

    /// <summary>The name of the landscape that stands in the place of the level's own, as in an A/B test; empty when that stands there.</summary>
    string GetForeignLandscape();
}

/// <summary>Reads all keys from the level's stats; what those leave open is the game's standard asset.</summary>
public sealed class LevelRequestProvider(
    LevelSettingsSO levelSettings,
    ISpinnerFunnelService funnel,
    GameSetttingsSO? settings = null,
    ILevelAbEnvironmentResolver? environments = null,
    UpgradeableActiveDeviceSettingsSO? devices = null) : IWhirlixSpawnRequestProvider, ILevelTerrainRequestProvider
{
    private readonly UpgradeableActiveDeviceSettingsSO devices = devices ?? new UpgradeableActiveDeviceSettingsSO();

    public WhirlixSpawnRequest GetSpinnerRequest(int level) => levelSettings.GetStats(level) is { } stats
        ? Spawn(stats.BladeSpawn, Standard(stats.BladePrefabOverride))
        : new WhirlixSpawnRequest(devices.SpinnerContainerKey, devices.SpinnerAssetKey, StartInAttachedPhase: true);

    public WhirlixSpawnRequest GetCurrentSpinnerRequest() => GetSpinnerRequest(funnel.GetCurrentFunnelLevel());

    /// <summary>A level needs both keys for a launcher of its own.</summary>
    public WhirlixSpawnRequest GetLauncherShellRequest(int level) => levelSettings.GetStats(level)?.LauncherShellSpawn is { HasKeys: true } own
        ? Spawn(own, WhirlixSpawnRequest.StandardLauncher)
        : new WhirlixSpawnRequest(devices.LauncherContainerKey, devices.LauncherAssetKey, StartInAttachedPhase: true);

    public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => GetLauncherShellRequest(funnel.GetCurrentFunnelLevel());

    public LevelTerrainRequest GetTerrainRequest(int level)
    {
        if (LevelTestLoop.IsForced(settings))
            return LevelTestLoop.TestTerrainRequest;

        if (environments?.TryGetOverride(level, out var terrain) == true)
            return terrain;

        return GetOwnTerrain(level);
    }

    public LevelTerrainRequest GetCurrentTerrainRequest() => GetTerrainRequest(environments.CurrentLevel(funnel));

    public string GetForeignLandscape() =>
        GetCurrentTerrainRequest() is var current && current == GetOwnTerrain(funnel.GetCurrentFunnelLevel()) ? "" : current.AssetKey;

    private LevelTerrainRequest GetOwnTerrain(int level) => LevelTerrainRequest.Of(levelSettings.GetStats(level));

    private static WhirlixSpawnRequest Standard(string whirlix) => string.IsNullOrWhiteSpace(whirlix)
        ? WhirlixSpawnRequest.StandardWhirlix
        : WhirlixSpawnRequest.StandardWhirlix with { AssetKey = whirlix.Trim() };

    private static WhirlixSpawnRequest Spawn(WhirlixLevelBladeSpawn spawn, WhirlixSpawnRequest standard)
    {
        var (container, asset) = spawn.ResolveKeys(standard.ContainerKey, standard.AssetKey);
        return new WhirlixSpawnRequest(container, asset, spawn.StartInAttachedPhase);
    }
}
