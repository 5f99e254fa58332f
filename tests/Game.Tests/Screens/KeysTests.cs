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
        for (var i = 0; i < 5 && Focused != "Settings"; i++)
            game.Press(Key.Tab);

        Assert.Equal("Settings", Focused);

        game.Press(Key.Enter);
        game.RunFrames(30);
        game.Press(Key.Down);
        game.Press(Key.Enter);
        game.RunFrames(30);
        Assert.Equal(nameof(LocalizationLanguage.English), Focused);

        game.Press(Key.Right);
        var chosen = Focused;
        game.Press(Key.Enter);
        Assert.Equal(chosen, LocalizationHelpers.ToEnum(game.World.Get<Texts>().Language).ToString());
        Assert.NotEqual(nameof(LocalizationLanguage.English), chosen);

        game.Press(Key.Escape);
        Assert.Equal((ScreenType.Settings, "Choice"), (GameEvents.CurrentPopup, Focused));
        game.Press(Key.Escape);
        Assert.Equal((ScreenType.None, "Settings"), (GameEvents.CurrentPopup, Focused));
    }

    [Fact]
    public void A_card_buys_on_while_its_key_is_held()
    {
        game.Do(() => TestGame.Service<CurrencyWallet>().Coins.Add(1_000_000));
        game.Open<IdleScreenController>(ScreenType.Idle).Offers.Show();
        game.RunFrames(5);
        var cards = game.World.FindAll<UpgradeCard>();
        game.Press(Key.Down);
        var card = cards.Single(card => card.Button == game.World.Get<UserInterface>().Focus.Current);
        var price = card.Price.Text;

        game.World.Get<PlayerInput>().Send(InputEvent.Key(Key.Space, down: true));
        game.RunFrames(70);

        Assert.NotEqual(price, card.Price.Text);
    }
}
