using Autofac;
using Engine.Content;
using GameData;
using Kestrun.Whirlix;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Levels;

/// <summary>The level that is played, and what belongs to it.</summary>
public sealed class LevelInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.Register(c => LevelSettingsSO.Load(c.Resolve<SettingsStore>())).SingleInstance();
        builder.Register(c => new SpinnerFunnelService(
            c.Resolve<LevelSettingsSO>(), c.Parameter<int>("SpinnerFunnelLevelId"), c.Resolve<ISpinnerAbPartsResolver>()))
            .As<ISpinnerFunnelService>().SingleInstance();
        builder.Register(c => new LevelDatabaseSO(
            CreateRows(c.Resolve<LevelSettingsSO>().GetReleasedSpinnerLevelCount()),
            c.Parameter<int>("CurrentLevelID"),
            c.Parameter<int>("ReachedMaxLevelID"),
            c.Resolve<ISpinnerFunnelService>(),
            c.Resolve<IEnumerable<ILevelRecord>>())).As<ILevelDatabaseProvider>().SingleInstance();
        builder.Register(c => new UpgradeLevels(c.Parameter<int>)).SingleInstance();
        builder.RegisterType<WhirlixStatsProvider>().As<IWhirlixStatsProvider>().SingleInstance();
        builder.Register(c => new IdleVisualLevelCounter(c.Parameter<int>("IdleVisualLevel"), c.Resolve<ISpinnerFunnelService>()))
            .As<IIdleVisualLevelCounter>().SingleInstance();
        builder.RegisterType<FirstLevelUpgradeTotal>().As<IFirstLevelUpgradeTotal>().SingleInstance();
        builder.RegisterType<LevelVariants>().SingleInstance();
        builder.RegisterType<SpinnerAbPartsResolver>().As<ISpinnerAbPartsResolver>().SingleInstance();
        builder.Register(c => new LevelAbEnvironmentResolver(
            c.Resolve<LevelVariants>(),
            CheckLevels(c.Resolve<LevelAbEnvironmentCatalogSO>(), c.Resolve<GameWorld>().Scenes.Names),
            c.Parameter<int>("LevelAbFunnelSlotId"),
            c.Resolve<ISpinnerFunnelService>()))
            .As<ILevelAbEnvironmentResolver>().SingleInstance();
        builder.RegisterType<FeatureDataSO>().SingleInstance();
        builder.Register(c => new SavedProgress(
            c.Resolve<ILevelDatabaseProvider>(), c.Resolve<FeatureDataSO>(), c.Parameter<bool>("ParameterAssetsLoaded")))
            .SingleInstance();
        builder.RegisterBuildCallback(static c => FollowLevel(c.Parameter<int>("CurrentLevelID"), c.Parameter<int>("carID")));
        builder.RegisterType<LevelAdvanceCoordinator>().SingleInstance();
        builder.RegisterType<LevelRequestProvider>().AsImplementedInterfaces().SingleInstance();
    }

    /// <summary>Analytics know the level by the name of what is driven there.</summary>
    private static void FollowLevel(GenericParameter<int> level, GenericParameter<int> shown)
    {
        level.Changed += Copy;
        Copy();

        void Copy() => shown.Value = level.Value;
    }

    /// <summary>Each level is a scene.</summary>
    private static LevelAbEnvironmentCatalogSO CheckLevels(LevelAbEnvironmentCatalogSO catalogue, IReadOnlyList<string> scenes) =>
        catalogue.KeepExisting(terrain => terrain.ContainerKey == LevelTerrainRequest.Levels && scenes.Contains(terrain.AssetKey));

    /// <summary>Whole groups, since the way to the next level leads through the group.</summary>
    private static List<LevelData> CreateRows(int levels)
    {
        var groups = (levels + LevelGroups.Size - 1) / LevelGroups.Size;
        return [.. Enumerable.Range(1, groups * LevelGroups.Size).Select(static id => new LevelData(id))];
    }
}
