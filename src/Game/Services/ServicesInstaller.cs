using Autofac;
using BrenvicV3;
using Managers.Ads;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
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
        builder.Register(static c => new PurchaseReports(
            c.Parameter<string>("transactionProductName"),
            c.Parameter<string>("transactionScreen"),
            c.Parameter<string>("transactionCurrency"),
            c.Parameter<float>("transactionSpent"))).SingleInstance();
        builder.Register(static c => MakeAdvertAnalytics(c, c.Resolve<GameWorld>().Get<ServiceAddresses>())).SingleInstance().AutoActivate()
            .OnActivated(static made => AdService.Start(made.Instance, made.Context.Resolve<IAdIntervalResolver>()));
        builder.RegisterType<AnalyticsContainer>().SingleInstance().AutoActivate()
            .OnActivated(static made => BrenvicAPI.GetParametersForEvent = made.Instance.GetParametersForEvent);
    }

    private static AdvertAnalytics MakeAdvertAnalytics(IComponentContext c, ServiceAddresses installation) => new(
        c.Parameter<string>("adName"),
        c.Parameter<string>("adPlace"),
        c.Parameter<string>("adNetwork"),
        c.Parameter<double>("adRevenue"),
        c.Parameter<double>("cumulativeAdRevenue"))
    {
        Interstitials = new AdvertStory(
            "intAdStart",
            "intAdComp",
            c.Parameter<int>("sessionInterstitialCount"),
            c.Parameter<int>("totalInterstitialCount"),
            installation.InterstitialToken),
        Rewarded = new AdvertStory(
            "rwAdStart", "rwAdComp", c.Parameter<int>("sessionRewardedCount"), c.Parameter<int>("totalRewardedCount"), installation.RewardedToken),
    };
}
