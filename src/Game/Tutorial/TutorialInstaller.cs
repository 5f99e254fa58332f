using Autofac;
using Managers.Installer;
using Tutorial.Managers;

namespace Tutorial;

public sealed class TutorialInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterType<TutorialManager>().SingleInstance().AutoActivate();
}
