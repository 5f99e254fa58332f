/*
 * Registers with Autofac what the end of a run needs, as one shared instance each, so that whoever
 * asks gets the same object with the same state.
 */
using Autofac;
using Kestrun.Whirlix;
using Managers.Installer;
using UI.Screens.Rewards.TripleItAb;

namespace Game.RunEnd;

public sealed class RunEndInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        // Found only by its interface: As replaces the registration under the class itself.
        builder.RegisterType<RunEndRewardCoordinator>().As<IRunEndRewardCoordinator>().SingleInstance();
        builder.RegisterType<StopScreenInterstitialGate>().SingleInstance();
        builder.RegisterType<ContinueInterstitialPlayer>().SingleInstance();
        builder.RegisterType<TripleItVariantResolver>().As<ITripleItVariantSource>().SingleInstance();
        builder.RegisterType<TripleItX6SessionTracker>().As<ITripleItX6SessionTracker>().SingleInstance();
        builder.RegisterType<TripleItOfferKindSelector>().SingleInstance();
        builder.RegisterType<TripleItBonus>().SingleInstance();
    }
}
