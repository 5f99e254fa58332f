using Autofac;
using Managers.Installer;

namespace Game.Interruptions;

/// <summary>When one may tell the player something, or ask for something, on the idle screen.</summary>
public sealed class InterruptionsInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterType<IdlePause>().SingleInstance();
}
