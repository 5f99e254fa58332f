using Autofac;
using Game.Levels;
using Managers.Installer;

namespace Game.Economy;

public sealed class EconomyInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<LevelSettingsProvider>().As<ILevelSettingsProvider>().SingleInstance();
        builder.RegisterType<EconomyAbResolver>().As<IEconomyVariantResolver>().SingleInstance();
    }
}
