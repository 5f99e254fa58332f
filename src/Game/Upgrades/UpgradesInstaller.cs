using Autofac;
using Managers.Installer;
using QuarletSDK.ParameterSystem;

namespace Kestrun.Whirlix.UpgradePresentation;

public sealed class UpgradesInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<UpgradePartDisplayNames>().As<IUpgradePartDisplayNames>().SingleInstance();
        builder.RegisterType<UpgradePurchaseListener>().SingleInstance().AutoActivate();
        builder.RegisterType<DiamondPriceReset>().SingleInstance().AutoActivate();
        builder.Register(static c => new UpgradeAnalyticsValues(
            c.Parameter<string>("threeButtonUpgradeName"),
            c.Parameter<int>("threeButtonUpgradeNewLevel"),
            c.Parameter<string>("transactionProductName"),
            c.Parameter<string>("transactionScreen"),
            c.Parameter<string>("transactionCurrency"),
            c.Parameter<float>("transactionSpent")));
        builder.RegisterType<UpgradeAnalyticsListener>().SingleInstance().AutoActivate();
        builder.RegisterType<DebugUpgradeListener>().SingleInstance().AutoActivate();
    }
}
