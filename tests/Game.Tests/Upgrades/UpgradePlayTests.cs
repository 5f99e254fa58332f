using System.Numerics;
using Engine.Effects;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Tests.Whirlix.Launch;
using Game.Upgrades;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Upgrades;

/// <summary>Upgrades in the whole game, bought with the mouse by players who don't wait for the end of their scenes.</summary>
public sealed class UpgradePlayTests : IDisposable
{
    private const ThreeButtonUpgradeType Launcher = ThreeButtonUpgradeType.LAUNCHER;
    private const ThreeButtonUpgradeType Spinner = ThreeButtonUpgradeType.SPINNER;
    private const ThreeButtonUpgradeType Income = ThreeButtonUpgradeType.INCOME;

    private static readonly Vector2 Road = new(0.5f, 0.55f);

    private readonly TestFolder data = new();
    private RunningGame game;

    public UpgradePlayTests()
    {
        data.Write("preferences.json", """
            { "SlingUpgradeLevel11": "9", "CarUpgradeLevel11": "4", "SoftCurrency11": "5000", "HardCurrency": "7" }
            """);
        game = Start();
    }

    private static UpgradeSales Sales => TestGame.Service<UpgradeSales>();

    private PlayerInput Input => game.World.Get<PlayerInput>();

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void A_changed_burst_of_light_takes_the_place_of_the_old_one()
    {
        var count = Flashes().Length;
        game.ReadAnew("WhirlixSettings/Base_MilestoneBurst", """{ "flashSize": 7 }""");
        game.RunFrames(1);

        Assert.Equal(count, Flashes().Length);
        Assert.Single(Flashes(), static flash => flash.Size == 7);

        ParticleSystem[] Flashes() =>
        [
            .. game.World.FindFirst<MilestoneParticleSpawner>()!.Object.GetAllInChildren<ParticleSystem>()
                .Where(static system => system.Object.Name == "Flash"),
        ];
    }

    [Fact]
    public void Whatever_the_player_does_during_a_scene_he_gets_what_he_paid_for_and_can_go_on()
    {
        var price = Sales.PriceOf(Launcher);
        game.Tap(Card(Launcher));
        Assert.True(Sales.IsLocked);
        var random = new Random(5);
        // Not until its end, although they hurry it: whoever then holds the launcher pulls it. And above the cards, which sell on.
        for (var i = 0; i < 8; i++)
            TapAt(new Vector2(random.NextSingle(), 0.3f + (random.NextSingle() * 0.7f)));

        Assert.True(Sales.IsLocked);
        Finish();
        Assert.Equal((10, 4, 1), (Sales.LevelOf(Launcher), Sales.LevelOf(Spinner), Sales.LevelOf(Income)));
        Assert.Equal(5000 - price, GameEvents.GetMoney!());

        var diamonds = Sales.DiamondPriceOf(Spinner);
        game.Tap(Card(Spinner).DiamondButton);
        game.RunFrames(40);
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        Input.Send(InputEvent.Cancel());
        GameEvents.ConnectionLost.Raise();
        game.RunFrames(240);
        Assert.True(Sales.IsLocked);
        GameEvents.ConnectionRestored.Raise();
        Finish();
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        game.RunFrames(30);
        Assert.Equal((5, 7 - diamonds), (Sales.LevelOf(Spinner), GameEvents.GetGold!()));

        Input.Send(InputEvent.Press(game.World.Get<UserInterface>().Space.ToPixels(Card(Spinner).Rect.WorldCenter)));
        game.RunFrames(300);
        Input.Send(InputEvent.Release());
        Finish();
        Assert.Equal(10, Sales.LevelOf(Spinner));
        AssertDressed();

        TapAt(Road);
        Assert.Equal(WhirlixPhase.Attached, CurrentWhirlix.Instance.Controller!.Phase);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(60)]
    [InlineData(95)]
    public void Taps_on_the_next_upgrades_hurry_a_scene_and_buy_each_of_them_once(int framesBefore)
    {
        game.Tap(Card(Launcher));
        game.RunFrames(framesBefore);
        for (var i = 0; i < 2; i++)
        {
            game.Tap(Card(Income));
            game.Tap(Card(Spinner).DiamondButton);
        }

        Assert.Equal((true, 4, 1, 7), (Sales.IsLocked, Sales.LevelOf(Spinner), Sales.LevelOf(Income), GameEvents.GetGold!()));
        Assert.True(game.World.Clock.TimeScale > 1);
        Finish();
        Finish();
        Assert.Equal((10, 5, 2, 6), (Sales.LevelOf(Launcher), Sales.LevelOf(Spinner), Sales.LevelOf(Income), GameEvents.GetGold!()));
        Assert.Equal(1, game.World.Clock.TimeScale);
        AssertDressed();
    }

    [Fact]
    public void Diamonds_are_paid_only_at_a_price_that_was_seen_also_by_those_who_tap_on_during_a_scene()
    {
        game.Tap(Card(Spinner).DiamondButton);
        game.RunFrames(60);
        game.Tap(Card(Spinner).DiamondButton);
        game.RunFrames(10);
        Assert.Equal((true, "2", 6), (Sales.IsLocked, Card(Spinner).DiamondPrice.Text, GameEvents.GetGold!()));

        game.Tap(Card(Spinner).DiamondButton);
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        Assert.True(game.World.Clock.TimeScale > 1);
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        Finish();
        Assert.Equal((6, 4), (Sales.LevelOf(Spinner), GameEvents.GetGold!()));
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.PadWest)]
    [InlineData(Key.None)]
    public void A_tap_on_the_world_or_its_key_hurries_a_scene_and_buys_nothing(Key key)
    {
        game.Tap(Card(Launcher));
        var coins = GameEvents.GetMoney!();
        game.RunFrames(30);
        if (key == Key.None)
            TapAt(Road);
        else
            game.Press(key);

        Assert.True(game.World.Clock.TimeScale > 1);
        Finish();
        game.RunFrames(60);
        Assert.Equal((coins, 1, WhirlixPhase.Upgrade), (GameEvents.GetMoney!(), game.World.Clock.TimeScale, CurrentWhirlix.Instance.Phase));
    }

    [Fact]
    public void A_scene_takes_its_time_for_those_who_cannot_pay_the_next_upgrade()
    {
        game.Do(() => GameEvents.AddMoney!(Sales.PriceOf(Launcher) - GameEvents.GetMoney!()));
        game.Tap(Card(Launcher));
        game.Tap(Card(Launcher));
        game.RunFrames(100);

        Assert.Equal((true, 1), (Sales.IsLocked, game.World.Clock.TimeScale));
    }

    [Fact]
    public void A_scene_survives_neither_its_level_nor_its_window_and_its_part_survives_both()
    {
        game.Tap(Card(Spinner));
        game.RunFrames(70);
        var isReady = false;
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => TestGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        game.RunUntil(() => isReady);
        game.RunFrames(60);
        AssertDressed();
        Assert.False(Sales.IsLocked);

        game.Do(() => GameEvents.AddMoney!(1000));
        while (Sales.LevelOf(Spinner) < 5)
            game.Tap(Card(Spinner));

        game.RunFrames(70);
        Assert.True(Sales.IsLocked);
        var coins = GameEvents.GetMoney!();
        game.Dispose();
        game = Start();
        Assert.Equal((5, coins, false), (Sales.LevelOf(Spinner), GameEvents.GetMoney!(), Sales.IsLocked));
        AssertDressed();
    }

    private RunningGame Start()
    {
        var started = new RunningGame(data);
        started.RunToIdle();
        started.RunFrames(60);
        return started;
    }

    private UpgradeCard Card(ThreeButtonUpgradeType type) =>
        game.World.FindAll<SpinnerUpgradeButton>(includeInactive: true).Single(card => card.Type == type).Card;

    private void TapAt(Vector2 share)
    {
        var size = game.World.Get<Engine.Platform.Screen>().Size;
        game.Tap(new Vector2(share.X * size.X, share.Y * size.Y));
    }

    private void Finish()
    {
        game.RunUntil(() => !Sales.IsLocked);
        game.RunFrames(30);
        Assert.True(CanvasGroup.AllowsInteraction(Card(Spinner).Object));
    }

    /// <summary>Both devices wear what another game would dress them in.</summary>
    private void AssertDressed()
    {
        var profiles = TestGame.Service<IUpgradeablePartsProfileProvider>();
        var (whirlix, launcher) =
            (CurrentWhirlix.Instance.Controller!.Transform, game.World.FindFirst<LauncherVisualHost>()!.PullMechanism!.Transform);
        Assert.Equal(PartsOf(profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel()), TestLauncher.PartsOf(whirlix));
        Assert.Equal(PartsOf(profiles.GetLauncherProfile(), profiles.GetLauncherUpgradeLevel()), TestLauncher.PartsOf(launcher));

        static IEnumerable<string> PartsOf(UpgradeablePartsProfileSO profile, int level) => profile.SelectActiveSlots(level)
            .Select(slot => profile.Slots[slot].Part).Select(part => part[(part.IndexOf('_') + 1)..]).Order();
    }
}
