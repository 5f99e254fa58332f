using Autofac;
using Managers.Installer;

namespace SpinnerChest;

public sealed class ChestsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterType<IdleChestCooldownTimer>().As<IIdleChestCooldownTimer>().SingleInstance();
}
