using Autofac;
using Managers.Installer;
using SpinnerChest.Idle;

namespace SpinnerChest;

public sealed class ChestsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<IdleChestCooldownTimer>().As<IIdleChestCooldownTimer>().SingleInstance();
        builder.RegisterType<ChestAreaProxy>().AsSelf().As<IChestArea>().SingleInstance();
    }
}
