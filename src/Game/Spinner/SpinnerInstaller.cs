/*
 * Registers three services with Autofac, each created once per container and then shared.
 */
using Autofac;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Installer;

namespace Kestrun.Whirlix;

/// <summary>What the whirlix and its launcher ask for.</summary>
public sealed class SpinnerInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        // Autofac fills settable properties whose types are registered and leaves the others as
        // they are.
        builder.RegisterType<WhirlixServices>().PropertiesAutowired().SingleInstance();
        builder.RegisterType<LaunchPowerEvaluator>().As<ILaunchPowerEvaluator>().SingleInstance();
        builder.RegisterType<UpgradeablePartsProfileProvider>().As<IUpgradeablePartsProfileProvider>().SingleInstance();
    }
}
