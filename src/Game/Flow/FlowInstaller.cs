/*
 * Registers one shared instance of each type with the container; the two with AutoActivate are
 * created as soon as it is built, before anybody asks.
 */
using Autofac;
using Managers.Installer;
using UI.Screens;

namespace Game.Flow;

public sealed class FlowInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<LevelAdvanceTransitionRunner>().SingleInstance();
        builder.RegisterType<FirstBootRenderWarmup>().SingleInstance();
        builder.RegisterType<BootHitchMonitor>().SingleInstance().AutoActivate();
        builder.RegisterType<SavedGameNotice>().SingleInstance().AutoActivate();
    }
}
