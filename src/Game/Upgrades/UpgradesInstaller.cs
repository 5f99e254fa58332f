/*
 * Registers the upgrade services with Autofac, each as a single instance that its users share.
 * Those without AutoActivate are created when something first resolves them.
 */
using Autofac;
using Kestrun.Whirlix.UpgradePresentation;
using Managers.Installer;

namespace Game.Upgrades;

public sealed class UpgradesInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<UpgradePartDisplayNames>().As<IUpgradePartDisplayNames>().SingleInstance();
        builder.RegisterType<UpgradeDeviceMotions>().SingleInstance();
        builder.RegisterType<UpgradePresentationCameraDirector>().SingleInstance();
        builder.RegisterType<PresentationStage>().SingleInstance();
        builder.RegisterType<MilestonePartApplier>().SingleInstance();
        // Finds the feedback steps by their base type, so a new concrete one in this assembly is
        // registered without a line of its own here.
        builder.RegisterAssemblyTypes(typeof(UpgradesInstaller).Assembly)
            .AssignableTo<UpgradeFeedbackStep>().As<UpgradeFeedbackStep>().SingleInstance();
        builder.RegisterType<UpgradeFeedbackStepRegistry>().SingleInstance();
        builder.RegisterType<MilestoneScene>().SingleInstance();
        builder.RegisterType<UpgradePresentationSequencer>().SingleInstance();
        // AutoActivate creates the instance as soon as the container is built, without waiting for
        // another service to ask for it.
        builder.RegisterType<UpgradePurchaseListener>().SingleInstance().AutoActivate();
        builder.RegisterType<DiamondPriceReset>().SingleInstance().AutoActivate();
        builder.RegisterType<UpgradeAnalyticsListener>().SingleInstance().AutoActivate();
        builder.RegisterType<RewardedUpgradeAbProvider>().As<IRewardedUpgradeAbProvider>().SingleInstance();
    }
}
