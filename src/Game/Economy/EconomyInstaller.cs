/*
 * Registers the economy's services with Autofac, each as a single instance, so that everything
 * resolved from the container shares the same balances, boosts and counters. Load covers the
 * services themselves, then LoadRewards maps reward types to the grants that pay them out, and
 * LoadFly adds what moves icons to counters.
 */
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
        // AutoActivate creates it when the container is built, not when something first asks for
        // it.
        builder.RegisterType<CurrencyWallet>().SingleInstance().AutoActivate();
        builder.RegisterType<CoinRevaluation>().SingleInstance().AutoActivate();
        builder.RegisterType<UpgradeSales>().SingleInstance();
        builder.RegisterType<UpgradeFactors>().SingleInstance().AutoActivate();
        // Both registrations lead to the same instance, so a reset through INewLevelReset reaches
        // the counter that others resolve by its class.
        builder.RegisterType<ThreeButtonDiamondCounter>().AsSelf().As<INewLevelReset>().SingleInstance();
        builder.RegisterType<BoosterUpgradeCounter>().AsSelf().As<INewLevelReset>().SingleInstance();
        builder.RegisterType<BoosterSales>().SingleInstance();
        builder.RegisterType<AutoCoinX3Service>().As<IAutoCoinX3Service>().SingleInstance();
        builder.RegisterType<BoostManager>().SingleInstance().AutoActivate();
        builder.RegisterType<RewardTimes>().SingleInstance();
        builder.RegisterType<SoftCurrencyGrantService>().As<ISoftCurrencyGrantService>().SingleInstance();
        // Built by hand because it takes the method PriceOf as a delegate, not the UpgradeSales
        // that owns it.
        builder.Register(static c => new RewardScaler(
                c.Resolve<UpgradeSales>().PriceOf,
                c.Resolve<GameSetttingsSO>(),
                c.Resolve<IAutoCoinX3Service>(),
                c.Resolve<ILevelSettingsProvider>()))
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
        Bind<MoneyReward>(RewardType.Money);
        // Each pass has its own currency variable, so each lambda keeps its own. The wallet is
        // asked only when the grant is first resolved, and has to know the currency by then.
        foreach (var currency in (RewardType[])[RewardType.Gold, RewardType.Wrench, RewardType.UpgradeCurrency])
            builder.Register(c => new CurrencyReward(c.Resolve<CurrencyWallet>().Find(currency)!)).Keyed<IRewardGrant>(currency).SingleInstance();

        // One TimerReward serves these three types, which works because it reads boost type and
        // minutes from the reward it is handed.
        Bind<TimerReward>(RewardType.X2Timer, RewardType.X5Timer, RewardType.X2AllProfit);
        Bind<AutoCoinX3Reward>(RewardType.AutoCoinX3);
        Bind<PitStopCurrencyReward>(RewardType.PitStopCurrency);
        Bind<RaceEventCurrencyReward>(RewardType.RaceEventCurrency);
        Bind<ItemReward>(RewardType.CommonItem, RewardType.RareItem, RewardType.EpicItem, RewardType.LegendaryItem);

        void Bind<T>(params RewardType[] rewards) where T : IRewardGrant
        {
            // The type is registered once and gets a key for each reward, so the keys share one
            // instance. Registering inside the loop would make one for each key.
            var grant = builder.RegisterType<T>().SingleInstance();
            foreach (var reward in rewards)
                grant.Keyed<IRewardGrant>(reward);
        }
    }

    private static void LoadFly(ContainerBuilder builder)
    {
        builder.RegisterType<CurrencyUIRegistry>().SingleInstance();
        // Has to be shared: CurrencyFlyActionHandler announces amounts here, and CurrencyCounter
        // subtracts them from the balance it shows.
        builder.RegisterType<IncomingRewards>().SingleInstance();
        builder.RegisterType<CurrencyFlyAnimatorService>().SingleInstance();
        builder.RegisterType<CurrencyTransfer>().SingleInstance();
        builder.RegisterType<CurrencyFlyQueueManager>().SingleInstance();
    }
}
