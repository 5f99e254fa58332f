using Autofac;
using Managers.Installer;

namespace Game.Debug.Commands;

public sealed class CommandsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) =>
        builder.RegisterType<DebugConsoleOptions>().SingleInstance().OnActivated(static made => made.Instance.Register());
}
