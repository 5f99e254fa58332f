using Autofac;
using Managers.Installer;

namespace Kestrun.Whirlix.UpgradePresentation;

public sealed class UpgradesInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<UpgradePartDisplayNames>().As<IUpgradePartDisplayNames>().SingleInstance();
        builder.RegisterType<UpgradePurchaseListener>().SingleInstance().AutoActivate();
        builder.RegisterType<DiamondPriceReset>().SingleInstance().AutoActivate();
    }
}
