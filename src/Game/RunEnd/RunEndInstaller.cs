using Autofac;
using Managers.Installer;

namespace Kestrun.Whirlix;

public sealed class RunEndInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<RunEndRewardCoordinator>().As<IRunEndRewardCoordinator>().SingleInstance();
        builder.RegisterType<LevelRunCompletionProvider>().AsImplementedInterfaces().SingleInstance();
    }
}
