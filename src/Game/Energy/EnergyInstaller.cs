using Autofac;
using Game.Economy;
using Kestrun.Whirlix;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using SpinnerEnergySystem.Configs;
using SpinnerEnergySystem.EnergyAb;

namespace SpinnerEnergySystem;

public sealed class EnergyInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<EnergyAbVariantResolver>().As<IEnergyAbVariantResolver>().SingleInstance();
        builder.Register(static c => new SpinnerEnergyManager(
            c.Resolve<GameWorld>(),
            c.Resolve<SpinnerEnergySystemConfig>(),
            c.Resolve<IEnergyAbVariantResolver>(),
            c.Parameter<int>("ReachedMaxLevelID"))).AsSelf().As<ILaunchEnergy>().SingleInstance().AutoActivate();
        builder.RegisterType<EnergyReward>().Keyed<IRewardGrant>(RewardType.Energy).SingleInstance();
    }
}
