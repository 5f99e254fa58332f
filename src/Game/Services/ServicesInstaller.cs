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
        builder.Register(static c => new PurchaseReports(
            c.Parameter<string>("transactionProductName"),
            c.Parameter<string>("transactionScreen"),
            c.Parameter<string>("transactionCurrency"),
            c.Parameter<float>("transactionSpent"))).SingleInstance();
        builder.RegisterType<AnalyticsContainer>().SingleInstance().AutoActivate()
            .OnActivated(static made => BrenvicAPI.GetParametersForEvent = made.Instance.GetParametersForEvent);
    }
}
