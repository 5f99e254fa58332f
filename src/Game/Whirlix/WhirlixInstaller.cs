/*
 * Registers with Autofac what a whirlix run asks and reports to, nearly all of it as single
 * instances that share their state between runs. WhirlixServices gathers many of these for a run
 * through its properties, while the analytics listener starts by itself with the container.
 */
using Autofac;
using Kestrun.Whirlix.Surface;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>What the whirlix and its launcher ask for.</summary>
public sealed class WhirlixInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        // Autofac fills the properties whose type it can resolve and leaves the others null. A
        // service registered here under the wrong interface therefore raises no error; the run
        // just goes without it.
        builder.RegisterType<WhirlixServices>().PropertiesAutowired().SingleInstance();
        builder.RegisterType<LaunchPowerEvaluator>().As<ILaunchPowerEvaluator>().SingleInstance();
        builder.RegisterType<WhirlixLaunchDisplayProvider>().As<IWhirlixLaunchDisplayProvider>().SingleInstance();
        builder.RegisterType<WhirlixSpinDisplayProvider>().As<IWhirlixSpinDisplayProvider>().SingleInstance();
        builder.RegisterType<UpgradeablePartsProfileProvider>().As<IUpgradeablePartsProfileProvider>().SingleInstance();
        builder.RegisterType<WhirlixSurfaceSamplerFactory>().As<IWhirlixSurfaceSamplerFactory>().SingleInstance();
        builder.RegisterType<WhirlixTerrainDynamicFrictionResolver>().As<IWhirlixTerrainDynamicFrictionResolver>().SingleInstance();
        builder.RegisterType<WhirlixStoppedFrictionCalculator>().As<IWhirlixStoppedFrictionCalculator>().SingleInstance();
        builder.RegisterType<MovementAbSettingsResolver>().As<IMovementAbSettingsResolver>().SingleInstance();
        builder.RegisterType<SteerInputRampSettingsProvider>().As<ISteerInputRampSettingsProvider>().SingleInstance();
        builder.RegisterType<PlayerBoostProvider>().As<IPlayerBoostProvider>().SingleInstance();
        builder.RegisterType<RunStatChannels>().As<IRunStatChannels>().SingleInstance();
        builder.RegisterType<RunDiamondCounter>().As<IRunDiamondCounter>().SingleInstance();
        builder.RegisterType<MaxDistanceFlagStore>().AsImplementedInterfaces().SingleInstance();
        builder.RegisterType<MaxDistanceTracker>().As<IMaxDistanceTracker>().SingleInstance();
        // Built by hand, since it takes a named parameter and a method as a callback. The callback
        // stays bound to the provider resolved at that moment.
        builder.Register(c => new DistanceMilestoneTracker(
            c.Parameter<int>("RunMilestoneId"), c.Resolve<IWhirlixStatsProvider>(),
            c.Resolve<ILevelDatabaseProvider>().SaveCurrentLevelProgress)).SingleInstance();
        // Not shared: each resolve makes a new one.
        builder.RegisterType<WhirlixRunAnalyticsValues>();
        // Created as the container is built, without waiting for somebody to resolve it.
        builder.RegisterType<WhirlixRunAnalyticsListener>().SingleInstance().AutoActivate();
    }
}
