/*
 * Drives a whole running game by touches, keys and controller events, and checks which part of the
 * idle screen shows and how the whirlix answers. The constructor brings a new game to idle for
 * each test and finds the screen. From there Launch pulls and waits for the spin, while Touch,
 * Hold and Draw send pointer events and run the frames in which the game takes them in. Shown
 * turns the visible groups into one string, so a test can compare the state of the screen together
 * with the phase.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Idle;
using Game.Tests.Audio;
using Kestrun.Whirlix;
using Managers.Installer;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using UI.Screens;
using UI.Screens.IdleScreen;

namespace Game.Tests.Idle;

/// <summary>What the idle screen shows and takes, from the show of the launcher through a run.</summary>
public sealed class IdleStatesTests : IDisposable
{
    private readonly RunningGame game;
    private readonly IdleScreenController screen;

    public IdleStatesTests()
    {
        game = new RunningGame();
        game.RunToIdle();
        screen = game.World.FindFirst<IdleScreenController>()!;
    }

    /// <summary>
    /// Looked up at each use, because reading a level anew can put another controller in place of
    /// the old one. It must not be used while there is none.
    /// </summary>
    private static WhirlixController Whirlix => CurrentWhirlix.Instance.Controller!;

    private Vector2 Middle => game.World.Get<Screen>().Size / 2;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_state_has_its_own_part_of_the_screen_and_a_way_back()
    {
        List<IdleScreenUiState> told = [];
        screen.UiStateChanged += () => told.Add(screen.UiState);
        Assert.Equal((IdleScreenUiState.Idle, "Offers"), (screen.UiState, Shown()));

        Touch(Middle);
        Assert.Equal((IdleScreenUiState.Launch, "Launch"), (screen.UiState, Shown()));
        // Going back without a pull returns to the offers, which is why Launch and Idle both stand
        // in the list before the real launch.
        Touch(PlaceOf(screen.Back));
        Assert.Equal((WhirlixPhase.Upgrade, "Offers"), (Whirlix.Phase, Shown()));

        Launch();
        Assert.Equal((IdleScreenUiState.Ingame, "Run"), (screen.UiState, Shown()));
        game.RunUntil(() => Whirlix.Phase == WhirlixPhase.Stopped);
        game.RunFrames(20);
        // Once stopped, no group but the energy may take the pointer. The end of a run raises no
        // further change of state either, so the list below ends with Ingame.
        Assert.Equal("", Shown());
        Assert.Equal([IdleScreenUiState.Launch, IdleScreenUiState.Idle, IdleScreenUiState.Launch, IdleScreenUiState.Ingame], told);
    }

    [Theory]
    [InlineData("true", "Offers")]
    [InlineData("false", "Launch")]
    public void A_level_that_starts_ready_to_be_pulled_shows_its_offers_first_unless_designers_keep_them_back(string showsOffers, string shown)
    {
        // The setting is read before the level, so it already holds when the new whirlix starts
        // attached.
        game.ReadAnew("GameSettings/GameSettings", $$"""{ "showUpgradeButtonsOnIdleOpen": {{showsOffers}} }""");
        // The old controller is kept for comparison, since waiting for just any controller would
        // end at once with this one.
        var old = Whirlix;
        game.ReadAnew("Levels/Level_1", """{ "goals": { "winDistanceMeters": 780 }, "bladeSpawn": { "startInAttachedPhase": true } }""");
        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { } whirlix && whirlix != old);
        // The transition has to end, and the groups need their frames to fade, before Shown tells
        // the final state.
        game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
        game.RunFrames(60);

        Assert.Equal(shown, Shown());
    }

    [Fact]
    public void Only_a_touch_on_the_free_world_starts_the_launch()
    {
        var settings = game.World.FindAll<Button>().Find(button => button.Object.Name == "Settings")!;
        // Half the button's width plus 20 gives a point 20 units beyond its left edge, turned into
        // pixels for the touch. A touch that close to a button must not start the launch.
        var edge = settings.Rect.WorldCenter - new Vector2((settings.Rect.Size.X / 2) + 20, 0);
        Touch(game.World.Get<UserInterface>().Space.ToPixels(edge));
        Assert.Equal(WhirlixPhase.Upgrade, Whirlix.Phase);

        // While the presentation is busy the offers are gone as well, and a touch on the free
        // world does nothing.
        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(true));
        Touch(Middle);
        game.RunFrames(30);
        Assert.Equal((WhirlixPhase.Upgrade, ""), (Whirlix.Phase, Shown()));

        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(false));
        // Only the value is set and no screen is opened, so it is CurrentPopup itself that holds
        // back the launch, with the offers still shown.
        game.Do(() => GameEvents.CurrentPopup = ScreenType.Settings);
        Touch(Middle);
        Assert.Equal((WhirlixPhase.Upgrade, "Offers"), (Whirlix.Phase, Shown()));

        game.Do(() => GameEvents.CurrentPopup = ScreenType.None);
        Touch(Middle);
        Assert.Equal(WhirlixPhase.Attached, Whirlix.Phase);
    }

    [Fact]
    public void A_popup_over_a_run_holds_it_and_takes_the_stick_until_it_is_closed()
    {
        Launch();
        var stick = game.World.FindFirst<FloatingJoystick>()!;
        Hold(Middle, new Vector2(80, 0));
        Assert.True(Whirlix.SteeringSide > 0.5f);

        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        var place = Whirlix.DistanceSinceLaunch;
        game.RunFrames(60);
        // The distance is compared exactly: after 60 frames under the popup the whirlix must not
        // have moved at all.
        Assert.Equal((true, false, place), (IdleScreenInputGate.IsSuspendedByPopup, stick.Object.IsActive, Whirlix.DistanceSinceLaunch));

        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        // The finger was never lifted, yet the stick comes back at 0. The old pull to the side
        // must not go on steering after the popup.
        Assert.Equal((true, 0), (stick.Object.IsActive, Whirlix.SteeringSide));
        game.RunFrames(60);
        Assert.True(Whirlix.DistanceSinceLaunch > place + 5);
    }

    [Theory]
    [InlineData(3, -1)]
    [InlineData(80, 1)]
    public void Keys_steer_as_long_as_the_mouse_is_not_drawn_aside(float pixels, float side)
    {
        Launch();
        Hold(Middle, new Vector2(pixels, 0));
        game.World.Get<PlayerInput>().Send(InputEvent.Key(Key.Left, down: true));
        game.RunFrames(2);

        // Left is down in both cases. A drag of 3 pixels leaves the key in charge, for a side near
        // -1, while 80 pixels to the right win over it, for a side near 1.
        Assert.Equal(side, Whirlix.SteeringSide, 0.5f);
    }

    [Fact]
    public void The_first_finger_steers_even_if_it_was_there_before_the_run()
    {
        var input = game.World.Get<PlayerInput>();
        Hold(Middle, new Vector2(0, -200));
        input.Send(InputEvent.Release());
        game.RunFrames(3);
        // The finger comes back three frames after the release that launches, before the wait for
        // the spin, and has to be taken up as the steering one.
        input.Send(InputEvent.Press(Middle, 0));
        game.RunUntil(() => Whirlix.IsSpinning);

        input.Send(InputEvent.Move(Middle + new Vector2(80, 0), 0));
        // A second finger goes down on the other side and up again. Neither may disturb finger 0,
        // which stays drawn to the right.
        input.Send(InputEvent.Press(Middle - new Vector2(100, 0), 1));
        game.RunFrames(2);
        input.Send(InputEvent.Release(1));
        game.RunFrames(2);
        Assert.True(Whirlix.SteeringSide > 0.5f);

        input.Send(InputEvent.Release(0));
        game.RunFrames(2);
        Assert.Equal(0, Whirlix.SteeringSide);
    }

    [Fact]
    public void A_thumb_that_rests_on_the_screen_keeps_no_other_finger_from_playing()
    {
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("BoosterUpgradeLevel").Value = 1);
        var edge = Middle - new Vector2(200, 0);
        // Finger 0 rests without moving while finger 1 makes the pull, so the launch must not
        // depend on which finger came first.
        Draw(finger: 0, edge, Vector2.Zero);
        Draw(finger: 1, Middle, new Vector2(0, -200));
        game.World.Get<PlayerInput>().Send(InputEvent.Release(1));
        game.RunUntil(() => Whirlix.IsSpinning);

        // The resting thumb is lifted and set down anew, so the same is tried during the run,
        // again with finger 0 pressed first.
        game.World.Get<PlayerInput>().Send(InputEvent.Release(0));
        Draw(finger: 0, edge, Vector2.Zero);
        Draw(finger: 1, Middle, new Vector2(20, 0));
        Draw(finger: 1, Middle, new Vector2(80, 0), isDown: true);
        var side = Whirlix.SteeringSide;
        Assert.True(side > 0.3f);

        // The third finger starts on the boost button and moves 20 pixels left. It fires the
        // boost, and the side stays exactly as finger 1 holds it.
        Draw(finger: 2, PlaceOf(game.World.FindFirst<BoostButton>()!), new Vector2(-20, 0));
        Assert.Equal((true, side), (Whirlix.Boost.IsBoostActive, Whirlix.SteeringSide));
        // The resting thumb now moves too, but finger 1 still has the stick, so this changes
        // nothing.
        Draw(finger: 0, edge, new Vector2(-80, 0), isDown: true);
        Assert.Equal(side, Whirlix.SteeringSide);

        // Two thumbs may take turns, and the second be down before the first is up.
        game.World.Get<PlayerInput>().Send(InputEvent.Release(1));
        // Finger 0 stood at -80 when finger 1 went up. Going to -60 is a small way back and
        // doesn't steer, while -120 lies 40 pixels beyond and steers left.
        Draw(finger: 0, edge, new Vector2(-60, 0), isDown: true);
        Assert.Equal(0, Whirlix.SteeringSide);
        Draw(finger: 0, edge, new Vector2(-120, 0), isDown: true);
        Assert.True(Whirlix.SteeringSide < -0.3f);
    }

    [Fact]
    public void A_run_that_is_given_up_earns_only_what_it_found_and_leaves_the_best_distance_alone()
    {
        var found = 0d;
        // Adds up the coins picked up on the road. In a new game the money must equal this sum
        // after giving up, so nothing may be paid for the distance.
        GameEvents.RunCoinCollected += coins => found += coins;
        Launch();
        game.RunUntil(() => Whirlix.DistanceSinceLaunch > 10);
        // The first request only prepares the giving up, and the run goes on. The button and R
        // count as the same request, so R completes it.
        Touch(PlaceOf(screen.Restart));
        Assert.Equal(WhirlixPhase.Spinning, Whirlix.Phase);
        game.Press(Key.R);

        Assert.Equal((WhirlixPhase.Upgrade, "Offers", found), (Whirlix.Phase, Shown(), GameEvents.GetMoney!()));
        Assert.Equal(0, game.World.FindFirst<BestDistanceLabel>()!.Distance.Value);
    }

    [Fact]
    public void Prices_in_diamonds_fall_after_a_run_but_not_after_only_taking_aim()
    {
        var prices = TestGame.Service<ThreeButtonDiamondCounter>();
        // One step puts the launcher at 2 diamonds. Aiming and going back leaves it there, and
        // only a run that was launched brings it down to 1.
        prices.Increment(ThreeButtonUpgradeType.LAUNCHER);

        Touch(Middle);
        Touch(PlaceOf(screen.Retry));
        Assert.Equal((WhirlixPhase.Upgrade, 2), (Whirlix.Phase, prices.DiamondCost(ThreeButtonUpgradeType.LAUNCHER)));

        Launch();
        Touch(PlaceOf(screen.Restart));
        Touch(PlaceOf(screen.Restart));
        Assert.Equal(1, prices.DiamondCost(ThreeButtonUpgradeType.LAUNCHER));
    }

    [Fact]
    public void A_run_that_has_ended_cannot_be_given_up()
    {
        Launch();
        game.RunUntil(() => Whirlix.Phase == WhirlixPhase.Stopped);
        // The touches go to the place where the button stands after the stop. GiveUpRun is then
        // called directly, so the refusal is checked in the controller and not just on the screen.
        var restart = PlaceOf(screen.Restart);
        Touch(restart);
        Touch(restart);
        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());

        Assert.Equal(WhirlixPhase.Stopped, Whirlix.Phase);
    }

    [Fact]
    public void The_hand_shows_how_to_steer_until_the_player_has_done_it()
    {
        Launch();
        var hand = game.World.FindFirst<SteeringHand>()!.Object.Require<CanvasGroup>();
        game.RunFrames(60);
        Assert.Equal(1, hand.Alpha);

        Hold(Middle, new Vector2(80, 0));
        game.RunFrames(30);
        Assert.Equal(0, hand.Alpha);

        game.World.Get<PlayerInput>().Send(InputEvent.Release());
        // The second run belongs to the same game, so the hand must stay away because the player
        // has steered before, though nobody steers in this run.
        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
        Launch();
        game.RunFrames(60);
        Assert.Equal(0, hand.Alpha);
    }

    [Fact]
    public void A_bought_boost_fires_once_a_run_by_a_press_that_does_not_steer_or_by_space()
    {
        Launch();
        // Inactive objects are included, because the button is hidden until a boost has been
        // bought.
        var boost = game.World.FindAll<BoostButton>(includeInactive: true).Single();
        Assert.False(boost.Object.IsActive);

        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("BoosterUpgradeLevel").Value = 1);
        game.RunFrames(1);
        Assert.True(boost.Button.IsUsable);
        var input = game.World.Get<PlayerInput>();
        // The press starts on the button and is drawn 20 pixels aside, and the stick must still
        // read zero.
        Hold(game.World.Get<UserInterface>().Space.ToPixels(boost.Rect.WorldCenter), new Vector2(20, 0));
        Assert.True(Whirlix.Boost.IsBoostActive);
        Assert.Equal(Vector2.Zero, game.World.FindFirst<FloatingJoystick>()!.Value);
        input.Send(InputEvent.Release());
        game.RunFrames(1);
        // While the boost lasts the button stays visible but can't be used, and the end of the
        // boost doesn't bring it back.
        Assert.Equal((true, true, false), (Whirlix.Boost.IsBoostActive, boost.Object.IsActive, boost.Button.IsUsable));
        game.RunUntil(() => !Whirlix.Boost.IsBoostActive);
        Assert.False(boost.Button.IsUsable);

        // A new run makes the spent boost ready again, and this time space fires it.
        game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
        Launch();
        game.RunFrames(1);
        game.Press(Key.Space);
        Assert.True(Whirlix.Boost.IsBoostActive);
    }

    [Fact]
    public void Each_run_tells_that_its_boost_is_ready()
    {
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("BoosterUpgradeLevel").Value = 1);
        for (var runs = 1; runs <= 2; runs++)
        {
            Launch();
            game.RunFrames(10);
            // The count runs on over both runs, so it must be 1 in the first and 2 in the second:
            // one sound for each run, not one for each purchase.
            Assert.Equal(runs, sounds.Played.Count(static sound => sound.Preset == SoundPresetId.BoostReady));
            game.Press(Key.R);
            game.Press(Key.R);
        }
    }

    [Fact]
    public void The_launch_tells_what_the_upgrades_since_the_last_one_have_changed()
    {
        // Joins the texts of the active gain labels with spaces, so an empty string means that no
        // gain is told.
        string Told() => string.Join(' ', game.World.FindFirst<UpgradeGains>()!.Object.GetAllInChildren<Label>()
            .Where(static label => label.Object.IsActive && label.Object.Name == "Gain").Select(static label => label.Text));
        game.Do(static () => TestGame.Service<UpgradeSales>().Give(ThreeButtonUpgradeType.INCOME));
        Launch();
        Assert.Equal("x1.1", Told());

        // Two presses give up the run. Nothing is bought before the next launch, so there is
        // nothing left to tell.
        game.Press(Key.R);
        game.Press(Key.R);
        Launch();
        Assert.Equal("", Told());
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(200, true)]
    public void Only_a_second_press_soon_after_the_first_gives_up_a_run(int frames, bool goesOn)
    {
        Launch();
        game.RunFrames(10);
        game.Press(Key.R);
        // After 30 frames the second press still belongs to the first and ends the run. After 200
        // the first has lapsed, so the second counts as a new first press and the run goes on.
        game.RunFrames(frames);
        Assert.True(Whirlix.HasLaunched);

        game.Press(Key.R);
        game.RunFrames(1);
        Assert.Equal(goesOn, Whirlix.HasLaunched);
    }

    [Theory]
    [InlineData(Key.Escape, Key.Escape)]
    [InlineData(Key.Escape, Key.Enter)]
    [InlineData(Key.PadStart, Key.PadStart)]
    public void A_key_pauses_a_run_and_another_resumes_it(Key pause, Key resume)
    {
        game.World.Get<PlayerInput>().Send(InputEvent.Controller(ControllerKind.Letters));
        Launch();
        game.RunFrames(10);
        game.Press(pause);
        game.RunFrames(10);
        // The place is taken after ten frames, when the pause has set in, and must be exactly the
        // same 30 frames later.
        var paused = Whirlix.Center;
        game.RunFrames(30);
        Assert.Equal((ScreenType.Settings, paused), (GameEvents.CurrentPopup, Whirlix.Center));

        game.Press(resume);
        game.RunFrames(30);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
        Assert.True(Vector3.Distance(paused, Whirlix.Center) > 1);
    }

    [Fact]
    public void Pull_and_run_are_shown_without_garbage()
    {
        Hold(Middle, new Vector2(0, -20));
        var input = game.World.Get<PlayerInput>();
        // Each measured step draws the finger 10 pixels further, from 30 on, so the screen has a
        // changing pull to show.
        var pull = 20;
        Assert.Equal(0, Garbage.Of(() =>
        {
            input.Send(InputEvent.Move(Middle - new Vector2(0, pull += 10)));
            game.RunFrames(2);
        }));

        input.Send(InputEvent.Release());
        game.RunUntil(() => Whirlix.IsSpinning);
        // The first second or so of the run is left out of the measure, so what is made once at
        // its start doesn't count.
        game.RunFrames(60);
        Assert.Equal(0, Garbage.Of(() => game.RunFrames(10)));
    }

    /// <summary>With its sound, its place in the saved game, the quests, the event for the maker, and all that the player sees of it.</summary>
    [Fact]
    public void A_coin_on_the_road_leaves_next_to_no_garbage()
    {
        var (coins, costs) = (0, new List<long>());
        GameEvents.RunCoinCollected += _ => coins++;
        Launch();
        while (Whirlix.IsSpinning)
        {
            // The counter covers the current thread alone, so work done on other threads isn't
            // part of the cost.
            var before = (Coins: coins, Bytes: GC.GetAllocatedBytesForCurrentThread());
            game.RunFrames(1);
            // Frames without a coin are dropped. The bytes of a frame are shared among its coins,
            // so 2400 bytes with two coins enter as one cost of 1200.
            if (coins > before.Coins)
                costs.Add((GC.GetAllocatedBytesForCurrentThread() - before.Bytes) / (coins - before.Coins));
        }

        // The middle entry is the median only in a sorted list, and at least ten costs are asked
        // for so that it means something.
        costs.Sort();
        Assert.InRange(costs.Count, 10, int.MaxValue);
        // Lists grow now and then, so it is the usual coin that counts.
        Assert.InRange(costs[costs.Count / 2], 0, 1500);
    }

    /// <summary>The parts of the screen that are there, by their names. The energy belongs to more than one state.</summary>
    private string Shown() => string.Join(", ", game.World.FindAll<FadingGroup>()
        .Where(group => group != screen.Energy && group.Object.Require<CanvasGroup>().BlocksPointer).Select(group => group.Object.Name));

    /// <summary>
    /// Parts stand in the units of the interface and touches are sent in pixels, so the position is
    /// converted before use.
    /// </summary>
    private Vector2 PlaceOf(Component part) => game.World.Get<UserInterface>().Space.ToPixels(part.Transform.Position.AsVector2());

    private void Launch()
    {
        game.Pull();
        game.RunUntil(() => Whirlix.IsSpinning);
    }

    /// <summary>
    /// A drag of no length over 30 frames, which also gives the groups time to fade before Shown is
    /// read.
    /// </summary>
    private void Touch(Vector2 place) => game.Drag(place, Vector2.Zero, frames: 30);

    /// <summary>
    /// Leaves the finger down, so a test can draw it further with isDown set, which sends no second
    /// press. The way counts from the given place and not from where the finger was last: 20 and
    /// then 80 end at 80.
    /// </summary>
    private void Draw(int finger, Vector2 place, Vector2 way, bool isDown = false)
    {
        var input = game.World.Get<PlayerInput>();
        if (!isDown)
            input.Send(InputEvent.Press(place, finger));

        game.RunFrames(1);
        input.Send(InputEvent.Move(place + way, finger));
        game.RunFrames(10);
    }

    private void Hold(Vector2 place, Vector2 way)
    {
        var input = game.World.Get<PlayerInput>();
        input.Send(InputEvent.Press(place));
        // A frame passes between press and move, so the game sees the finger land before it is
        // drawn aside. It stays down until the test sends a release.
        game.RunFrames(1);
        input.Send(InputEvent.Move(place + way));
        game.RunFrames(30);
    }
}
