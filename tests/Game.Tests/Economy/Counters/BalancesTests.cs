/*
 * Tests the counters that show the player's currencies. Each test attaches Balances or
 * SmallBalances to a bare canvas, calls Follow to tie them to the wallet, and then changes the
 * wallet, a setting or a game event. The texts and visibility are read directly afterwards,
 * without running frames, so the counters have to react to the change itself.
 */
using Engine.UI;
using Game.Core;
using Game.Economy;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Economy;

public sealed class BalancesTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly UiRect screen;

    public BalancesTests() => screen = new SceneObject("Screen", game.World.Scenes.Active).Add<Canvas>().Rect.Fill();

    private static CurrencyWallet Wallet => TestGame.Service<CurrencyWallet>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_held_counter_keeps_its_number_also_on_a_screen_that_opens_meanwhile()
    {
        Wallet.Coins.Add(500);
        var first = new Balances(screen).Follow();
        GameEvents.MoneyDisplayHeld.Raise(true);
        Wallet.Coins.Spend(480);
        var second = new Balances(screen).Follow();
        // The wallet holds 500 - 480 = 20 by now. The second counter was made during the hold and
        // never saw 500 itself, so the held number must be kept outside the single counter.
        Assert.Equal(("500", "500"), (first.Coins.Amount.Text, second.Coins.Amount.Text));

        GameEvents.MoneyDisplayHeld.Raise(false);
        Assert.Equal(("20", "20"), (first.Coins.Amount.Text, second.Coins.Amount.Text));
    }

    [Fact]
    public void Upgrade_currency_shows_from_the_third_level_on_and_wrenches_as_plain_numbers()
    {
        var small = new SmallBalances(screen).Follow();
        Assert.False(small.Upgrades.Object.IsActive);

        TestGame.Service<Autofac.IComponentContext>().Parameter<int>("ReachedMaxLevelID").Value = 3;
        // The counter that is already on screen has to appear when the level changes, not just one
        // made later.
        Assert.True(small.Upgrades.Object.IsActive);

        Wallet.Wrenches.Add(1500.5);
        Wallet.UpgradeCurrency.Add(1500.5);
        // The same sum in two formats: wrenches in full, upgrade currency shortened to thousands.
        Assert.Equal(("1500.5", "1.5K"), (small.Wrenches.Amount.Text, small.Upgrades.Amount.Text));
    }

    [Fact]
    public void Designers_choose_whether_new_players_see_empty_counters()
    {
        var wrenches = new SmallBalances(screen).Follow().Wrenches.Object.Require<CanvasGroup>();
        // An empty counter is made transparent through its CanvasGroup, and the new setting must
        // reach the counter that exists.
        Assert.Equal(0, wrenches.Alpha);

        game.ReadAnew("GameSettings/GameSettings", """{ "hideEmptyCounters": false }""");
        Assert.Equal(1, wrenches.Alpha);
    }

    [Theory]
    [InlineData(ScreenType.Idle, true)]
    [InlineData(ScreenType.Chest, false)]
    public void A_plus_leads_to_the_shop_from_the_idle_screen_only(ScreenType type, bool hasPlus)
    {
        var balances = new Balances(screen).Follow(type);
        // The plus for coins is missing even on the idle screen until the tutorial is done; the
        // one for diamonds depends on the screen alone.
        Assert.Equal((false, hasPlus), (balances.Coins.More!.Object.IsActive, balances.Diamonds.More!.Object.IsActive));

        // Set before the event is raised, so that a listener who asks back already gets the new
        // answer.
        GameEvents.IsTutorialCompleted = static _ => true;
        GameEvents.TutorialCompleted.Raise(TutorialType.TabDependentTuning);
        Assert.Equal(hasPlus, balances.Coins.More.Object.IsActive);

        // Stacking hides both plus signs, even where screen and tutorial would allow them.
        balances.Stack(true);
        Assert.False(balances.Coins.More.Object.IsActive || balances.Diamonds.More.Object.IsActive);
    }
}
