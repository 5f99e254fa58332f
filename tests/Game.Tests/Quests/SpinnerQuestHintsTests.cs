/*
 * Checks the hints of the idle screen in the running game. The button of the quest list wears a
 * mark while a quest or the reward for all can be claimed, also when only the settings have
 * changed. A tap on a quest that is not done closes the list and raises a request for its progress
 * type, and the highlights of that type light up. Frames are run between the steps because popups,
 * rows and lights take time to move.
 */
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.UI;
using QuestSystem;
using UI.Screens.IdleScreen;

namespace Game.Tests.Quests;

/// <summary>What points to quests: the mark on their button, and lights beside what advances them.</summary>
public sealed class SpinnerQuestHintsTests : IDisposable
{
    private readonly TestScreens game = new();

    public SpinnerQuestHintsTests()
    {
        game.RunUntil(static () => Quests.Active.Count > 0);
        game.Open<IdleScreenController>(ScreenType.Idle);
    }

    private static SpinnerQuestManager Quests => TestGame.Service<SpinnerQuestManager>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_button_is_marked_while_anything_can_be_claimed_also_the_reward_for_all()
    {
        var (button, claims) = (game.World.FindFirst<SpinnerQuestListButtonPresenter>()!.Button, TestGame.Service<SpinnerQuestClaimHandler>());
        // A new game has one quest that can be claimed from the start, and the mark goes when that
        // is taken.
        Assert.Equal("!", button.Badge);
        Assert.True(claims.TryClaim(Quests.Active.First(static quest => quest.CanClaim)));
        Assert.Equal("", button.Badge);

        // Those for diamonds come last, since coins take a way through the chest.
        foreach (var quest in Quests.Active.Where(static quest => !quest.IsClaimed).OrderBy(static quest => quest.Data.RewardType == RewardType.Gold))
        {
            quest.ReachTarget();
            Assert.Equal("!", button.Badge);
            // TryClaim refuses a quest that is paid from the chest. Complete marks it as claimed
            // without paying, which is enough for the reward for all.
            if (!claims.TryClaim(quest))
                Quests.Complete(quest);
        }

        // No quest is left to claim here, so the mark can only stand for the reward for all.
        Assert.Equal("!", button.Badge);
        Assert.True(claims.TryClaimGroupReward());
        Assert.Equal("", button.Badge);
    }

    [Fact]
    public void A_target_that_falls_below_what_was_done_marks_the_button()
    {
        var button = game.World.FindFirst<SpinnerQuestListButtonPresenter>()!.Button;
        var launches = Quests.Active.Single(static quest => quest.Data.ProgressType == ProgressType.UseLauncher);
        Assert.True(TestGame.Service<SpinnerQuestClaimHandler>().TryClaim(Quests.Active.First(static quest => quest.CanClaim)));
        TestGame.Service<SpinnerQuestProgressService>().Add(ProgressType.UseLauncher, 4);
        Assert.Equal("", button.Badge);

        // The quest keeps its ID, so it remains one of today's, but its target falls to the 4
        // launches already counted. No progress is added, so the button has to notice the change
        // of the settings.
        game.ReadAnew("Quests", $$"""
            { "questGroups": { "0": [{ "questID": {{launches.Id}}, "progressType": "useLauncher", "targetValue": 4, "rewardType": "money" }] } }
            """);

        Assert.Equal("!", button.Badge);
    }

    [Fact]
    public void With_keys_one_comes_from_a_quest_to_the_launcher_that_it_asks_for()
    {
        var focus = game.World.Get<UserInterface>().Focus;
        game.World.FindFirst<IdleScreenController>()!.Offers.Show();
        // Goes on with Tab until the button named "Quests" has the focus, at most eight times, so
        // that a lost focus fails the test instead of hanging it.
        for (var i = 0; i < 8 && focus.Current?.Object.Name != "Quests"; i++)
            game.Press(Key.Tab);

        game.Press(Key.Enter);
        game.RunFrames(60);
        var row = game.World.FindAll<SpinnerQuestListItemView>().First(row => row.Quest?.Data.ProgressType == ProgressType.UseLauncher);
        game.Do(row.Object.Require<Button>().Click);
        game.RunFrames(60);

        Assert.Equal((ScreenType.None, null), (GameEvents.CurrentPopup, focus.Current));
    }

    [Fact]
    public void A_light_stays_until_the_player_has_seen_one_of_its_type_or_goes_by_itself()
    {
        // The first two have a button and stay lit until it is clicked; the third has none and
        // goes out by itself.
        var (ramps, moreRamps, flash) = (Add(stays: true), Add(stays: true), Add(stays: false));
        Request(ProgressType.Chest);
        Assert.Equal((false, false, false), (IsLit(ramps), IsLit(moreRamps), IsLit(flash)));

        Request(ProgressType.RampJump);
        game.RunFrames(60);
        Request(ProgressType.RampJump);
        game.RunFrames(120);
        // The light without a button is still on 180 frames after the first request and 120 after
        // the second, and 40 frames later it is gone.
        Assert.Equal((true, true, true), (IsLit(ramps), IsLit(moreRamps), IsLit(flash)));

        game.RunFrames(40);
        Assert.Equal((true, true, false), (IsLit(ramps), IsLit(moreRamps), IsLit(flash)));

        // One click puts out both lights, because they stand for the same type.
        game.Do(ramps.Button!.Click);
        Assert.Equal((false, false, false), (IsLit(ramps), IsLit(moreRamps), IsLit(flash)));

        void Request(ProgressType type) => game.Do(() => SpinnerQuestEvents.HighlightProgressType.Raise(type, true));
    }

    [Fact]
    public void Whoever_taps_a_quest_that_is_not_done_sees_what_brings_it_further()
    {
        var rows = game.Open<SpinnerQuestScreenController>(ScreenType.QuestList).Rows;
        game.RunFrames(60);
        var (done, chests) =
            (rows.Rows.First(static row => row.Quest!.CanClaim), rows.Rows.Single(static row => row.Quest!.Data.ProgressType == ProgressType.Chest));
        game.Tap(done.ClaimButton);
        // In haste, while the next row comes to this place.
        game.Tap(chests.Object.Require<Button>());
        Assert.Equal(ScreenType.QuestList, GameEvents.CurrentPopup);

        game.RunFrames(90);
        game.Tap(chests.Object.Require<Button>());
        game.RunFrames(40);

        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
        // Comparing the types of all lit highlights also shows that nothing else is lit.
        Assert.Equal([ProgressType.Chest], game.World.FindAll<SpinnerQuestHighlight>().Where(IsLit).SelectMany(static light => light.ProgressTypes));
    }

    private static bool IsLit(SpinnerQuestHighlight highlight) => highlight.Light.Object.IsActive && highlight.Light.Alpha > 0;

    private SpinnerQuestHighlight Add(bool stays)
    {
        // Do has to run the action before it returns, since the highlight is handed out through
        // this variable.
        SpinnerQuestHighlight? added = null;
        game.Do(() =>
        {
            var place = game.World.FindFirst<IdleScreenController>()!.Object.Require<UiRect>().NewChild("Ramp");
            added = SpinnerQuestHighlight.Add(place, radius: 20, [ProgressType.RampJump], stays ? place.Object.Add<QLButton>() : null);
        });
        return added!;
    }
}
