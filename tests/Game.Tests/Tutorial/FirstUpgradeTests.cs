/*
 * Plays the tutorial for the first upgrade from a written save to its end, and checks what was
 * bought, whether the guide is still up and whether the tutorial counts as done. A test first
 * writes the player's values into a folder, then starts either a whole game through Start or the
 * main scene alone through OpenIdleScreen. Both put the game into one field, which the helpers for
 * pulling and looking things up rely on. Time passes only in the frames a test runs, so it waits
 * for the guide before it sends input.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.Preferences;
using Engine.UI;
using Game.Core;
using Game.Economy;
using global::Tutorial.UI;
using Kestrun.Whirlix;
using UI.Screens;

namespace Game.Tests.Tutorial;

/// <summary>The way of new players to their first upgrade, and of those who find it without help.</summary>
public sealed class FirstUpgradeTests : IDisposable
{
    /// <summary>
    /// It outlives each single game, so a second game started on it finds what the first one saved.
    /// </summary>
    private readonly TestFolder data = new();
    /// <summary>
    /// Null until Start or OpenIdleScreen has run, which is why Restart asks before it disposes.
    /// </summary>
    private TestGame game = null!;

    private static WhirlixController Whirlix => CurrentWhirlix.Instance.Controller!;

    private static bool IsGuideThere => GameEvents.CurrentPopup == ScreenType.TutorialScreen;

    private static bool IsDone => GameEvents.IsTutorialCompleted!(TutorialType.FirstUpgrade);

    private static UpgradeSales Sales => TestGame.Service<UpgradeSales>();

    /// <summary>There players take hold of the whirlix. The guide's words lie over it.</summary>
    private Vector2 Sled => game.World.Get<Screen>().Size * new Vector2(0.5f, 0.4f);

    /// <summary>
    /// A game that is given a folder does not delete it, so the test does, once the game has ended.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void After_the_first_run_the_guide_shows_what_to_buy_and_a_press_there_buys_it()
    {
        Start(coins: 0);
        game.RunFrames(120);
        // Two seconds without a coin must not bring the guide; it comes only after the run below.
        Assert.False(IsGuideThere);

        Pull();
        game.RunUntil(() => Whirlix.Phase == WhirlixPhase.Stopped);
        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.ResetAfterRun());
        game.RunUntil(() => IsGuideThere);
        game.RunFrames(60);
        game.Tap(game.World.FindFirst<TutorialScreenController>()!.WayOn!);

        // One purchase takes an upgrade from level 1 to 2.
        Assert.Equal((2, false, true), (Sales.LevelOf(ThreeButtonUpgradeType.SPINNER), IsGuideThere, IsDone));
        // The new game reads the same folder, so this shows that the completion was saved and not
        // just remembered.
        Restart();
        game.RunFrames(120);
        Assert.Equal((false, true), (IsGuideThere, IsDone));
    }

    /// <summary>
    /// The numbers are shares of the window's width and height, so 0.5 and 0.5 is its middle.
    /// </summary>
    [Theory]
    [InlineData(0.11f, 0.74f)]
    [InlineData(0.5f, 0.5f)]
    public void A_tap_beside_what_the_guide_shows_only_sends_it_away(float x, float y)
    {
        Start(coins: 100);
        game.RunUntil(() => IsGuideThere);
        game.RunFrames(60);
        game.Tap(game.World.Get<Screen>().Size * new Vector2(x, y));
        game.RunFrames(60);

        // All 100 coins and the phase Upgrade show that the tap neither bought anything nor
        // launched.
        Assert.Equal((false, true, 100, WhirlixPhase.Upgrade), (IsGuideThere, IsDone, GameEvents.GetMoney!(), Whirlix.Phase));
    }

    [Fact]
    public void Whoever_would_rather_buy_another_upgrade_gets_it_with_one_tap()
    {
        Start(coins: 100);
        game.RunUntil(() => IsGuideThere);
        game.RunFrames(60);
        // Taken before the tap, while the launcher is still at the level that is paid for.
        var left = 100 - Sales.PriceOf(ThreeButtonUpgradeType.LAUNCHER);
        game.Tap(game.World.FindAll<SpinnerUpgradeButton>().Find(static card => card.Type == ThreeButtonUpgradeType.LAUNCHER)!);
        game.RunFrames(60);

        Assert.Equal((2, left, false, true), (Sales.LevelOf(ThreeButtonUpgradeType.LAUNCHER), GameEvents.GetMoney!(), IsGuideThere, IsDone));
    }

    [Theory]
    [InlineData(InputDevice.Pointer)]
    [InlineData(InputDevice.Keys)]
    [InlineData(InputDevice.Controller)]
    public void Whoever_pulls_the_launcher_instead_launches(InputDevice device)
    {
        Start(coins: 100);
        game.RunUntil(() => IsGuideThere);
        game.RunFrames(60);
        // Each way holds for a while and then lets go: 30 frames for the pointer, 60 for the key
        // and the stick.
        if (device == InputDevice.Pointer)
            Pull();
        else if (device == InputDevice.Keys)
            game.Press(Key.Space, frames: 60);
        else
            PullStick();

        game.RunUntil(() => Whirlix.IsSpinning);
        Assert.True(IsDone);
    }

    [Fact]
    public void A_press_that_was_under_way_when_the_guide_came_does_what_it_was_meant_for()
    {
        OpenIdleScreen("""{ "SoftCurrency11": "100" }""");
        game.RunUntil(() => IsGuideThere);
        // Unlike in the other tests, no frames pass between the guide's arrival and this tap.
        game.Tap(game.World.FindAll<SpinnerUpgradeButton>().Find(static card => card.Type == ThreeButtonUpgradeType.INCOME)!);

        Assert.Equal((2, false), (Sales.LevelOf(ThreeButtonUpgradeType.INCOME), IsGuideThere));
        game.RunFrames(120);
        Assert.Equal((false, true), (IsGuideThere, IsDone));
    }

    [Fact]
    public void Escape_sends_the_guide_away_and_a_game_that_was_killed_before_that_shows_it_again()
    {
        OpenIdleScreen("""{ "SoftCurrency11": "100" }""");
        game.RunUntil(() => IsGuideThere);
        // Flushed and read while the guide is still open, this is what a killed game would leave.
        // Ending the game may save more, so OpenIdleScreen writes this copy over it.
        game.World.Get<PreferenceStore>().Flush();
        var saved = data.Read("preferences.json");
        game.Dispose();

        OpenIdleScreen(saved);
        game.RunUntil(() => IsGuideThere);
        // The first is for what was there before the guide.
        game.Press(Key.Escape);
        // The guide is gone but not done, so it has to come again; only the second Escape
        // completes the tutorial.
        Assert.Equal((false, false), (IsGuideThere, IsDone));

        game.RunUntil(() => IsGuideThere);
        game.RunFrames(30);
        game.Press(Key.Escape);
        Assert.Equal((false, true), (IsGuideThere, IsDone));
    }

    [Fact]
    public void Whoever_buys_with_keys_what_the_guide_shows_has_the_ring_there_afterwards()
    {
        OpenIdleScreen("""{ "SoftCurrency11": "30" }""");
        game.RunUntil(() => IsGuideThere);
        game.RunFrames(60);
        // The first only shows the ring.
        game.Press(Key.Enter);
        game.RunFrames(60);
        game.Press(Key.Enter);
        game.RunFrames(60);

        Assert.Equal((2, false), (Sales.LevelOf(ThreeButtonUpgradeType.SPINNER), IsGuideThere));
        Assert.Equal("Whirlix", game.World.Get<UserInterface>().Focus.Current?.Object.Name);
    }

    /// <summary>
    /// The first save tells of a purchase by an upgrade level. The second has no such level, only
    /// coins under two keys and a reached level of 3.
    /// </summary>
    [Theory]
    [InlineData("""{ "SoftCurrency11": "100", "IncomeUpgradeLevel11": "2" }""")]
    [InlineData("""{ "SoftCurrency33": "100", "SoftCurrency11": "100", "ReachedMaxLevelID": "3" }""")]
    public void Whoever_has_bought_before_never_sees_the_guide(string progress)
    {
        OpenIdleScreen(progress);
        game.RunFrames(120);

        Assert.Equal((false, true), (IsGuideThere, IsDone));
    }

    /// <summary>For what needs no launcher.</summary>
    private void OpenIdleScreen(string progress)
    {
        // The save must be there before the game is made, which reads it while it is constructed.
        data.Write("preferences.json", progress);
        game = new TestScreens(data);
        // No level is loaded here that could report itself ready, so the test says so before it
        // opens the screen.
        GameEvents.IsIdleWorldReady = true;
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
    }

    private void Start(int coins)
    {
        data.Write("preferences.json", $$"""{ "SoftCurrency11": "{{coins}}" }""");
        Restart();
    }

    /// <summary>
    /// The old game has to end before the next one starts on the same folder and the same static
    /// state.
    /// </summary>
    private void Restart()
    {
        game?.Dispose();
        var started = new RunningGame(data);
        // Kept before the run to the idle screen, so that Dispose ends this game even if that run
        // fails.
        game = started;
        started.RunToIdle();
    }

    private void PullStick()
    {
        var input = game.World.Get<PlayerInput>();
        input.Send(InputEvent.Controller(ControllerKind.Letters));
        input.Send(InputEvent.Stick(-Vector2.UnitY));
        game.RunFrames(60);
        // No frame runs after the stick is let go; the caller's next frames take that in.
        input.Send(InputEvent.Stick(Vector2.Zero));
    }

    private void Pull() => game.Drag(Sled, new Vector2(0, -200), frames: 30);
}
