/*
 * Drives the tutorial screen and the manager that queues tutorials, in the main scene without a
 * level. Most tests build a tutorial with Make, pass it to the manager through Show and go through
 * its messages with Answer, which clicks whatever the screen currently waits for. Others raise the
 * game's own events, to see when a request waits, is dropped or comes up. The Settings button of
 * the idle screen serves as the button that messages point at.
 */
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.UI;
using global::Tutorial;
using global::Tutorial.Managers;
using global::Tutorial.Scriptables;
using global::Tutorial.UI;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Scriptables;
using Tickwell;

namespace Game.Tests.Tutorial;

/// <summary>What each kind of message waits for, and how tutorials follow each other.</summary>
public sealed class TutorialScreenTests : IDisposable
{
    /// <summary>
    /// Must stay above the manager's field: initializers run in this order, and the service can be
    /// resolved only once a game has built the container.
    /// </summary>
    private readonly TestScreens game = new();
    private readonly List<TutorialType> closed = [];
    private readonly TutorialManager tutorials = TestGame.Service<TutorialManager>();
    private readonly Button target;

    public TutorialScreenTests()
    {
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        GameEvents.TutorialScreenClosed += closed.Add;
        // Found only after the idle screen was opened in the constructor's first step.
        target = game.World.FindAll<Button>().Find(static button => button.Object.Name == "Settings")!;
    }

    private static bool IsShown => GameEvents.CurrentPopup == ScreenType.TutorialScreen;

    private TutorialScreenController Screen => game.World.FindFirst<TutorialScreenController>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Messages_wait_for_the_button_that_leads_on_or_for_the_one_they_show()
    {
        // The step belongs to message 1, counted from 0, which is the second of three and the one
        // that highlights.
        AddStep(message: 1);
        Show(Make(messages: 3) with { MessageActions = new Dictionary<int, TutorialActionType> { [1] = TutorialActionType.Highlight } });
        Assert.Equal(Screen.Speech.Next, Screen.WayOn);

        Answer();
        // While the button itself is the way on, its canvas is sorted apart from its surroundings
        // and the speech is faded out.
        Assert.Equal((target, true), (Screen.WayOn, target.Object.Require<Canvas>().OverridesSorting));
        Assert.Equal(0, Screen.Speech.Object.Require<CanvasGroup>().Alpha);

        Answer();
        // The third message has no action of its own, so the speech leads on again and the
        // button's sorting is put back.
        Assert.Equal((Screen.Speech.Next, false), (Screen.WayOn, target.Object.Require<Canvas>().OverridesSorting));
        Answer();
        Assert.Equal((false, 1), (IsShown, closed.Count));
    }

    [Fact]
    public void The_guide_may_be_gone_before_it_has_turned()
    {
        Show(Make(messages: 1));
        game.Do(() => Screen.Object.GetInChildren<TutorialGuide>()!.Turn());
        game.RunFrames(5);
        // The screen is destroyed five frames after the turn began, and the frames after it would
        // log an error if the turn still reached for the guide.
        game.Do(Screen.Object.DestroyNow);
        game.RunFrames(5);

        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_button_that_is_not_there_holds_up_nobody()
    {
        // No step was added for this message, so there is nothing to highlight; one answer must
        // still end the tutorial.
        Show(Make(messages: 1) with { MessageActions = new Dictionary<int, TutorialActionType> { [0] = TutorialActionType.HighlightWithKate } });

        Answer();
        Assert.False(IsShown);
    }

    [Fact]
    public void A_message_may_go_on_by_itself_or_leave_only_a_mark_on_the_button()
    {
        var step = AddStep(message: 1);
        Show(Make(messages: 2) with
        {
            MessageActions = new Dictionary<int, TutorialActionType>
            {
                [0] = TutorialActionType.AutoProceed,
                [1] = TutorialActionType.HighlightWithoutForce,
            },
        });
        // A message that goes on by itself offers nothing to press, so Answer could not be used
        // here.
        Assert.Null(Screen.WayOn);

        // Four seconds without a click take the player through both messages. The popup closes,
        // but the mark stays until the button is pressed.
        game.RunFrames(4 * 60);
        Assert.Equal((false, 1, true), (IsShown, closed.Count, step.IsHighlighted));
        game.Do(target.Click);
        Assert.False(step.IsHighlighted);
    }

    [Fact]
    public void The_next_tutorial_comes_when_the_first_was_closed_whoever_did_that()
    {
        var (first, second) = (Make(messages: 1), Make(messages: 1) with { TutorialType = TutorialType.RaceButton });
        game.Do(() => tutorials.Request(first));
        Show(second);
        // Show only proves that some tutorial is up; this one tells that it is the first, with the
        // second still waiting.
        Assert.Equal(first, tutorials.Current);

        // Closed from outside instead of by its own button, which must count as closed all the
        // same.
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.TutorialScreen));
        Assert.Equal([first.TutorialType], closed);
        // The second does not come in the same moment, but within the next 120 frames.
        Assert.False(IsShown);
        game.RunFrames(120);
        Assert.Equal((second, true), (tutorials.Current, IsShown));

        // Opening another screen closes the second as well, and nothing is left waiting.
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(120);
        Assert.Equal((false, false), (IsShown, tutorials.IsBusy));
    }

    [Fact]
    public void A_tutorial_waits_while_the_player_is_busy_and_is_dropped_once_it_is_done()
    {
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        game.Do(() => GameEvents.RequestTutorial.Raise(TutorialType.FirstUpgrade));
        game.Do(() => GameEvents.RequestTutorial.Raise(TutorialType.TabDependentTuning));
        game.RunFrames(120);
        Assert.False(IsShown);

        // Completed while it still waits, so the manager must drop it and go on to the other
        // request.
        game.Do(() => GameEvents.CompleteTutorial.Raise(TutorialType.FirstUpgrade));
        // Set before the settings close, so that there is no moment in which the player counts as
        // free.
        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(true));
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        game.RunFrames(120);
        Assert.False(IsShown);

        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(false));
        game.RunFrames(120);
        Assert.Equal(TutorialType.TabDependentTuning, tutorials.Current?.TutorialType);
    }

    [Fact]
    public void A_key_that_is_held_on_a_card_is_not_taken_for_a_pull()
    {
        // Enough for the cards to be pressed, which then come in.
        game.Do(static () => GameEvents.AddMoney.Raise(1000));
        game.RunFrames(60);
        game.Press(Key.Up);
        game.Do(() => GameEvents.RequestTutorial.Raise(TutorialType.TabDependentTuning));
        // The key is down for two seconds, as long as other tests give a tutorial to appear, and
        // the guide must hold back all that time.
        game.Press(Key.Enter, frames: 120);
        Assert.False(IsShown);

        game.RunFrames(60);
        Assert.True(IsShown);
    }

    [Fact]
    public void Whoever_skips_tutorials_sees_none()
    {
        // Set before the request, which then must leave nothing shown and nothing waiting.
        TestGame.Service<GameSetttingsSO>().SkipTutorial = true;
        game.Do(() => GameEvents.RequestTutorial.Raise(TutorialType.FirstUpgrade));
        game.RunFrames(120);

        Assert.Equal((false, false), (IsShown, tutorials.IsBusy));
    }

    [Fact]
    public void After_the_third_upgrade_the_player_hears_of_new_parts_and_may_buy_coins()
    {
        GameEvents.IsIdleWorldReady = true;
        var sales = TestGame.Service<UpgradeSales>();
        foreach (var type in Enum.GetValues<ThreeButtonUpgradeType>())
            game.Do(() => sales.Give(type));

        // They may be about to buy another.
        game.RunFrames(20);
        Assert.False(IsShown);
        // After 180 frames in all the tutorial is up; at 20 it was not yet.
        game.RunFrames(160);
        Assert.Equal(TutorialType.TabDependentTuning, tutorials.Current?.TutorialType);
        Answer();
        Assert.True(GameEvents.IsTutorialCompleted!(TutorialType.TabDependentTuning));
    }

    /// <summary>
    /// The guide comes when the highest level reached is 2, and stays away when it is 3.
    /// </summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void The_guide_explains_energy_on_the_first_level_that_costs_some(int level, bool comes)
    {
        game.RunUntil(static () => Stopwatch.IsInitialized);
        game.Press(Key.Tab);
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = level);
        game.RunFrames(120);
        Assert.Equal(comes, IsShown);
        if (!comes)
            return;

        // By keys one goes on too, and not to what is explained.
        Assert.Equal(Screen.Speech.Next, Screen.WayOn);
        game.Press(Key.Enter);
        game.RunFrames(60);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
        // Coming back to the idle screen must not bring the explanation a second time.
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(120);
        Assert.False(IsShown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_may_wait_for_its_tutorial_but_not_for_one_that_never_comes(bool isSkipping)
    {
        // Set before the buttons are added, since their state is checked without a frame in
        // between.
        TestGame.Service<GameSetttingsSO>().SkipTutorial = isSkipping;
        var hidden = AddWaiting(TutorialType.FirstUpgrade, isHidden: true);
        var locked = AddWaiting(TutorialType.TabDependentTuning, isHidden: false);
        // Nothing holds this one back, whether tutorials are skipped or not, as its tutorial is
        // one that never comes.
        var free = AddWaiting(TutorialType.RaceButton, isHidden: true);
        Assert.Equal((isSkipping, isSkipping, true), (hidden.Button.IsUsable, locked.Button.IsUsable, free.Button.IsUsable));
        // Without skipping, the hidden button has an alpha of 0 and the locked one shows its lock;
        // with skipping, the values are 1 and no lock.
        Assert.Equal((isSkipping ? 1 : 0, !isSkipping), (hidden.Object.Require<CanvasGroup>().Alpha, IsLocked(locked)));

        // The two are freed in different ways: the hidden one by being highlighted, the locked one
        // by the completion of its tutorial.
        game.Do(() => hidden.Object.Require<TutorialStep>().HighlightWithoutForce());
        game.Do(() => GameEvents.CompleteTutorial.Raise(TutorialType.TabDependentTuning));
        Assert.Equal((true, true), (hidden.Button.IsUsable, locked.Button.IsUsable));
        Assert.Equal((1, false), (hidden.Object.Require<CanvasGroup>().Alpha, IsLocked(locked)));

        static bool IsLocked(IconButton button) => button.Object.Require<TutorialStep>().LockObject.IsActive && button.Icon.Alpha < 1;
    }

    [Fact]
    public void A_mark_leaves_with_its_tutorial_or_with_the_first_press_of_its_button()
    {
        // One mark is tied to the DungeonButton tutorial, the other to a click on the target.
        var (withTutorial, withPress) = (target.Rect.AddIcon("done").Object, target.Rect.AddIcon("done").Object);
        game.Do(() =>
        {
            withTutorial.Add(new HighlightAutoRemover { TutorialType = TutorialType.DungeonButton });
            target.Object.Add(new HighlightRemover { TargetButton = target, HighlightObject = withPress });
        });
        // The end of a different tutorial must leave both marks alone.
        Show(Make(messages: 1) with { TutorialType = TutorialType.RaceButton });
        Answer();
        Assert.Equal((true, true), (withTutorial.IsActiveSelf, withPress.IsActiveSelf));

        // Make gives the type DungeonButton, so this is the tutorial that the first mark waits
        // for.
        Show(Make(messages: 1));
        Answer();
        Assert.Equal((false, true), (withTutorial.IsActiveSelf, withPress.IsActiveSelf));
        game.Do(target.Click);
        game.RunFrames(1);
        // The remover takes itself off the button too, once its mark is gone.
        Assert.Equal((false, null), (withPress.IsActiveSelf, target.Object.Get<HighlightRemover>()));
    }

    [Fact]
    public void A_new_tutorial_can_be_asked_for_at_once()
    {
        game.ReadAnew("Tutorials/Race", """
            { "tutorialType": "raceButton", "saveKey": "Race", "tutorialMessages": ["Tutorial/NewPart"], "anaYPos": 900 }
            """);
        Assert.True(tutorials.IsAhead(TutorialType.RaceButton));
        game.Do(() => GameEvents.RequestTutorial.Raise(TutorialType.RaceButton));
        // The file changes between the request and the showing, and the message shown must be the
        // new one.
        game.ReadAnew("Tutorials/Race", """{ "tutorialType": "raceButton", "saveKey": "Race", "tutorialMessages": ["Tutorial/Energy"] }""");
        game.RunFrames(120);

        Assert.Equal((TutorialType.RaceButton, "Tutorial/Energy"), (tutorials.Current!.TutorialType, tutorials.Current.TutorialMessages.Single()));
        Answer();
        Assert.False(tutorials.IsAhead(TutorialType.RaceButton));
    }

    /// <summary>
    /// Adds a button beside the target that waits for a tutorial, either hidden or locked, never
    /// both.
    /// </summary>
    private IconButton AddWaiting(TutorialType type, bool isHidden)
    {
        var button = IconButton.Add(target.Rect.ParentRect!, "Waiting", Tone.Blue, "rocket");
        game.Do(() => button.Object.Add(new PlainTutorialStep
        {
            TutorialType = type, TargetButton = button.Button, HighlightTarget = button.Rect, HideOnWait = isHidden, LockOnWait = !isHidden,
        }));
        return button;
    }

    /// <summary>
    /// The type is the one AddStep uses, so that its steps fit these tutorials. Tests that need
    /// another type change it in a copy.
    /// </summary>
    private static TutorialDataSO Make(int messages) => new()
    {
        TutorialType = TutorialType.DungeonButton, SaveKey = "Test", TutorialMessages = [.. Enumerable.Repeat("Tutorial/NewPart", messages)],
    };

    private PlainTutorialStep AddStep(int message)
    {
        var step = new PlainTutorialStep
        {
            TutorialType = TutorialType.DungeonButton, ButtonID = message, TargetButton = target, HighlightTarget = target.Rect,
        };
        game.Do(() => target.Object.Add(step));
        return step;
    }

    /// <summary>
    /// Two seconds let the manager bring the tutorial up. The test fails here if it does not, so
    /// callers need no check of their own.
    /// </summary>
    private void Show(TutorialDataSO tutorial)
    {
        game.Do(() => tutorials.Request(tutorial));
        game.RunFrames(120);
        Assert.True(IsShown);
    }

    /// <summary>
    /// Needs a message that offers a way on. The frames afterwards let the next message come in or
    /// the screen close.
    /// </summary>
    private void Answer()
    {
        game.Do(Screen.WayOn!.Click);
        game.RunFrames(60);
    }
}
