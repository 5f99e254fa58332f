using Game.Core;
using Game.Economy;
using IAP;

namespace Game.Tests.Economy;

[Collection("Static game state")]
public sealed class RewardFactoryTests : IDisposable
{
    private readonly TestScreens game = new();

    private static RewardFactory Rewards => TestGame.Service<RewardFactory>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_bundle_gives_all_that_it_lists()
    {
        var bundle = new IAPReward
        {
            Rewards =
            [
                new IAPRewardMap { RewardType = RewardType.Gold, Quantity = 12 },
                new IAPRewardMap { RewardType = RewardType.Wrench, Quantity = 2 },
                new IAPRewardMap { RewardType = RewardType.UpgradeCurrency, Quantity = 30 },
                new IAPRewardMap { RewardType = RewardType.Money, Quantity = 1e9 + 1, OverrideAmount = true },
            ],
        };
        game.Do(() => bundle.OnPurchaseComplete(Rewards));

        var wallet = TestGame.Service<CurrencyWallet>();
        Assert.Equal(
            (12, 2, 30, 1e9 + 1), (wallet.Gold.Balance, wallet.Wrenches.Balance, wallet.UpgradeCurrency.Balance, wallet.Money.Balance));
        Assert.Equal((RewardType.Gold, 12), (bundle.FirstRewardType, bundle.GetQuantity()));
    }

    [Fact]
    public void Coins_without_an_amount_of_their_own_follow_the_prices_of_the_upgrades()
    {
        var amount = TestGame.Service<IRewardScaler>().ShopMoneyAmount;
        game.Do(() => new IAPRewardMap { RewardType = RewardType.Money, Quantity = 1 }.Grant(Rewards));

        Assert.True(amount > 1);
        Assert.Equal(amount, TestGame.Service<CurrencyWallet>().Money.Balance);
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(0, 24)]
    [InlineData(double.PositiveInfinity, 24)]
    public void The_boost_for_coins_lasts_as_many_hours_as_its_quantity(double quantity, double hours)
    {
        var boost = TestGame.Service<IAutoCoinX3Service>();
        game.RunUntil(() => Tickwell.Stopwatch.IsInitialized);
        game.Do(() => new IAPRewardMap { RewardType = RewardType.AutoCoinX3, Quantity = quantity }.Grant(Rewards));

        Assert.InRange(boost.RemainingTime.TotalHours, hours - 0.1, hours);
    }

    [Fact]
    public void What_nobody_gives_is_refused_by_its_name()
    {
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => Rewards.Create(RewardType.None));
        Assert.Equal(("rewardType", RewardType.None), (error.ParamName, error.ActualValue));
    }
}
