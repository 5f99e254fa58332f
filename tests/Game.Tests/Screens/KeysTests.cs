/*
 * Plays the idle screen, the settings and the upgrade cards with keys alone, and follows the name
 * of the control that has the focus. A test opens a screen, presses keys and compares that name,
 * together with prices or balances where a key might buy something. xUnit makes a new instance of
 * the class for every test, so each has a game and a wallet of its own.
 */
using Engine.Input;
using Engine.Localization;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Upgrades;
using Localization;
using UI.Screens.IdleScreen;

namespace Game.Tests.Screens;

public sealed class KeysTests : IDisposable
{
    private readonly TestScreens game = new();

    private string? Focused => game.World.Get<UserInterface>().Focus.Current?.Object.Name;

    public void Dispose() => game.Dispose();

    [Fact]
    public void With_keys_alone_one_chooses_a_language_and_comes_back()
    {
        game.World.Get<Texts>().Choose("en");
        game.Open<IdleScreenController>(ScreenType.Idle).Offers.Show();
        // Stops as soon as the settings button has the focus. After five Tabs it gives up, and the
        // check below fails.
        for (var i = 0; i < 5 && Focused != "Settings"; i++)
            game.Press(Key.Tab);

        Assert.Equal("Settings", Focused);

        game.Press(Key.Enter);
        game.RunFrames(30);
        // Five steps down lead to the button named Choice, which opens the languages. The focus
        // starts there on the language in use.
        for (var i = 0; i < 5; i++)
            game.Press(Key.Down);

        game.Press(Key.Enter);
        game.RunFrames(30);
        Assert.Equal(nameof(LocalizationLanguage.English), Focused);

        game.Press(Key.Right);
        var chosen = Focused;
        game.Press(Key.Enter);
        // The controls are named after the enum values, so the language code is turned into one
        // before the two are compared.
        Assert.Equal(chosen, LocalizationHelpers.ToEnum(game.World.Get<Texts>().Language).ToString());
        Assert.NotEqual(nameof(LocalizationLanguage.English), chosen);

        // Each Escape closes one layer and gives the focus back to the button that had opened it.
        game.Press(Key.Escape);
        Assert.Equal((ScreenType.Settings, "Choice"), (GameEvents.CurrentPopup, Focused));
        game.Press(Key.Escape);
        Assert.Equal((ScreenType.None, "Settings"), (GameEvents.CurrentPopup, Focused));
    }

    [Fact]
    public void The_first_key_leads_to_the_dearer_of_launcher_and_whirlix_which_Enter_buys_on_while_it_is_held_and_Space_never()
    {
        // Enough coins for the cards, so that a price that stays the same is not due to an empty
        // wallet.
        game.Do(() => TestGame.Service<CurrencyWallet>().Coins.Add(1_000_000));
        game.Open<IdleScreenController>(ScreenType.Idle).Offers.Show();
        game.RunFrames(5);
        game.Press(Key.Down);
        Assert.Equal("Whirlix", Focused);

        var card = game.World.FindAll<UpgradeCard>().Single(static card => card.Object.Name == "Whirlix");
        var price = card.Price.Text;
        game.Press(Key.Space, frames: 70);
        Assert.Equal(price, card.Price.Text);

        // Only the key going down is sent, so Enter stays held for the 70 frames. Space was held
        // just as long without changing the price, which is how a purchase shows here.
        game.World.Get<PlayerInput>().Send(InputEvent.Key(Key.Enter, down: true));
        game.RunFrames(70);
        Assert.NotEqual(price, card.Price.Text);
    }

    /// <summary>Without a coin, so that no card can be bought but for diamonds.</summary>
    [Fact]
    public void Arrows_begin_at_the_cards_and_diamonds_are_paid_only_by_those_who_choose_to()
    {
        var diamonds = TestGame.Service<CurrencyWallet>().Diamonds;
        game.Do(() => diamonds.Add(9));
        game.Open<IdleScreenController>(ScreenType.Idle).Offers.Show();
        game.RunFrames(30);
        Assert.Null(Focused);

        // With no focus yet, the first arrow only enters the cards at Whirlix. Down finds nothing
        // below and stays.
        Assert.Equal(["Whirlix", "Whirlix", "Launcher", "Quests"], Follow(Key.Up, Key.Down, Key.Left, Key.Up));
        Assert.Equal(["Booster", "Booster"], Follow(Key.Right, Key.Enter));
        // The Enter that follows at once on the button for diamonds pays nothing, so the balance
        // is still 9. After another 40 frames the same key pays one.
        Assert.Equal(["Income", "Explain", "Diamonds", "Diamonds"], Follow(Key.Down, Key.I, Key.I, Key.Enter));
        Assert.Equal(9, diamonds.Balance);

        game.RunFrames(40);
        Assert.Equal(["Diamonds"], Follow(Key.Enter));
        Assert.Equal(8, diamonds.Balance);
    }

    /// <summary>
    /// Gives the focus after each key, in order, with null where nothing has it.
    /// </summary>
    private List<string?> Follow(params ReadOnlySpan<Key> keys)
    {
        var seen = new List<string?>();
        foreach (var key in keys)
        {
            game.Press(key);
            seen.Add(Focused);
        }

        return seen;
    }
}
