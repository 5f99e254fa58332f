/*
 * Feeds quest progress to the message on the idle screen and records which quest it shows from
 * frame to frame. Progress comes from made-up run results (TellOfRun), from the progress service,
 * or from a whirlix launched on a test course (PutWhirlix). Watch then lists what was shown in
 * turn, with null where there was no message. Tests name quests by their place in `quests`, a list
 * taken once in the constructor, so an index stays valid after its quest is done.
 */
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Idle;
using Game.Tests.Audio;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Managers.Installer;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using QuestSystem;
using UI.Screens.IdleScreen;

namespace Game.Tests.Quests;

/// <summary>Which quests the idle screen tells of, and when.</summary>
public sealed class SpinnerQuestTrackerTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly SpinnerQuestView view;

    /// <summary>Not done yet.</summary>
    private readonly Quest[] quests;

    public SpinnerQuestTrackerTests()
    {
        // The list below is a snapshot, so quests have to exist before it is taken.
        game.RunUntil(static () => Quests.Count > 0);
        game.Open<IdleScreenController>(ScreenType.Idle);
        view = game.World.FindFirst<SpinnerQuestTracker>()!.View;
        quests = [.. Quests.Where(static quest => !quest.CanClaim)];
        game.RunFrames(60);
    }

    private static IReadOnlyList<Quest> Quests => TestGame.Service<SpinnerQuestManager>().Active;

    /// <summary>
    /// Null when the message is hidden, even if the view still holds the quest it showed last.
    /// </summary>
    private Quest? Shown => view.IsShowing ? view.Object.GetInChildren<SpinnerQuestListItemView>()!.Quest : null;

    public void Dispose() => game.Dispose();

    [Fact]
    public void After_a_run_those_nearest_to_their_goal_come_one_by_one()
    {
        TellOfRun(0.1, 1, 0.6);

        // The finished quest comes first, then the one at 0.6. The one at 0.1 is left out,
        // although the same tenth is told when just two quests compete, as in the test of sounds.
        Assert.Equal([quests[1], null, quests[2], null], Watch(seconds: 12));
    }

    [Fact]
    public void A_run_that_adds_little_to_what_was_told_before_is_no_news()
    {
        TellOfRun(from: 0.3, [0.45, 0.55]);

        // From 0.3 to 0.45 is passed over, from 0.3 to 0.55 is told.
        Assert.Equal([quests[1], null], Watch(seconds: 8));
    }

    [Fact]
    public void Designers_may_let_the_player_hear_of_every_step()
    {
        game.ReadAnew("Quests", """{ "mostMessagesAfterRun": 0, "messageSteps": 0 }""");
        // No level stands here, so one is asked for.
        game.RunFrames(120);
        TellOfRun(from: 0.3, [0.45, 0.55, 0.35]);

        // With both settings at zero the third message and even the small step from 0.3 to 0.35
        // come through, still with the nearest to its goal first.
        Assert.Equal([quests[1], null, quests[0], null, quests[2], null], Watch(seconds: 14));
    }

    [Theory]
    [InlineData(1080, 1920)]
    [InlineData(1080, 2400)]
    [InlineData(1440, 1080)]
    [InlineData(1920, 1080)]
    public void A_message_covers_nothing_of_any_button(int width, int height)
    {
        game.World.Get<Screen>().Resize(width, height);
        game.Do(() =>
        {
            ManagerInstaller.MainContainer!.Parameter<int>("BoosterUpgradeLevel").Value = 10;
            game.World.FindFirst<BestDistanceLabel>(includeInactive: true)!.Distance.Value = 1234;
            game.World.FindFirst<IdleScreenController>()!.Offers.Show();
        });
        game.RunFrames(60);
        // Shown directly on the view, so no rule about which quest is worth telling can hold the
        // message back.
        game.Do(() => view.Show(new SpinnerQuestProgressDelta(quests[0], 0, quests[0].TargetValue, BecameClaimable: true)));
        game.RunFrames(120);

        var message = Seen(view);
        // Controls inside the message are left out, as they would overlap with it.
        var buttons = game.World.FindAll<Control>().FindAll(control => !control.Transform.IsBelow(view.Transform));
        // Makes sure that the setup above did bring out this button; otherwise the next check
        // could pass without having looked at it.
        Assert.Contains(buttons, static button => button.Object.Name == "Booster");
        Assert.DoesNotContain(buttons, button => Seen(button).Exists(part => message.Exists(mine => Overlap(part, mine))));

        // Bounds are taken in the space of the view's parent for buttons and message alike, which
        // makes them comparable. Images named Touch or Shadow do not count as covered.
        List<Rect> Seen(Component owner) => [.. owner.Object.GetAllInChildren<Image>()
            .Where(static image => image.Object.Name is not ("Touch" or "Shadow")).Select(image => image.Rect.BoundsIn(view.Transform.Parent!))];

        // Edges that merely touch are no overlap: if one ends at 100 and the other begins at 100,
        // 100 < 100 is false.
        static bool Overlap(Rect a, Rect b) => a.X < b.Right && b.X < a.Right && a.Y < b.Top && b.Y < a.Top;
    }

    [Fact]
    public void What_is_done_in_a_run_is_told_once_when_the_whirlix_is_back()
    {
        var distance = quests.Single(static quest => quest.Data.ProgressType == ProgressType.DistanceTraveled);
        // Leaves 10 to go, which the launch below covers.
        TestGame.Service<SpinnerQuestProgressService>().Add(ProgressType.DistanceTraveled, distance.TargetValue - 10);
        using var course = PutWhirlix();
        course.Launch().Step(100);
        Assert.True(distance.CanClaim);
        // The quest is done by now, but the run is not over, so nothing is told yet.
        Assert.Equal([null], Watch(seconds: 2));

        course.Whirlix.ResetRun();
        // Other quests may be told too, but this one just once. Were it shown again after a gap,
        // Watch would list it twice.
        Assert.Single(Watch(seconds: 8), distance);
    }

    [Fact]
    public void Who_pulls_again_is_then_told_only_of_what_is_done()
    {
        using var course = PutWhirlix();
        TellOfRun(1, 0.5);
        game.RunFrames(30);
        Assert.Equal(quests[0], Shown);

        course.Whirlix.ReturnToAttached();
        Assert.Equal([null], Watch(seconds: 1));

        course.Whirlix.EnterUpgrade();
        // The finished quest comes back after the interruption, while the half-done one that was
        // waiting behind it is dropped.
        Assert.Equal([null, quests[0], null], Watch(seconds: 8));
    }

    [Fact]
    public void What_is_counted_ticks_and_what_is_done_rings()
    {
        var sounds = new PlayedSounds();
        // Has to be set before the run is told, or the first sounds would be missed.
        SoundService.Player = sounds;

        TellOfRun(0.1, 1);
        game.RunFrames(8 * 60);

        // The finished quest comes first and ticks, then rings; the other, at a tenth, just ticks.
        Assert.Equal(
            [SoundPresetId.QuestProgress, SoundPresetId.QuestDone, SoundPresetId.QuestProgress], sounds.Played.Select(static sound => sound.Preset));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_message_makes_room_for_upgrades_and_popups_and_comes_again_until_it_was_read(bool isUpgrade)
    {
        TellOfRun(0.5);
        game.RunFrames(30);
        Assert.Equal(quests[0], Shown);

        Disturb(true);
        Assert.Equal([null], Watch(seconds: 5));
        Disturb(false);

        // The first interruption came after half a second, so the message returns. By the second
        // it has been up long enough to count as read and stays away.
        Assert.Equal([null, quests[0]], Watch(seconds: 2));
        Disturb(true);
        game.RunFrames(60);
        Disturb(false);
        Assert.Equal([null], Watch(seconds: 5));

        void Disturb(bool isBeginning) => game.Do(() =>
        {
            if (isUpgrade)
                GameEvents.UpgradePresentationBusyChanged.Raise(isBeginning);
            else
                (isBeginning ? GameEvents.OpenScreen : GameEvents.CloseScreen).Raise(ScreenType.Settings);
        });
    }

    [Fact]
    public void A_quest_that_is_done_on_the_idle_screen_is_told_of_once_unless_it_was_done_before()
    {
        Assert.Contains(Quests, static quest => quest.CanClaim);
        // A quest that could be claimed from the start is no news.
        Assert.Equal([null], Watch(seconds: 2));

        var (progress, quest) = (TestGame.Service<SpinnerQuestProgressService>(), quests[0]);
        progress.Reach(quest.Data.ProgressType, quest.TargetValue);
        // Going beyond the target must not bring a second message.
        progress.Reach(quest.Data.ProgressType, quest.TargetValue + 1);

        Assert.Equal([quest, null], Watch(seconds: 8));
    }

    [Fact]
    public void A_tap_opens_the_list_which_tells_the_rest()
    {
        TellOfRun(0.1, 1);
        game.RunFrames(60);

        game.Tap(view);
        Assert.Equal(ScreenType.QuestList, GameEvents.CurrentPopup);
        // The reward of an advert may come late.
        game.Do(() => TestGame.Service<SpinnerQuestProgressService>().Reach(quests[2].Data.ProgressType, quests[2].TargetValue));
        // Lets the game take in the late progress while the list is still open. Neither this quest
        // nor the one still waiting from the run is told after closing.
        game.RunFrames(1);
        game.Do(static () => GameEvents.CloseScreen.Raise(ScreenType.QuestList));

        Assert.Equal([null], Watch(seconds: 5));
    }

    [Theory]
    [InlineData(0.5f, false)]
    [InlineData(0.8f, true)]
    public void Who_may_win_with_the_next_run_is_reminded_of_coins_that_stay_on_the_level(float shareOfWay, bool isReminded)
    {
        using var course = PutWhirlix();
        var quest = quests.First(static quest => quest.Data.IsPaidFromChest);
        TestGame.Service<SpinnerQuestProgressService>().Reach(quest.Data.ProgressType, quest.TargetValue);
        // The ordinary message has to be over before the reminder is looked for, as both show the
        // same quest.
        Assert.Equal([quest, null], Watch(seconds: 8));

        // With 100 metres to win, the two cases are 50 metres, which brings no reminder, and 80,
        // which does.
        TestGame.Service<IMaxDistanceTracker>().RecordRunEnd(new RunResult { Distance = course.Whirlix.WinDistanceMeters * shareOfWay });
        game.Do(static () => SpinnerQuestEvents.RunReturnedToIdle.Raise());
        var isNoted = false;
        for (var frame = 0; frame < 300; frame++)
        {
            game.RunFrames(1);
            // One frame with both the quest and this exact text is enough, so a change of the
            // wording has to be made here too.
            isNoted |= Shown == quest && view.Object.GetAllInChildren<Label>().Exists(static text => text.Text == "Claim before you win!");
        }

        Assert.Equal(isReminded, isNoted);
    }

    /// <summary>
    /// Uses the running game's own services, so what happens on the course counts for its quests.
    /// It also becomes the current whirlix of the game. The caller has to dispose of the course.
    /// </summary>
    private static TestCourse PutWhirlix()
    {
        var level = new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 100 } };
        var course = new TestCourse(level, services: TestGame.Service<WhirlixServices>()).Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        return course;
    }

    /// <summary>
    /// Shares are paired with `quests` by place, and quests without a share get no delta. With
    /// targets of 20, shares of 0.1 and 1 give 0 to 2, and 0 to 20 marked as claimable. Just the
    /// event is raised; the quests' own progress is left as it was.
    /// </summary>
    private void TellOfRun(params double[] shares) => TellOfRun(from: 0, shares);

    /// <param name="from">The share of their targets that they had reached before.</param>
    /// <param name="shares">What each has reached now.</param>
    private void TellOfRun(double from, double[] shares) => game.Do(() => SpinnerQuestEvents.RunProgressDeltasReady.Raise([.. shares.Zip(
        quests, (share, quest) => new SpinnerQuestProgressDelta(quest, quest.TargetValue * from, quest.TargetValue * share, share >= 1))]));

    /// <summary>What is told of in turn, and null while there is nothing.</summary>
    private List<Quest?> Watch(int seconds)
    {
        var seen = new List<Quest?>();
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            game.RunFrames(1);
            // Adds an entry when the shown quest changes. The first frame is entered whatever it
            // shows, so a lone null means that nothing came in the whole time.
            if (seen.Count == 0 || seen[^1] != Shown)
                seen.Add(Shown);
        }

        return seen;
    }
}
