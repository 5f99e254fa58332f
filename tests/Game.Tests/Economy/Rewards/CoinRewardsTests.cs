/*
 * Checks how coin amounts are computed and paid: the tripling by the timed boost, the reward sizes
 * that RewardScaler derives from upgrade prices, and how long a boost runs. The grant and duration
 * tests use the real AutoCoinX3Service, which reads static clocks, so they call StartClocks before
 * activating it. The scaler test needs no clock, because it takes TestBoost, a double switched by
 * hand.
 */
using Engine.Platform;
using Engine.Preferences;
using Game.Economy;
using IAP;
using OstrandSDK;
using Scriptables;
using Tickwell;

namespace Game.Tests.Economy;

public sealed class CoinRewardsTests : IDisposable
{
    private readonly TestWallet player = new();

    public void Dispose()
    {
        player.Dispose();
        StaticState.Reset();
    }

    /// <summary>
    /// Unboosted contexts pass the amount through: General keeps 120. Tripling also rounds, as 9.33
    /// gives 30 and not 27.99, and a negative amount ends at 0.
    /// </summary>
    [Theory]
    [InlineData(SoftCurrencyGrantContext.General, 120, 120)]
    [InlineData(SoftCurrencyGrantContext.RunEnd, 120, 360)]
    [InlineData(SoftCurrencyGrantContext.Chest, 120, 360)]
    [InlineData(SoftCurrencyGrantContext.RunEnd, 9.33, 30)]
    [InlineData(SoftCurrencyGrantContext.Chest, -5, 0)]
    public void A_boost_triples_what_runs_and_chests_give(SoftCurrencyGrantContext context, double amount, double granted)
    {
        StartClocks();
        var boost = new AutoCoinX3Service();
        boost.Activate(TimeSpan.FromHours(1));
        var service = new SoftCurrencyGrantService(boost, player.Wallet);

        Assert.Equal(granted, service.Compute(amount, context).GrantedAmount);
        // Compute only reports the amount; the balance moves when Grant is called.
        Assert.Equal(0, player.Wallet.Coins.Balance);
        service.Grant(amount, context);
        Assert.Equal(granted, player.Wallet.Coins.Balance);
    }

    /// <summary>
    /// The shop amount is the dearest price times ShopMoneyMultiplier: 2 × 2500 = 5000 and 2 × 30 =
    /// 60. With all prices at zero the shop gives 0, while chest and quest still give 20.
    /// </summary>
    [Theory]
    [InlineData(1000, 2500, 0, 5000, 2800, 1050)]
    [InlineData(10, 10, 0, 20, 20, 20)]
    [InlineData(25, 26, 30, 60, 65, 27)]
    [InlineData(0, 0, 0, 0, 20, 20)]
    public void Rewards_follow_the_prices_of_the_upgrades(
        double launcher, double whirlix, double income, double shop, double chest, double quest)
    {
        // The numeric value of the upgrade type is the index, so this order has to match the enum.
        double[] prices = [launcher, whirlix, income];
        var scaler = new RewardScaler(type => prices[(int)type], new GameSetttingsSO { ShopMoneyMultiplier = 2 }, new TestBoost());

        Assert.Equal((shop, chest, quest), (scaler.ShopMoneyAmount, scaler.IdleChestMoneyAmount, scaler.QuestMoneyAmount));
    }

    [Fact]
    public void A_second_boost_replaces_the_first()
    {
        var boost = new AutoCoinX3Service();
        Assert.False(boost.IsActive);

        StartClocks();
        boost.Activate(TimeSpan.FromHours(5));
        boost.Activate(TimeSpan.FromHours(2));
        // 5 hours followed by 2 leave 2, neither 7 nor 5. The range allows for the time that
        // passes between the two lines.
        Assert.InRange(boost.RemainingTime.TotalMinutes, 119, 120);
        boost.Activate(TimeSpan.Zero);
        // A zero duration does not end the boost but starts one of 24 hours.
        Assert.InRange(boost.RemainingTime.TotalHours, 23.9, 24);
    }

    private static void StartClocks()
    {
        var preferences = new PreferenceStore();
        Ostrand.Start(new ServerClock(DateTime.UtcNow), preferences);
        Stopwatch.Start(preferences);
    }
}

internal sealed class TestBoost : IAutoCoinX3Service
{
    public bool IsActive { get; set; }

    public TimeSpan RemainingTime => TimeSpan.Zero;

    public void Activate(TimeSpan duration) => IsActive = true;

    public TimeSpan DurationFor(IAPRewardMap reward) => TimeSpan.FromHours(reward.Quantity);

    /// <summary>
    /// Triples in every context and does not round, unlike the real service, which leaves General
    /// alone.
    /// </summary>
    public double ApplyMultiplier(double amount, SoftCurrencyGrantContext context) => IsActive ? amount * 3 : amount;
}
