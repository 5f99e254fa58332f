/*
 * Checks how the screen loader opens, stacks, closes and replaces screens, and what GameEvents
 * then says about the current screen and popup. Most rules are tried in a small world made by the
 * constructor, with a table of screens that leads to the templates at the end of the file; opening
 * and closing go through GameEvents, which the loader answers. Tests about real data or real
 * screens start a TestScreens game instead, and some replace its settings while it runs.
 * GameEvents and the hook WhenItBegins are static, so tests have to clean up after themselves.
 */
using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.Platform;
using Engine.UI;
using Game.AssetLoading;
using Game.Core;
using Game.Rating;
using Game.Services;
using Game.UI;
using IAP;
using Managers.Loader;
using MirelleAPI.Scripts.Builders;
using QuarletSDK.EnumParameters;
using Scriptables;
using SpinnerChest;
using SpinnerEnergySystem;
using Tickwell;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class ScreenLoaderTests : IDisposable
{
    private readonly GameWorld world = new();

    public ScreenLoaderTests()
    {
        // Handlers of an earlier test could still be attached, and have to go before the loader of
        // this world attaches its own.
        GameEvents.Reset();
        // A failure that a component reports to the world is thrown on, so that it ends the test
        // instead of passing unnoticed.
        world.OnComponentFailed = static (_, exception) => throw exception;
        world.AddModule(new Screen());
        world.AddModule(new PlayerInput());
        world.AddModule(new Tweens(world));
        world.AddModule(new UserInterface(world));
        var index = new ContentIndex(ContentIndex.FindFolder());
        world.AddModule(new ContentStore(index).AddEngineTypes());
        world.AddModule(new SettingsStore(index));
        var main = world.Scenes.Create("Main");
        // The templates TestScreen and BrokenTestScreen are declared in this assembly, which is
        // why it is handed over.
        ProjectBuilder.Create(world, typeof(ScreenLoaderTests).Assembly);
        // Idle and Shop are full screens, the popups differ in what they do to others and to
        // themselves. Chest names an asset that no template here provides, EnergyScreen one whose
        // template throws, and TutorialScreen is left out altogether: three ways for a screen not
        // to be made.
        new SceneObject("Screens", main).Add(new ScreenLoader
        {
            Asked = new ScreenTypeParameter(),
            ScreenData = new ScreenDataSO
            {
                ScreenKeys = new Dictionary<ScreenType, ScreenSettings>
                {
                    [ScreenType.Idle] = new("TestScreenA"),
                    [ScreenType.Shop] = new("TestScreenB"),
                    [ScreenType.Settings] = new("TestScreenC", IsPopup: true),
                    [ScreenType.QuestList] = new("TestScreenD", IsPopup: true),
                    [ScreenType.Booster] = new("TestScreenE", IsPopup: true, OverridePopups: true, DestroyOnDisable: true),
                    [ScreenType.Chest] = new("Missing"),
                    [ScreenType.EnergyScreen] = new("BrokenTestScreen", IsPopup: true),
                },
            },
        });
    }

    public void Dispose()
    {
        world.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void A_full_screen_takes_the_place_of_everything()
    {
        // The settings popup belongs to the idle screen and has to go with it, so neither is left
        // when the shop opens.
        Open(ScreenType.Idle, ScreenType.Settings, ScreenType.Shop);

        Assert.Equal(["TestScreenB"], Shown());
        Assert.Equal((ScreenType.Shop, ScreenType.None), (GameEvents.CurrentScreen, GameEvents.CurrentPopup));
    }

    [Fact]
    public void Popups_stack_the_last_one_on_top_and_close_by_their_type()
    {
        Open(ScreenType.Idle, ScreenType.Settings, ScreenType.QuestList);
        Close(ScreenType.Settings);
        // The settings were first made before the quest list. That they now lie above it shows
        // that the order follows the latest opening, not the making.
        Open(ScreenType.Settings);
        Assert.True(Order("TestScreenC") > Order("TestScreenD"));

        Close(ScreenType.QuestList);
        // Closing a full screen does nothing, as something has to stay behind the popups. Only the
        // quest list has gone, and the settings are the current popup again.
        Close(ScreenType.Idle);
        Assert.Equal(["TestScreenA", "TestScreenC"], Shown());
        Assert.Equal(ScreenType.Settings, GameEvents.CurrentPopup);
    }

    [Fact]
    public void A_popup_may_close_the_others_and_is_made_anew_when_it_wants_to_be()
    {
        // The booster has OverridePopups set, so the settings close while the idle screen stays.
        Open(ScreenType.Idle, ScreenType.Settings, ScreenType.Booster);
        Assert.Equal(["TestScreenA", "TestScreenE"], Shown());

        // Keeps hold of the first booster screen. With DestroyOnDisable it must be gone after
        // closing, and the second opening must make another instead of showing it again.
        var first = world.FindAll<UIScreen>().Find(screen => screen.Object.Name == "TestScreenE");
        Close(ScreenType.Booster);
        Open(ScreenType.Booster);
        Assert.False(first.Exists());
        Assert.True(GameEvents.IsScreenOpen!(ScreenType.Booster));
    }

    [Fact]
    public void A_button_leads_back_to_the_screen_behind_all_popups()
    {
        Open(ScreenType.Shop, ScreenType.Settings, ScreenType.QuestList);
        // The button names no screen itself: it goes to the current full screen, here the shop,
        // and both popups close on the way.
        var button = new SceneObject("Back", world.Scenes.Active).Add<Button>().OpensRecentMainScreen();

        button.Click();

        Assert.Equal(["TestScreenB"], Shown());
    }

    [Fact]
    public void A_screen_that_begins_reads_where_the_player_comes_from_and_may_open_a_popup()
    {
        Open(ScreenType.Idle, ScreenType.Settings);
        ScreenType[] seen = [];
        TestScreen.WhenItBegins = () =>
        {
            // The hook is cleared first because the quest list opened below is built from the same
            // template and would run it again, without end.
            TestScreen.WhenItBegins = null;
            seen = [GameEvents.CurrentScreen, GameEvents.CurrentPopup];
            Open(ScreenType.QuestList);
        };

        Open(ScreenType.Shop);

        // While the shop begins, GameEvents still names the screen and popup that are being left.
        // Only afterwards does it name the shop, and the popup opened in between survives the
        // change.
        Assert.Equal([ScreenType.Idle, ScreenType.Settings], seen);
        Assert.Equal((ScreenType.Shop, ScreenType.QuestList), (GameEvents.CurrentScreen, GameEvents.CurrentPopup));
    }

    [Fact]
    public void A_screen_that_fails_as_it_begins_is_open_all_the_same_since_the_last_one_has_gone()
    {
        Open(ScreenType.Idle);
        TestScreen.WhenItBegins = () =>
        {
            // Cleared before the throw, as the hook is static and would otherwise fail screens in
            // later tests too.
            TestScreen.WhenItBegins = null;
            throw new InvalidOperationException("It has no text.");
        };

        // The exception must not come out of this call, or the test would end here. The shop
        // counts as open although one of its parts failed.
        Open(ScreenType.Shop);

        Assert.Equal(["TestScreenB"], Shown());
        Assert.Equal(ScreenType.Shop, GameEvents.CurrentScreen);
    }

    [Theory]
    [InlineData(ScreenType.Chest)]
    [InlineData(ScreenType.EnergyScreen)]
    [InlineData(ScreenType.TutorialScreen)]
    public void A_screen_that_cannot_be_made_changes_nothing(ScreenType broken)
    {
        Open(ScreenType.Idle, ScreenType.Settings);
        var announced = new List<ScreenType>();
        // Listens only after the first two screens have opened, so that anything in the list comes
        // from the broken one.
        GameEvents.ScreenChanged += announced.Add;

        GameEvents.OpenScreen!(broken);

        Assert.Empty(announced);
        Assert.Equal(["TestScreenA", "TestScreenC"], Shown());
        Assert.Equal((ScreenType.Idle, ScreenType.Settings), (GameEvents.CurrentScreen, GameEvents.CurrentPopup));
    }

    [Fact]
    public void New_prices_show_in_the_shop_that_is_open()
    {
        using var game = new TestScreens();
        game.Open<UIScreen>(ScreenType.Shop);

        // The new table holds a single item at a price of 7, so exactly one price tag may remain
        // from the shop as it was.
        game.ReadAnew("Shop", """
            { "sections": [{ "title": "Energy/Title", "items": [
              { "reward": { "itemSprite": "energy", "price": 7, "rewards": [{ "rewardType": "energy", "quantity": 5 }] } }] }] }
            """);

        Assert.Single(game.World.FindAll<PriceTag>());
        Assert.Contains(game.World.FindAll<Label>(), static label => label.Text == "7");
    }

    [Fact]
    public void A_changed_table_of_screens_holds_for_those_that_are_open()
    {
        using var game = new TestScreens();
        var idle = game.Open<UIScreen>(ScreenType.Idle).Object.Require<CanvasGroup>();
        game.Open<InfoScreen>(ScreenType.Info);

        // The info popup is open while its entry changes. That it now covers the screen holds at
        // once, so the idle screen fades out, but the new key counts only from the next opening,
        // which gives a RatingScreen.
        game.ReadAnew("ScreenData", """
            { "screenKeys": {
              "idle": { "key": "IdleScreen" },
              "info": { "key": "RatingScreen", "isPopup": true, "coversScreen": true } } }
            """);
        game.RunFrames(30);
        Assert.Equal(0, idle.Alpha);

        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Info));
        // The 30 frames give the fade time to end; the alpha is compared exactly.
        game.RunFrames(30);
        Assert.Equal(1, idle.Alpha);
        Assert.NotNull(game.Open<RatingScreen>(ScreenType.Info));
    }

    [Fact]
    public void The_idle_screen_may_be_made_anew_for_every_time_that_it_opens()
    {
        using var game = new TestScreens();
        // The new entry makes the idle screen disappear for good when it closes. The chest screen
        // takes its place and leads straight back, so an idle screen is current again, but not the
        // first one.
        game.ReadAnew("ScreenData", """
            { "screenKeys": { "idle": { "key": "IdleScreen", "destroyOnDisable": true }, "chest": { "key": "ChestScreen" } } }
            """);
        var first = game.Open<UIScreen>(ScreenType.Idle);

        // Without a chest its screen leads back at once.
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Chest));
        game.RunFrames(5);

        Assert.Equal((false, ScreenType.Idle), (first.Exists(), GameEvents.CurrentScreen));
    }

    [Fact]
    public void Buttons_light_up_as_their_settings_say_now()
    {
        using var game = new TestScreens();
        game.Open<SettingsScreenController>(ScreenType.Settings);
        var button = game.World.FindFirst<QLButton>()!;

        // With a fade of zero seconds the tint changes within the call, so no frame has to run
        // before it is compared. The values above 1 could hardly come from the usual settings.
        game.ReadAnew("UISettings/InterfaceMotionSettings", """{ "buttons": { "highlighted": [3, 2, 1], "fadeSeconds": 0 } }""");
        button.PointerEnter();
        Assert.Equal(new Color(3, 2, 1), button.Target!.Tint);

        // Pressing takes the highlight away, and the tint is plain white although the pointer is
        // still over the button.
        button.PointerDown(default);
        Assert.Equal(Color.White, button.Target.Tint);
    }

    [Fact]
    public void Every_screen_of_the_game_opens_with_all_services()
    {
        using var game = new TestScreens();
        game.RunUntil(() => Stopwatch.IsInitialized);
        // Without a chest its screen would lead back at once.
        game.Do(TestGame.Service<IdleChestCooldownTimer>().EnsureStarted);
        // The cooldown has to be running before the clock moves on, otherwise it would begin at
        // the later time and the hour would not count towards it.
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromHours(1)));
        // As would the popup for players without energy.
        game.RunFrames(70);
        game.Do(TestGame.Service<SpinnerEnergyManager>().ResetToZero);
        TestGame.Service<IPurchaseContext>().CurrentReward = new IAPReward { ItemSprite = "coin" };
        // Nothing is closed between two screens, so each one opens over whatever the one before it
        // has left.
        foreach (var type in TestGame.Service<ScreenDataSO>().ScreenKeys.Keys)
        {
            game.Open<UIScreen>(type);
            Assert.True(GameEvents.IsScreenOpen!(type), $"{type} is closed.");
            game.RunFrames(30);
        }
    }

    /// <summary>
    /// Raises the events one after another without a frame between them, so the loader has to have
    /// finished with one before the next. Without a listener the call throws, and a missing loader
    /// cannot pass for a screen that did not open.
    /// </summary>
    private static void Open(params ReadOnlySpan<ScreenType> types)
    {
        foreach (var type in types)
            GameEvents.OpenScreen!(type);
    }

    private void Close(ScreenType type)
    {
        GameEvents.CloseScreen!(type);
        // Runs one frame, so that work put off to the next frame is done before a test looks at
        // what is left.
        world.Frame(0.02);
    }

    /// <summary>
    /// Sorted by name, so the expected lists are alphabetical and say nothing about which screen
    /// lies on top. Order answers that.
    /// </summary>
    private IEnumerable<string> Shown() => world.FindAll<UIScreen>().Select(screen => screen.Object.Name).Order();

    /// <summary>
    /// Throws when the screen is not there, so a comparison of two orders also proves that both are
    /// shown.
    /// </summary>
    private int Order(string screen) =>
        world.FindAll<UIScreen>().Find(each => each.Object.Name == screen)!.Object.Require<Canvas>().SortingOrder;
}

/// <summary>
/// One template serves five asset names, so these screens differ only in the name of their object
/// and in their entry in the table. They share the hook as well.
/// </summary>
[UIAsset("UIAssets-UI-Assets", "TestScreenA")]
[UIAsset("UIAssets-UI-Assets", "TestScreenB")]
[UIAsset("UIAssets-UI-Assets", "TestScreenC")]
[UIAsset("UIAssets-UI-Assets", "TestScreenD")]
[UIAsset("UIAssets-UI-Assets", "TestScreenE")]
public sealed class TestScreen : Template
{
    /// <summary>What a part of the screen does each time it opens.</summary>
    public static Action? WhenItBegins { get; set; }

    public override void Build(SceneObject root)
    {
        // The tests rely on these parts: Shown looks for the UIScreen, Order reads the Canvas, and
        // Part runs the hook when the screen begins.
        root.Add<Canvas>();
        root.Add<CanvasGroup>();
        root.Add<Part>();
        root.Add<UIScreen>();
    }

    private sealed class Part : Component, IScreenInitializable
    {
        /// <summary>
        /// Does nothing while no hook is set, which is the case in most tests.
        /// </summary>
        public void Initialize() => WhenItBegins?.Invoke();
    }
}

[UIAsset("UIAssets-UI-Assets", "BrokenTestScreen")]
public sealed class BrokenTestScreen : Template
{
    /// <summary>
    /// Fails while the screen is being built, before it has any parts. A hook that throws fails
    /// later, when the last screen has already gone, and that is why the two cases end differently.
    /// </summary>
    public override void Build(SceneObject root) => throw new InvalidOperationException("It has no parts.");
}
