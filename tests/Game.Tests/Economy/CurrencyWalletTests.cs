/*
 * Tests the wallet and its currencies: balances, limits, saving and notices. Tests reach it in two
 * ways, directly through player.Wallet and through the static delegates of GameEvents, which the
 * wallet fills while it lives. What was saved is read from the preferences. TestWallet is made
 * anew for each test and disposed after it, because those delegates are shared by the whole
 * process.
 */
using Engine.Preferences;
using Game.Core;
using Game.Economy;

namespace Game.Tests.Economy;

public sealed class CurrencyWalletTests : IDisposable
{
    private readonly TestWallet player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Coins_are_kept_to_the_fraction_and_saved_with_their_level()
    {
        GameEvents.AddMoney!(40.25);
        player.Wallet.Coins.Spend(100);
        // Spend does not stop at zero: 40.25 - 100 = -59.75.
        Assert.Equal(-59.75, GameEvents.GetMoney!());
        Assert.Equal("-59.75", player.Preferences.GetString("SoftCurrency33"));
        // A currency that nobody touched leaves no entry behind.
        Assert.False(player.Preferences.Has("HardCurrency"));
    }

    [Fact]
    public void The_hub_reaches_each_balance_and_tells_only_of_its_changes()
    {
        List<string> told = [];
        GameEvents.MoneyChanged += () => told.Add("money");
        GameEvents.GoldChanged += () => told.Add("gold");
        GameEvents.WrenchesChanged += () => told.Add("wrenches");
        GameEvents.UpgradeCurrencyChanged += () => told.Add("upgrades");

        // 7 - 3 = 4, with one notice for adding and one for spending. The list is emptied after
        // each currency, so a notice of another one would show up in the text.
        Assert.Equal((4, "money, money"), Use(GameEvents.AddMoney!, GameEvents.SpendMoney!, GameEvents.GetMoney!));
        Assert.Equal((4, "gold, gold"), Use(GameEvents.AddGold!, GameEvents.SpendGold!, GameEvents.GetGold!));
        Assert.Equal((4, "wrenches, wrenches"), Use(GameEvents.AddWrenches!, GameEvents.SpendWrenches!, GameEvents.GetWrenches!));
        Assert.Equal(
            (4, "upgrades, upgrades"), Use(GameEvents.AddUpgradeCurrency!, GameEvents.SpendUpgradeCurrency!, GameEvents.GetUpgradeCurrency!));

        // When the idle scene is ready, each balance is told once, although none has changed.
        GameEvents.IdleSceneReady.Raise();
        Assert.Equal(["money", "gold", "wrenches", "upgrades"], told);

        (double Balance, string Told) Use(Action<double> add, Action<double> spend, Func<double> get)
        {
            add(7);
            spend(3);
            var changes = string.Join(", ", told);
            told.Clear();
            return (get(), changes);
        }
    }

    [Fact]
    public void A_wallet_of_a_game_that_has_ended_answers_nobody()
    {
        // Shows first that the search finds handlers at all; otherwise the empty result after
        // Dispose would prove nothing.
        Assert.NotEmpty(Answers());
        player.Wallet.Dispose();
        Assert.Empty(Answers());

        // Walks the static fields of GameEvents and keeps the handlers whose target is the wallet
        // or one of its currencies.
        static IEnumerable<Delegate> Answers() => typeof(GameEvents).GetFields()
            .SelectMany(static member => (member.GetValue(null) as Delegate)?.GetInvocationList() ?? [])
            .Where(static answer => answer.Target is CurrencyWallet or Currency);
    }

    [Fact]
    public void Adding_wrenches_never_takes_any_but_they_can_be_spent()
    {
        GameEvents.AddWrenches!(6);
        GameEvents.AddWrenches!(-5);
        // The -5 is ignored rather than subtracted.
        Assert.Equal(6, GameEvents.GetWrenches!());

        Assert.True(player.Wallet.Wrenches.TryPay(4, static () => { }));
        Assert.Equal(2, GameEvents.GetWrenches!());
    }

    [Fact]
    public void Whoever_earned_a_price_in_fractions_can_pay_it()
    {
        // In binary fractions ten times 0.1 adds up to slightly less than 1, so CanPay has to
        // allow for a tiny shortfall.
        for (var i = 0; i < 10; i++)
            player.Wallet.Coins.Add(0.1);

        Assert.True(player.Wallet.Coins.CanPay(1));
    }

    [Fact]
    public void Nobody_earns_a_million_diamonds_and_whoever_has_forged_them_starts_from_none()
    {
        GameEvents.AddGold!(999_990);
        GameEvents.AddGold!(100);
        // 999,990 + 100 would be 1,000,090; the balance stops at 999,999.
        Assert.Equal((999_999, "999999"), (GameEvents.GetGold!(), player.Preferences.GetString("HardCurrency")));

        // Written past the wallet, as if the save had been edited. A loaded balance above the
        // limit is not cut down to it but set to 0, and saved so.
        player.Preferences.SetString("HardCurrency", "1000000");
        SaveStore.LoadParameters();
        GameEvents.IdleSceneReady.Raise();
        Assert.Equal((0, "0"), (GameEvents.GetGold!(), player.Preferences.GetString("HardCurrency")));
    }

    [Fact]
    public void What_was_paid_is_on_the_disk_before_other_changes_would_be()
    {
        using var folder = new TestFolder();
        var path = folder.PathOf("preferences.json");
        using (var store = new PreferenceStore(path))
        {
            SaveStore.Use(store);
            player.Wallet.Diamonds.Add(100);

            // Others take a second at least. A busy machine may once be as slow, but not each time.
            Assert.Contains(Enumerable.Range(0, 10), _ =>
            {
                // Writes out what is still pending, so that the next write can come only from the
                // payment. The new balance must then be in the file within 300 milliseconds, less
                // than the second that other changes take.
                store.Flush();
                player.Wallet.Diamonds.TryPay(1, () => { });
                return SpinWait.SpinUntil(() => File.ReadAllText(path).Contains($"\"{player.Wallet.Diamonds.Balance}\""), 300);
            });
        }
    }

    [Fact]
    public void A_display_that_fails_gives_nothing_away()
    {
        var bought = 0;
        player.Wallet.Diamonds.Add(10);
        player.Wallet.Diamonds.Changed += () => throw new InvalidOperationException("The display is broken.");

        Assert.True(player.Wallet.Diamonds.TryPay(4, () => bought++));
        // The payment is complete despite the exception: bought once, 10 - 4 = 6 left, and the 6
        // is saved.
        Assert.Equal((1, 6, "6"), (bought, player.Wallet.Diamonds.Balance, player.Preferences.GetString("HardCurrency")));
    }
}
