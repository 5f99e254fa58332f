/*
 * Registers the services that know which level is played, its data, rewards, upgrades and requests
 * for models, each as one shared instance per container. Most are built by type, and a few by
 * lambdas that need a loading step, a computed count or named parameters. Once the container is
 * built, a callback ties the parameter "carID" to "CurrentLevelID" for as long as both live.
 */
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
        // Goes through Load, since the stats by level and those of the test course are not part of
        // the settings file and would stay empty otherwise.
        builder.Register(c => LevelSettingsSO.Load(c.Resolve<SettingsStore>())).SingleInstance();
        builder.RegisterType<SpinnerFunnelService>().As<ISpinnerFunnelService>().SingleInstance();
        builder.Register(c => CreateRows(c.Resolve<LevelSettingsSO>().GetReleasedSpinnerLevelCount())).SingleInstance();
        builder.RegisterType<LevelDatabaseSO>().As<ILevelDatabaseProvider>().SingleInstance();
        // ILevelRunCompletionProvider extends ILevelRecord, so both resolve to this one instance.
        builder.RegisterType<LevelRunCompletionProvider>().AsImplementedInterfaces().SingleInstance();
        builder.RegisterType<DungeonLevels>().As<IDungeonLevelProvider>().SingleInstance();
        builder.RegisterType<LevelRewardsProvider>().As<ILevelRewardsProvider>().SingleInstance();
        // The constructor looks up all its parameters at once, so the context is used only while
        // this lambda runs.
        builder.Register(c => new UpgradeLevels(c.Parameter<int>)).SingleInstance();
        builder.RegisterType<WhirlixStatsProvider>().As<IWhirlixStatsProvider>().SingleInstance();
        builder.RegisterType<IdleVisualLevelCounter>().As<IIdleVisualLevelCounter>().SingleInstance();
        builder.RegisterType<LevelRounds>().SingleInstance();
        builder.RegisterType<FirstLevelUpgradeTotal>().As<IFirstLevelUpgradeTotal>().SingleInstance();
        builder.RegisterType<LevelVariants>().SingleInstance();
        builder.RegisterType<SpinnerAbPartsResolver>().As<ISpinnerAbPartsResolver>().SingleInstance();
        builder.RegisterType<LevelAbEnvironmentResolver>().As<ILevelAbEnvironmentResolver>().SingleInstance();
        builder.RegisterType<FeatureDataSO>().SingleInstance();
        builder.RegisterType<GameLoopSettingsSO>().SingleInstance();
        builder.RegisterType<SavedProgress>().SingleInstance();
        builder.RegisterBuildCallback(static c => FollowLevel(c.Parameter<int>("CurrentLevelID"), c.Parameter<int>("carID")));
        builder.RegisterType<LevelAdvanceCoordinator>().SingleInstance();
        builder.RegisterType<LevelRequestProvider>().AsImplementedInterfaces().SingleInstance();
    }

    /// <summary>Analytics know the level by the name of what is driven there.</summary>
    private static void FollowLevel(GenericParameter<int> level, GenericParameter<int> shown)
    {
        // Copies one way only: another value written to "carID" lasts until the level changes
        // next.
        level.Changed += Copy;
        // Brings over the value that is there before any change is raised.
        Copy();

        void Copy() => shown.Value = level.Value;
    }

    /// <summary>Whole groups, since the way to the next level leads through the group.</summary>
    private static IReadOnlyList<LevelData> CreateRows(int levels)
    {
        // Rounds up: if Size were 5, 7 levels would give (7 + 4) / 5 = 2 groups, so rows 1 to 10,
        // the last three beyond the released levels.
        var groups = (levels + LevelGroups.Size - 1) / LevelGroups.Size;
        return [.. Enumerable.Range(1, groups * LevelGroups.Size).Select(static id => new LevelData(id))];
    }
}
