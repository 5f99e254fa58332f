/*
 * Registers the energy services as singletons, so that whoever asks for them shares one count.
 */
using Autofac;
using Game.Economy;
using Kestrun.Whirlix;
using Managers.Installer;
using SpinnerEnergySystem.EnergyAb;

namespace SpinnerEnergySystem;

public sealed class EnergyInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<EnergyAbVariantResolver>().As<IEnergyAbVariantResolver>().SingleInstance();
        // AutoActivate creates the manager together with the container, so its clock doesn't wait
        // for a first user.
        builder.RegisterType<SpinnerEnergyManager>().AsSelf().As<ILaunchEnergy>().SingleInstance().AutoActivate();
        builder.RegisterType<EnergyReward>().Keyed<IRewardGrant>(RewardType.Energy).SingleInstance();
    }
}
