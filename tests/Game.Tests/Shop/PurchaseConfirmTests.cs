/*
 * Works the popup that confirms a purchase by clicks, taps and keys, and checks wallet, reports,
 * texts and whether it closes. Each test begins with 120 diamonds. Offer puts a product into the
 * purchase context and opens the popup on it; AddCounters builds the counters and the source from
 * which bought coins fly.
 */
using BrenvicV3;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.UI;
using IAP;
using UI.Animation.Currency;
using UI.Screens;

namespace Game.Tests.Shop;

public sealed class PurchaseConfirmTests : IDisposable
{
    /// <summary>
    /// The quantity of 1 is not the number of coins: the tests expect the ShopMoneyAmount of the
    /// reward scaler for it.
    /// </summary>
    private static readonly IAPReward CoinPack = new()
    {
        ItemSprite = "coin-pile", Price = 50, AnalyticParameterName = "coinPack",
        Rewards = [new IAPRewardMap { RewardType = RewardType.Money, Quantity = 1 }],
    };

    private readonly TestScreens game = new();
    /// <summary>
    /// Fields are set in the order in which they stand, so the game above runs before its services
    /// are asked for.
    /// </summary>
    private readonly Currency diamonds = TestGame.Service<CurrencyWallet>().Diamonds;
    private readonly Currency coins = TestGame.Service<CurrencyWallet>().Coins;

    /// <summary>
    /// Enough to pay 50 twice, so a purchase that goes through twice shows up as 20 left instead of
    /// 70.
    /// </summary>
    public PurchaseConfirmTests() => game.Do(() => diamonds.Add(120));

    public void Dispose() => game.Dispose();

    [Fact]
    public void Coins_are_paid_reported_and_given_once_as_shown_and_fly_to_their_counter()
    {
        List<string> reports = [];
        BrenvicAPI.OnEventTrack += (name, values) => reports.Add($"{name} {string.Join(' ', values.Values)}");
        game.RunFrames(70);
        // Drops the events of the start, so that only those of the purchase are compared.
        reports.Clear();
        // Read before the purchase, so popup, wallet and counter are all held to the same figure.
        var amount = TestGame.Service<IRewardScaler>().ShopMoneyAmount;
        var balances = AddCounters(out var fly);
        var popup = Offer(CoinPack, fly);
        Assert.Equal((NumberFormatter.Format(amount), true), (popup.Quantity.Number.Text, popup.Quantity.Icon.Object.IsActive));
        Assert.Equal("50", popup.Tag.Object.GetAllInChildren<Label>().Single().Text);

        game.Do(popup.Purchase.Click);
        game.Do(popup.Purchase.Click);
        Assert.Equal((70, amount), (diamonds.Balance, coins.Balance));
        Assert.Equal(["transComp coinPack shop 50 gold"], reports.Where(report => report.StartsWith("transComp", StringComparison.Ordinal)));
        // The wallet has the coins at once, but the counter still shows 0 because they are on
        // their way to it.
        Assert.Equal((ScreenType.None, "0"), (GameEvents.CurrentPopup, balances.Coins.Amount.Text));

        game.RunFrames(120);
        Assert.Equal(NumberFormatter.Format(amount), balances.Coins.Amount.Text);
    }

    [Fact]
    public void A_price_that_can_no_longer_be_paid_is_refused_until_it_can()
    {
        var popup = Offer(CoinPack);
        game.RunFrames(30);
        // Leaves 49, one less than the price, while the popup is already open. The balance must
        // therefore be checked at the click and not only on opening.
        game.Do(() => diamonds.Spend(71));
        var place = popup.Tag.Transform.LocalPosition;
        game.Tap(popup.Purchase);
        Assert.Equal((49, 0, ScreenType.PurchaseConfirm), (diamonds.Balance, coins.Balance, GameEvents.CurrentPopup));
        // A refusal moves the price tag, and here it is caught away from its place.
        Assert.NotEqual(place, popup.Tag.Transform.LocalPosition);
        Assert.True(Tells("Not enough diamonds"));

        game.RunFrames(60);
        // Brings the balance to exactly 50, which must be enough and leaves 0.
        game.Do(() => diamonds.Add(1));
        game.Tap(popup.Purchase);
        Assert.Equal((0, ScreenType.None, false), (diamonds.Balance, GameEvents.CurrentPopup, Tells("Not enough diamonds")));

        bool Tells(string text) => game.World.FindAll<Label>().Exists(label => label.Text == text);
    }

    /// <summary>
    /// The quantity means minutes for X5Timer, hours for AutoCoinX3 and plain units for energy.
    /// </summary>
    [Theory]
    [InlineData(RewardType.X5Timer, 30, "x5 coins from every run, for 30min\nBoosts multiply each other!")]
    [InlineData(RewardType.AutoCoinX3, 2, "x3 coins from every run and chest, for 2h\nBoosts multiply each other!")]
    [InlineData(RewardType.Energy, 15, "15")]
    public void What_multiplies_coins_says_which_ones_and_how_long(RewardType type, double quantity, string told)
    {
        var popup = Offer(new IAPReward { ItemSprite = "coin", Price = 8, Rewards = [new IAPRewardMap { RewardType = type, Quantity = quantity }] });

        // Both texts are joined, so a boost must leave the number empty and energy must leave the
        // effect empty.
        Assert.Equal(told, popup.Effect.Text + popup.Quantity.Number.Text);
    }

    [Fact]
    public void Escape_buys_nothing()
    {
        Offer(CoinPack);
        game.RunFrames(30);
        game.Press(Key.Escape);

        Assert.Equal((120, ScreenType.None), (diamonds.Balance, GameEvents.CurrentPopup));
    }

    [Fact]
    public void Without_a_product_there_is_nothing_to_press()
    {
        // Must be announced before the popup opens without a product, since that is when the error
        // is logged.
        game.Errors.Expect("Product is null");
        var popup = game.Open<PurchaseConfirmScreen>(ScreenType.PurchaseConfirm);

        Assert.False(popup.Purchase.IsUsable);
    }

    private PurchaseConfirmScreen Offer(IAPReward reward, CurrencyFlyActionHandler? fly = null)
    {
        // The context has to be complete before the popup opens. Without a handler, fly is null
        // and overwrites any earlier one.
        var context = TestGame.Service<IPurchaseContext>();
        (context.Placement, context.CurrentReward, context.CurrencyFlyHandler) = (IAPPlacementType.shop, reward, fly);
        return game.Open<PurchaseConfirmScreen>(ScreenType.PurchaseConfirm);
    }

    /// <summary>What a shop has above its goods.</summary>
    private Balances AddCounters(out CurrencyFlyActionHandler fly)
    {
        Balances balances = null!;
        var canvas = new SceneObject("Shop", game.World.Scenes.Active).Add<Canvas>();
        // The counters are made inside the game's own step, hence the variable that is filled from
        // within.
        game.Do(() => balances = new Balances(canvas.Rect.Fill()).Follow(ScreenType.Shop));
        // Currency and screen must match those of the counters, so that the coins find their
        // target.
        fly = canvas.Object.Add(new CurrencyFlyActionHandler { CurrencyType = RewardType.Money, ScreenType = ScreenType.Shop, Source = canvas.Rect });
        return balances;
    }
}
