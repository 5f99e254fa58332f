/*
 * Registers each set of console options as a single instance of one shared interface, which
 * DebugConsole resolves as a sequence to let them add their entries in turn.
 */
using Autofac;
using Managers.Installer;

namespace Game.Debug.Commands;

public sealed class CommandsInstaller : ServiceInstaller
{
    /// <summary>The console shows them in this order.</summary>
    protected override void Load(ContainerBuilder builder)
    {
        // Autofac resolves such a sequence in the order of registration.
        builder.RegisterType<DebugConsoleOptions>().As<IConsoleOptions>().SingleInstance();
        builder.RegisterType<ToolOptions>().As<IConsoleOptions>().SingleInstance();
        builder.RegisterType<RunOptions>().As<IConsoleOptions>().SingleInstance();
        builder.RegisterType<QualityOptions>().As<IConsoleOptions>().SingleInstance();
        builder.RegisterType<AdvertOptions>().As<IConsoleOptions>().SingleInstance();
    }
}
