/*
 * Registers one tutorial manager for the whole game and builds it with the container, so it hears
 * game events before anything resolves it.
 */
using Autofac;
using Managers.Installer;
using Tutorial.Managers;
using Tutorial.Scriptables;

namespace Tutorial;

public sealed class TutorialInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<TutorialManager>().SingleInstance().AutoActivate();
        builder.Register<ITutorialConditions>(static c => c.Resolve<TutorialConditionDataSO>());
    }
}
