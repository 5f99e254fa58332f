using Autofac;
using Game.Levels;
using IAP;
using IAP.Shop;
using Managers.Installer;
using Scriptables;
using UI.Animation.Currency;

namespace Game.Economy;

public sealed class EconomyInstaller : ServiceInstaller
{
    protected override void Load(ContainerBuilder builder)
    {
        builder.RegisterType<LevelSettingsProvider>().As<ILevelSettingsProvider>().SingleInstance();
        builder.RegisterType<EconomyAbResolver>().As<IEconomyVariantResolver>().SingleInstance();
        builder.RegisterType<CurrencyWallet>().SingleInstance().AutoActivate();
        builder.RegisterType<UpgradeSales>().SingleInstance();
        builder.RegisterType<UpgradeFactors>().SingleInstance().AutoActivate();
        builder.RegisterType<ThreeButtonDiamondCounter>().AsSelf().As<INewLevelReset>().SingleInstance();
        builder.RegisterType<BoosterUpgradeCounter>().AsSelf().As<INewLevelReset>().SingleInstance();
        builder.RegisterType<BoosterSales>().SingleInstance();
        builder.RegisterType<AutoCoinX3Service>().As<IAutoCoinX3Service>().SingleInstance();
        builder.RegisterType<BoostManager>().SingleInstance().AutoActivate();
        builder.RegisterType<RewardTimes>().SingleInstance();
        builder.RegisterType<SoftCurrencyGrantService>().As<ISoftCurrencyGrantService>().SingleInstance();
        builder.Register(static c => new RewardScaler(c.Resolve<UpgradeSales>().PriceOf, c.Resolve<GameSetttingsSO>()))
            .As<IRewardScaler>().SingleInstance();
        builder.RegisterType<RewardSales>().SingleInstance();
        builder.RegisterType<PurchaseContext>().As<IPurchaseContext>().SingleInstance();
        builder.RegisterType<ShopDailyStore>().SingleInstance();
        LoadRewards(builder);
        LoadFly(builder);
    }

    private static void LoadRewards(ContainerBuilder builder)
    {
        builder.RegisterType<RewardFactory>().SingleInstance();
        builder.RegisterType<MoneyReward>().Keyed<IRewardGrant>(RewardType.Money).SingleInstance();
        foreach (var currency in (RewardType[])[RewardType.Gold, RewardType.Wrench, RewardType.UpgradeCurrency])
            builder.Register(c => new CurrencyReward(c.Resolve<CurrencyWallet>().Find(currency)!)).Keyed<IRewardGrant>(currency).SingleInstance();

        builder.RegisterType<TimerReward>().Keyed<IRewardGrant>(RewardType.X2Timer).Keyed<IRewardGrant>(RewardType.X5Timer).SingleInstance();
        builder.RegisterType<AutoCoinX3Reward>().Keyed<IRewardGrant>(RewardType.AutoCoinX3).SingleInstance();
    }

    private static void LoadFly(ContainerBuilder builder)
    {
        builder.RegisterType<CurrencyUIRegistry>().SingleInstance();
        builder.RegisterType<IncomingRewards>().SingleInstance();
        builder.RegisterType<CurrencyFlyAnimatorService>().SingleInstance();
        builder.RegisterType<CurrencyTransfer>().SingleInstance();
        builder.RegisterType<CurrencyFlyQueueManager>().SingleInstance();
    }
}
