/*
 * Grants rewards through RewardFactory in a running game and compares everything the player then
 * owns. Give pays one reward, and Owned turns balances, timers, energy and chests into a single
 * string, so a reward that touches something else as well fails its test. Tests that compare that
 * string call Prepare first, which brings the player to an empty start. Other tests cover bundles,
 * scaled coin amounts, boost hours and refused types.
 */
using System.Globalization;
using Boosters;
using Game.Core;
using Game.Economy;
using IAP;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using SpinnerChest;
using SpinnerEnergySystem;
using Tickwell;

namespace Game.Tests.Economy;

public sealed class RewardFactoryTests : IDisposable
{
    private readonly TestScreens game = new();

    /// <summary>
    /// Looked up on each use, so it comes from the game that the current test has started.
    /// </summary>
    private static RewardFactory Rewards => TestGame.Service<RewardFactory>();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The rows also fix the rounding. Energy goes to the nearest whole number with halves to the
    /// even one (2.5 gives 2, 3.5 gives 4), whereas chests are cut off (2.9 gives two). 1e9 + 1
    /// does not fit a float, so that row fails if coins lose precision on the way. The last three
    /// types are accepted without an error but change nothing listed in Owned.
    /// </summary>
    [Theory]
    [InlineData(RewardType.Gold, 12, "12 diamonds")]
    [InlineData(RewardType.Money, 1e9 + 1, "1000000001 coins")]
    [InlineData(RewardType.Wrench, 2, "2 wrenches")]
    [InlineData(RewardType.Wrench, -2, "")]
    [InlineData(RewardType.UpgradeCurrency, 30, "30 bolts")]
    [InlineData(RewardType.X2Timer, 60, "x2 for 60 min")]
    [InlineData(RewardType.X5Timer, 10, "x5 for 10 min")]
    [InlineData(RewardType.AutoCoinX3, 1.5, "x3 coins for 90 min")]
    [InlineData(RewardType.Energy, 2.5, "2 energy")]
    [InlineData(RewardType.Energy, 3.5, "4 energy")]
    [InlineData(RewardType.Energy, 0.4, "")]
    [InlineData(RewardType.ChestCommon, 1, "COMMON")]
    [InlineData(RewardType.ChestRare, 1, "RARE")]
    [InlineData(RewardType.ChestEpic, 2.9, "EPIC, EPIC")]
    [InlineData(RewardType.ChestLegendary, 1, "LEGENDARY")]
    [InlineData(RewardType.ChestMythic, -1, "")]
    [InlineData(RewardType.X2AllProfit, 60, "")]
    [InlineData(RewardType.EpicItem, 1, "")]
    [InlineData(RewardType.PitStopCurrency, 5, "")]
    public void Each_reward_changes_only_what_it_is_about(RewardType type, double quantity, string owned)
    {
        Prepare();
        Give(type, quantity);

        Assert.Equal(owned, Owned());
    }

    /// <summary>
    /// 30 then 10 gives 40 minutes when times add up, else the 10 of the later grant. AutoCoinX3
    /// counts in hours, so the same numbers become 40 × 60 = 2400 or 600 minutes.
    /// </summary>
    [Theory]
    [InlineData(true, "x2 for 40 min, x3 coins for 2400 min")]
    [InlineData(false, "x2 for 10 min, x3 coins for 600 min")]
    public void A_timer_that_is_given_again_adds_up_or_starts_afresh(bool addsUp, string owned)
    {
        // With two dollar signs single braces are plain JSON, and only the doubled ones insert a
        // value.
        game.ReadAnew("GameSettings/GameSettings", $$"""{ "boostTimesAddUp": {{(addsUp ? "true" : "false")}} }""");
        Prepare();
        foreach (var type in (RewardType[])[RewardType.X2Timer, RewardType.AutoCoinX3])
        {
            Give(type, 30);
            Give(type, 10);
        }

        Assert.Equal(owned, Owned());
    }

    [Fact]
    public void A_bundle_gives_all_that_it_lists_or_nothing()
    {
        var bundle = new IAPReward
        {
            Price = 5,
            Rewards =
            [
                new IAPRewardMap { RewardType = RewardType.Gold, Quantity = 12 },
                new IAPRewardMap { RewardType = RewardType.Wrench, Quantity = 2 },
            ],
        };
        List<string> steps = [];
        // Owned is read inside the callbacks, which shows their order: prepare runs before
        // anything is given, complete after all of it. The price of 5 is not taken here, as all 12
        // diamonds remain.
        bundle.PurchasePrepareAction = () => steps.Add(Owned());
        bundle.PurchaseCompleteAction = () => steps.Add(Owned());
        Prepare();
        game.Do(() => bundle.OnPurchaseComplete(Rewards));
        Assert.Equal(["", "12 diamonds, 2 wrenches"], steps);

        // The unknown reward stands last, so giving the rewards one by one until the error would
        // leave extra diamonds and wrenches behind. The copy keeps both callbacks, and the
        // unchanged step count shows that neither ran. The 12 diamonds would cover the price, so
        // their number also shows that nothing was charged.
        var broken = bundle with { Rewards = [.. bundle.Rewards, new IAPRewardMap { RewardType = RewardType.None }] };
        Assert.Throws<ArgumentOutOfRangeException>(() => TestGame.Service<RewardSales>().TryBuy(broken, "shop"));
        Assert.Throws<InvalidOperationException>(() => TestGame.Service<RewardSales>().TryBuy(bundle with { Rewards = [] }, "shop"));
        Assert.Equal(("12 diamonds, 2 wrenches", 2), (Owned(), steps.Count));
    }

    [Fact]
    public void Coins_without_an_amount_of_their_own_follow_the_prices_of_the_upgrades()
    {
        var amount = TestGame.Service<IRewardScaler>().ShopMoneyAmount;
        // Without OverrideAmount the quantity of 1 is not the number of coins; the scaler's shop
        // amount is paid instead. The check that this amount exceeds 1 keeps the two cases apart.
        game.Do(() => new IAPRewardMap { RewardType = RewardType.Money, Quantity = 1 }.Grant(Rewards));

        Assert.True(amount > 1);
        Assert.Equal(amount, TestGame.Service<CurrencyWallet>().Coins.Balance);
    }

    /// <summary>
    /// Zero and infinity both fall back to 24 hours, and the label shows the same figure as the
    /// boost that was started.
    /// </summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(0, 24)]
    [InlineData(double.PositiveInfinity, 24)]
    public void The_boost_for_coins_lasts_as_many_hours_as_its_quantity(double quantity, double hours)
    {
        var boost = TestGame.Service<IAutoCoinX3Service>();
        game.RunUntil(() => Tickwell.Stopwatch.IsInitialized);
        var reward = new IAPRewardMap { RewardType = RewardType.AutoCoinX3, Quantity = quantity };
        game.Do(() => reward.Grant(Rewards));

        // A tenth of an hour, six minutes, is allowed for time that passes during the test.
        Assert.InRange(boost.RemainingTime.TotalHours, hours - 0.1, hours);
        Assert.Equal($"{hours}h", TestGame.Service<IRewardScaler>().LabelOf(new IAPReward { Rewards = [reward] }));
    }

    [Fact]
    public void What_nobody_gives_is_refused_by_its_name()
    {
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => Rewards.Create(RewardType.None));
        Assert.Equal(("rewardType", RewardType.None), (error.ParamName, error.ActualValue));
    }

    /// <summary>The player has nothing at all, and energy counts.</summary>
    private void Prepare()
    {
        // Energy is counted at this level; for a player who has reached only level 1 launches are
        // free.
        ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = 3;
        game.RunUntil(() => Stopwatch.IsInitialized);
        game.RunFrames(70);
        // Owned lists every amount that is not zero, so leftover energy would turn up in each
        // expected string. It is cleared last, after the frames have run.
        game.Do(TestGame.Service<SpinnerEnergyManager>().ResetToZero);
    }

    /// <summary>
    /// OverrideAmount makes the quantity count as it stands, so Money pays exactly that many coins
    /// instead of a scaled amount.
    /// </summary>
    private void Give(RewardType type, double quantity) =>
        game.Do(() => new IAPRewardMap { RewardType = type, Quantity = quantity, OverrideAmount = true }.Grant(Rewards));

    /// <summary>
    /// The order of this list is the order in the expected strings, with chests at the end. Minutes
    /// are rounded up, so a 60 minute timer still reads 60 after a few seconds have gone.
    /// </summary>
    private static string Owned()
    {
        var wallet = TestGame.Service<CurrencyWallet>();
        var boosts = TestGame.Service<BoostManager>();
        (double Amount, string Format)[] all =
        [
            (wallet.Diamonds.Balance, "{0} diamonds"),
            (wallet.Coins.Balance, "{0} coins"),
            (wallet.Wrenches.Balance, "{0} wrenches"),
            (wallet.UpgradeCurrency.Balance, "{0} bolts"),
            (MinutesOf(BoostType.ProfitX2), "x2 for {0} min"),
            (MinutesOf(BoostType.ProfitX5), "x5 for {0} min"),
            (Math.Ceiling(TestGame.Service<IAutoCoinX3Service>().RemainingTime.TotalMinutes), "x3 coins for {0} min"),
            (TestGame.Service<SpinnerEnergyManager>().CurrentSegments, "{0} energy"),
        ];
        // Only zeros are dropped, so an empty string means that nothing is owned, and a balance
        // that fell below zero would show.
        return string.Join(", ", all
            .Where(static part => part.Amount != 0)
            .Select(static part => string.Format(CultureInfo.InvariantCulture, part.Format, part.Amount))
            .Concat(TestGame.Service<SpinnerChestManager>().Chests.Select(static chest => $"{chest}")));

        // A timer that is not running counts as 0 and so disappears from the list.
        double MinutesOf(BoostType type) => boosts.TryGetRemaining(type, out var remaining) ? Math.Ceiling(remaining.TotalMinutes) : 0;
    }
}
