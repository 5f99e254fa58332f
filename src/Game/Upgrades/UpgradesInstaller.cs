using Autofac;
using Game.Economy;
using Game.Services;
using Kestrun.Whirlix.UpgradePresentation;
using Managers.Installer;
using QuarletSDK.ParameterSystem;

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
        builder.RegisterAssemblyTypes(typeof(UpgradesInstaller).Assembly)
            .AssignableTo<UpgradeFeedbackStep>().As<UpgradeFeedbackStep>().SingleInstance();
        builder.RegisterType<UpgradeFeedbackStepRegistry>().SingleInstance();
        builder.RegisterType<MilestoneScene>().SingleInstance();
        builder.RegisterType<UpgradePresentationSequencer>().SingleInstance();
        builder.RegisterType<UpgradePurchaseListener>().SingleInstance().AutoActivate();
        builder.RegisterType<DiamondPriceReset>().SingleInstance().AutoActivate();
        builder.Register(static c => new UpgradeAnalyticsListener(
            c.Resolve<UpgradeSales>(),
            c.Resolve<BoosterSales>(),
            c.Resolve<PurchaseReports>(),
            c.Parameter<string>("threeButtonUpgradeName"),
            c.Parameter<int>("threeButtonUpgradeNewLevel"))).SingleInstance().AutoActivate();
        builder.RegisterType<RewardedUpgradeAbProvider>().As<IRewardedUpgradeAbProvider>().SingleInstance();
    }
}
