using Autofac;
using Managers.Ads;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using UI.Screens.Rewards;

namespace Kestrun.Whirlix;

public sealed class RunEndInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<RunEndRewardCoordinator>().As<IRunEndRewardCoordinator>().SingleInstance();
        builder.RegisterType<StopScreenInterstitialGate>().SingleInstance();
        builder.Register(static c => new ContinueInterstitialPlayer(
            c.Resolve<StopScreenInterstitialGate>(), c.Parameter<string>("adName"), c.Parameter<string>("adPlace"))).SingleInstance();
        builder.RegisterType<LevelRunCompletionProvider>().AsImplementedInterfaces().SingleInstance();
    }
}
