/*
 * Fills the game's container with what it knows of remote values, experiments, adverts, purchases
 * and analytics, so that others get them by injection. Types that nobody may ask for are activated
 * with the container, and two of them are passed on at that moment to code that is reached through
 * static members.
 */
using Autofac;
using BrenvicV3;
using Managers.Ads;
using Managers.Installer;
using RemoteConfig;
using Utilities;

namespace Game.Services;

/// <summary>What the game knows of the maker's services.</summary>
public sealed class ServicesInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<RemoteConfigService>().As<IRemoteConfig>().SingleInstance();
        builder.RegisterType<ExperimentService>().As<IExperiments>().SingleInstance();
        builder.RegisterType<AdIntervalResolver>().As<IAdIntervalResolver>().SingleInstance();
        builder.RegisterType<AdvertSupply>().SingleInstance();
        builder.RegisterType<PurchaseReports>().SingleInstance();
        builder.RegisterType<FirstBootFlagResetter>().SingleInstance().AutoActivate();
        RegisterModule<ServiceAddresses>(builder);
        builder.RegisterType<AdvertAnalytics>().SingleInstance().AutoActivate()
            .OnActivated(static made => AdService.Start(made.Instance, made.Context.Resolve<IAdIntervalResolver>()));
        // From here on BrenvicAPI asks this one instance for an event's parameters.
        builder.RegisterType<AnalyticsContainer>().SingleInstance().AutoActivate()
            .OnActivated(static made => BrenvicAPI.GetParametersForEvent = made.Instance.GetParametersForEvent);
    }
}
