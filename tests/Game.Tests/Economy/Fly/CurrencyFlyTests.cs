/*
 * Tests the icons that fly from a source to a currency counter, and the number that rises as they
 * land. The constructor sets up counters for the shop and a handler that flies money there;
 * Request starts a fly and counts its callbacks. The wallet is booked on its own and the counter
 * catches up later, so most tests compare the balance with the text shown. They also cover flies
 * that overlap, break off, wait in the queue or have nowhere to go.
 */
using Engine.UI;
using Game.Core;
using Game.Economy;
using UI.Animation.Currency;

namespace Game.Tests.Economy.Fly;

public sealed class CurrencyFlyTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly CurrencyFlyActionHandler fly;
    private Balances balances = null!;
    /// <summary>
    /// Counts finished flies, while landed counts single icons. Both change only through Request.
    /// </summary>
    private int completed;
    private int landed;

    public CurrencyFlyTests()
    {
        var canvas = new SceneObject("Screen", game.World.Scenes.Active).Add<Canvas>();
        // The counters follow the same screen that the handler below names; with another one
        // nothing would be seen to fly.
        game.Do(() => balances = new Balances(canvas.Rect.Fill()).Follow(ScreenType.Shop));
        fly = canvas.Object.Add(new CurrencyFlyActionHandler
        {
            CurrencyType = RewardType.Money,
            ScreenType = ScreenType.Shop,
            Source = canvas.Rect,
        });
    }

    private static CurrencyWallet Wallet => TestGame.Service<CurrencyWallet>();

    private string Coins => balances.Coins.Amount.Text;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_player_owns_coins_at_once_and_sees_the_number_rise_with_each_that_lands()
    {
        // As below a popup that suspends the game.
        game.World.Clock.TimeScale = 0;
        Wallet.Coins.Add(20);
        Request(100, addCurrency: true);
        // Booked at once, 20 + 100 = 120, while the counter still waits for the first icon.
        Assert.Equal((120, "20"), (Wallet.Coins.Balance, Coins));

        List<int> seen = [];
        while (completed == 0)
        {
            game.RunFrames(1);
            seen.Add(int.Parse(Coins));
        }

        // Equal to its sorted self, the list never falls.
        Assert.Equal(seen.Order(), seen);
        // Ten icons land, yet more than ten numbers are seen, so the counter also rolls between
        // landings.
        Assert.True(seen.Distinct().Count() > 10);
        game.RunFrames(10);
        Assert.Equal((120, "120", 10, 1), (Wallet.Coins.Balance, Coins, landed, completed));
    }

    [Theory]
    [InlineData(50, 20, "30")]
    [InlineData(5, 20, "0")]
    public void Coins_that_are_only_shown_roll_up_to_the_balance(double balance, double amount, string start)
    {
        Wallet.Coins.Add(balance);
        Request(amount, addCurrency: false);
        // The money is already in the balance, so the counter steps back by the amount, 50 - 20 =
        // 30, but never below zero: 5 - 20 shows as 0.
        Assert.Equal(start, Coins);

        game.RunFrames(120);
        Assert.Equal((balance, balance.ToString()), (Wallet.Coins.Balance, Coins));
    }

    [Fact]
    public void Coins_that_were_booked_behind_a_held_counter_fly_to_the_number_that_it_held()
    {
        Wallet.Coins.Add(40);
        GameEvents.MoneyDisplayHeld.Raise(true);
        Wallet.Coins.Add(29.35);
        // The amount is part of the balance already. The fly starts from the held 40 and not from
        // 69.35 - 29.35 worked out anew.
        Request(29.35, addCurrency: false);
        Assert.Equal("40", Coins);

        game.RunFrames(120);
        // The fly moves the number although the counter is still held, and letting go changes
        // nothing more. The fraction of 69.35 is not shown.
        Assert.Equal("69", Coins);
        GameEvents.MoneyDisplayHeld.Raise(false);
        Assert.Equal("69", Coins);
    }

    [Fact]
    public void A_counter_waits_for_the_last_of_several_flies_and_shows_what_is_spent_meanwhile()
    {
        Wallet.Coins.Add(1);
        Request(100, addCurrency: true);
        // Gives the first fly a lead, so that it ends while the icons of the second are still on
        // their way.
        game.RunFrames(40);
        Request(300, addCurrency: true);
        game.RunUntil(() => completed == 1);
        game.RunFrames(6);
        // The first fly is in, 1 + 100 = 101, and the second has not brought its full 300, which
        // would make 401.
        Assert.InRange(int.Parse(Coins), 101, 350);

        Wallet.Coins.Spend(90);
        game.RunUntil(() => completed == 2);
        game.RunFrames(6);
        // What was spent in flight is taken off the final number too: 401 - 90 = 311.
        Assert.Equal("311", Coins);
    }

    /// <summary>
    /// The first case names a screen that the counters do not follow, and the second has no source
    /// to start from.
    /// </summary>
    [Theory]
    [InlineData(ScreenType.Chest, RewardType.Money, true, 20_000_001)]
    [InlineData(ScreenType.Shop, RewardType.Gold, false, 7)]
    [InlineData(ScreenType.Shop, RewardType.Wrench, true, 2.5)]
    public void What_cannot_be_seen_to_fly_still_reaches_the_player(ScreenType screen, RewardType type, bool hasSource, double amount)
    {
        (fly.ScreenType, fly.CurrencyType) = (screen, type);
        fly.Source = hasSource ? fly.Source : null;
        Request(amount, addCurrency: true);
        Request(1, addCurrency: false);

        // No frame has run, so both requests completed on the spot. The second adds nothing, as it
        // was only to be shown.
        Assert.Equal((amount, 2), (Wallet.Find(type)!.Balance, completed));
    }

    [Fact]
    public void A_counter_may_have_its_own_pace_and_words()
    {
        game.ReadAnew("UISettings/CurrencyFlySettings", """
            { "duration": 0.2, "currencyAmount": 3, "counters": [
              { "type": "money", "screen": "shop", "animationSpeedMultiplier": 10, "currencyStringFormat": "{0} coins" }] }
            """);
        // The new format reaches the counter already on screen, and only the one for money.
        Assert.Equal(("0 coins", "0"), (Coins, balances.Diamonds.Amount.Text));

        Request(100, addCurrency: true);
        game.RunFrames(120);
        // At a duration of 0.2 the icons would long have landed after 120 frames. The multiplier
        // of 10 therefore stretches the flight instead of shortening it.
        Assert.Equal(0, landed);

        HashSet<string> seen = [];
        while (completed == 0)
        {
            game.RunFrames(1);
            seen.Add(Coins);
        }

        game.RunFrames(10);
        // Three icons, as set by currencyAmount, in place of the ten of the other tests.
        Assert.Equal((3, "100 coins"), (landed, Coins));
        Assert.True(seen.Count > 5);
        Assert.All(seen, static text => Assert.EndsWith(" coins", text));
    }

    [Fact]
    public void What_has_no_counter_is_shown_for_a_moment_while_the_player_goes_on()
    {
        var clicks = 0;
        game.Do(() => balances.Coins.More!.Clicked += () => clicks++);
        balances.Coins.HasMore = true;
        (fly.CurrencyType, fly.Source) = (RewardType.AutoCoinX3, balances.Coins.More!.Rect);
        game.Do(() => fly.Celebrate(2));
        // The tap hits the very spot where the reward is shown, and still has to reach the button.
        game.Tap(balances.Coins.More!);
        Assert.Equal((1, 1), (game.World.FindAll<ArrivingReward>().Count, clicks));

        game.RunFrames(120);
        Assert.Empty(game.World.FindAll<ArrivingReward>());
    }

    [Fact]
    public void A_fly_that_breaks_off_gives_once_and_leaves_the_right_number()
    {
        game.Errors.Expect("A listener fails.");
        // This listener fails at each change of the coins, so the bookings below must hold in
        // spite of it.
        Wallet.Coins.Changed += static () => throw new InvalidOperationException("A listener fails.");
        using var cancellation = new CancellationTokenSource();
        var awaited = Task.CompletedTask;
        game.Do(() => awaited = fly.PlayCurrencyFlyAsync(RewardType.Money, 70, default, true, 50, cancellation.Token));
        Request(30, addCurrency: true);
        game.RunFrames(50);
        // The two flies break off differently: the first by its token, the second because its
        // handler is destroyed.
        cancellation.Cancel();
        fly.Destroy();
        game.RunFrames(3);

        Assert.True(awaited.IsCanceled);
        // 70 + 30 = 100, each booked once. Only the second fly has a callback that counts, hence
        // 1.
        Assert.Equal((100, "100", 1), (Wallet.Coins.Balance, Coins, completed));
        Assert.DoesNotContain(game.World.FindAll<Image>(), image => image.Object.Name.StartsWith("Flying", StringComparison.Ordinal));
    }

    [Fact]
    public void Icons_that_are_taken_away_leave_the_right_number_and_the_hub_hears_of_each_fly_and_its_end()
    {
        List<(RewardType, double)> requested = [];
        List<RewardType> finished = [];
        GameEvents.CurrencyFlyRequested += (type, amount) => requested.Add((type, amount));
        GameEvents.CurrencyFlyFinished += finished.Add;
        Request(100, addCurrency: true);
        fly.CurrencyType = RewardType.Wrench;
        Request(2, addCurrency: true);
        // The wrenches finish at once without a flight, while the money is still in the air.
        Assert.Equal([RewardType.Wrench], finished);

        game.RunFrames(20);
        game.Do(TestGame.Service<CurrencyFlyAnimatorService>().CancelAllTransfers);
        game.RunFrames(3);
        // No icon landed, but both flies count as completed and the counter shows the full amount.
        Assert.Equal(("100", 0, 2), (Coins, landed, completed));
        Assert.Equal([(RewardType.Money, 100), (RewardType.Wrench, 2)], requested);
        Assert.Equal([RewardType.Wrench, RewardType.Money], finished);

        fly.CurrencyType = RewardType.Money;
        Request(50, addCurrency: true);
        game.RunFrames(120);
        // After everything was cancelled, a new fly must work as usual: 100 + 50, with ten icons.
        Assert.Equal(("150", 10), (Coins, landed));
    }

    [Fact]
    public void Flies_in_the_queue_keep_their_order_and_a_cancelled_one_still_gives()
    {
        var isReady = false;
        List<int> order = [];
        using var cancellation = new CancellationTokenSource();
        game.Do(() =>
        {
            fly.EnqueueFly(1, true, waitUntil: () => isReady, onComplete: () => order.Add(1));
            fly.EnqueueFly(10, true, onComplete: () => order.Add(2), cancellation: cancellation.Token);
            fly.EnqueueFly(100, true, delay: TimeSpan.FromSeconds(1), onComplete: () => order.Add(3));
        });
        // Cancelled while it still waits behind the first, which is not ready.
        cancellation.Cancel();
        game.RunFrames(60);
        // The first blocks the queue, so even the cancelled fly has not given its coins yet.
        Assert.Equal(0, Wallet.Coins.Balance);

        isReady = true;
        game.RunFrames(10);
        // 1 + 10 = 11. The third is still missing although more than a second has passed, so its
        // delay starts only when its turn comes.
        Assert.Equal(11, Wallet.Coins.Balance);

        game.RunFrames(180);
        Assert.Equal((111, "111"), (Wallet.Coins.Balance, Coins));
        // The cancelled fly shows nothing and completes at once, before the icons of the first
        // have landed.
        Assert.Equal([2, 1, 3], order);
    }

    private void Request(double amount, bool addCurrency) =>
        game.Do(() => fly.RequestFly(amount, addCurrency, () => completed++, () => landed++));
}
