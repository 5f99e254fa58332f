/*
 * Opens the quest list popup in a running test game and checks how taps, keys, a new day and
 * reloaded settings change its rows, the balance and the focus. The constructor opens the list
 * once and keeps that controller in `screen`, which most tests go on using after they open the
 * list again. A typical test brings quests to their targets, calls Open so that the rows are put
 * in order, runs frames until things have settled, and then acts. Expected values come from the
 * quest manager and the wallet, so a test compares what is shown with what the game has stored.
 */
using System.Numerics;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using QuestSystem;

namespace Game.Tests.Quests;

public sealed class SpinnerQuestScreenTests : IDisposable
{
    /// <summary>No row moves further in a frame: less than a third of its height.</summary>
    private const float LongestStep = 50;

    private readonly TestScreens game = new();
    private readonly SpinnerQuestScreenController screen;

    public SpinnerQuestScreenTests()
    {
        game.RunFrames(5);
        screen = Open();
    }

    /// <summary>
    /// Looked up at each use, so a test gets the manager that is registered at that moment.
    /// </summary>
    private static SpinnerQuestManager Quests => TestGame.Service<SpinnerQuestManager>();

    private static Currency Diamonds => TestGame.Service<CurrencyWallet>().Diamonds;

    private IReadOnlyList<SpinnerQuestListItemView> Rows => screen.Rows.Rows;

    /// <summary>
    /// The text on the gold counter, not the stored amount. The two differ for a while after a
    /// claim, and the first test depends on that.
    /// </summary>
    private string Balance =>
        screen.Balances.Object.GetAllInChildren<CurrencyCounter>().Single(static counter => counter.Currency == RewardType.Gold).Pill.Amount.Text;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Hasty_taps_claim_at_once_and_the_rows_leave_one_after_the_other_without_a_jump()
    {
        CompleteAll();
        Open();
        game.RunFrames(60);
        var claimed = Rows.Where(static row => row.Quest!.Data.RewardType == RewardType.Gold).Take(3).ToList();
        var others = Rows.Except(claimed).ToList();
        foreach (var row in claimed)
            game.Tap(row.ClaimButton);

        Assert.All(claimed, static row => Assert.True(row.Quest!.IsClaimed));
        // The wallet has the whole sum as soon as the taps are done, while the counter still shows
        // 0. Gold rewards are paid into Diamonds.
        Assert.Equal((claimed.Sum(static row => row.Quest!.Data.RewardAmount), "0"), (Diamonds.Balance, Balance));

        // Scrolls while the claimed rows are leaving, so the limit per frame has to hold for both
        // movements together.
        game.World.Get<PlayerInput>().Send(InputEvent.Wheel(new Vector2(0, -1)));
        var places = Rows.ToDictionary(static row => row, static row => row.Rect.WorldCenter.Y);
        // Each row is compared with its own place one frame earlier. A row that was not there at
        // the start has no entry in `places` and would fail the lookup.
        for (var frame = 0; frame < 240; frame++)
        {
            game.RunFrames(1);
            foreach (var row in Rows)
            {
                Assert.InRange(MathF.Abs(row.Rect.WorldCenter.Y - places[row]), 0, LongestStep);
                places[row] = row.Rect.WorldCenter.Y;
            }
        }

        // Y grows upwards, so descending order reads from the top. Unclaimed rows keep their
        // order, and the claimed ones follow in the order they were tapped.
        Assert.Equal([.. others, .. claimed], places.OrderByDescending(static place => place.Value).Select(static place => place.Key));
        Assert.Equal($"{Diamonds.Balance}", Balance);
    }

    [Fact]
    public void Who_taps_on_at_the_same_place_twice_a_second_claims_the_next_quest()
    {
        CompleteAll();
        Open();
        game.RunFrames(60);
        // The point is worked out once, in pixels. The second tap goes to the same point and so
        // hits whichever row has moved there within 25 frames, a little under half a second.
        var place = game.World.Get<UserInterface>().Space.ToPixels(Rows.First().ClaimButton.Rect.WorldCenter);
        game.Tap(place);
        game.RunFrames(25);
        game.Tap(place);
        Assert.Equal(2, Quests.Active.Count(static quest => quest.IsClaimed));
    }

    [Fact]
    public void What_is_done_can_be_claimed_at_once_and_stands_first_the_next_time()
    {
        // The first quest can be claimed from the start without any help from the test; the last
        // one cannot.
        var (login, last) = (Quests.Active[0], Quests.Active[^1]);
        Assert.Equal([login], Rows.Where(static row => row.ClaimButton.Object.IsActive).Select(static row => row.Quest));

        // Finishing a quest while the list is open brings out its button. Its move from the last
        // place to the second comes when the list is opened again.
        game.Do(last.ReachTarget);
        Assert.Equal([login, last], Rows.Where(static row => row.ClaimButton.Object.IsActive).Select(static row => row.Quest));

        Open();
        Assert.Equal([login, last], Rows.Take(2).Select(static row => row.Quest));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void From_the_chest_of_a_quest_the_player_comes_back_to_the_list(bool isOpened)
    {
        CompleteAll();
        Open();
        game.RunFrames(60);
        var quest = GoToChest();
        // Opening the chest is what claims the quest. Without the key press the quest can still be
        // claimed after the return.
        if (isOpened)
            game.Press(Key.Space);

        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(3);

        Assert.Equal((ScreenType.Idle, ScreenType.QuestList), (GameEvents.CurrentScreen, GameEvents.CurrentPopup));
        Assert.Equal((isOpened, !isOpened), (quest.IsClaimed, quest.CanClaim));
        // A quest claimed from its chest stands at the top just after the return and has moved to
        // the end 90 frames later. An unopened one is in neither place, as it keeps its position
        // among the other rows.
        Assert.Equal(isOpened, Rows.First().Quest == quest);
        game.RunFrames(90);
        Assert.Equal(isOpened, Rows.Last().Quest == quest);
    }

    [Fact]
    public void Whoever_leaves_the_chest_for_the_shop_is_not_called_back_to_the_list()
    {
        CompleteAll();
        Open();
        game.RunFrames(60);
        GoToChest();
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Shop));
        // Half a second leaves time for a late return to the list to show itself.
        game.RunFrames(30);
        Assert.Equal((ScreenType.Shop, ScreenType.None), (GameEvents.CurrentScreen, GameEvents.CurrentPopup));
    }

    [Fact]
    public void Whoever_has_claimed_all_gets_the_reward_for_all_and_new_quests()
    {
        Assert.False(screen.Group.ClaimButton.IsUsable);
        CompleteAll();
        game.Do(() => Quests.Active.ToList().ForEach(Quests.Complete));
        Open();
        game.RunFrames(60);
        // Both are read before the tap, because claiming the group brings new quests and changes
        // the height of the list.
        var (reward, highest) = (Quests.GroupRewardAmount, screen.List.Rect.Size.Y);

        game.Tap(screen.Group.ClaimButton);
        game.Tap(screen.Group.ClaimButton);

        // This holds only if the second tap pays nothing and Quests.Complete has put nothing into
        // this wallet.
        Assert.Equal(reward, Diamonds.Balance);
        game.RunFrames(60);
        Assert.Equal(Quests.Active, Rows.Select(static row => row.Quest));
        // The list is as high as its rows but no higher than before. Had it been 1200 high, rows
        // of 900 would shrink it to 900, and rows of 1500 would leave it at 1200.
        Assert.Equal(MathF.Min(screen.Rows.Rect.Size.Y, highest), screen.List.Rect.Size.Y, 0.1f);
        Assert.False(screen.Group.ClaimButton.IsUsable);
    }

    [Fact]
    public void The_keys_begin_at_a_reward_that_waits()
    {
        game.Do(() => Quests.Active.First(static quest => !quest.CanClaim).ReachTarget());
        Open();
        game.RunFrames(60);
        game.Press(Key.Tab);

        Assert.Equal(Rows.First(static row => row.Quest!.CanClaim).ClaimButton, game.World.Get<UserInterface>().Focus.Current);
    }

    [Fact]
    public void Enter_claims_one_after_the_other_and_the_next_stays_in_view()
    {
        CompleteAll();
        // Quests that pay Money are claimed beforehand, so `waiting` holds just the others.
        game.Do(() => Quests.Active.Where(static quest => quest.Data.RewardType == RewardType.Money).ToList().ForEach(Quests.Complete));
        Open();
        game.RunFrames(60);
        game.Press(Key.Tab);
        var waiting = Rows.Where(static row => row.Quest!.CanClaim).ToList();
        // The focus moves on after each claim, so four waiting rows take three presses and leave
        // the focus on the fourth. The list was copied before, as claims change which rows can be
        // claimed.
        foreach (var row in waiting.SkipLast(1))
            game.Press(Key.Enter);

        // As after a claim at the end of the list.
        game.Do(() => screen.List.NormalizedPosition = Vector2.Zero);
        // The position was just forced to one end; within these five seconds the list has to bring
        // the focused button back into view.
        game.RunFrames(300);
        var focus = game.World.Get<UserInterface>().Focus;
        Assert.Equal((waiting.Last().ClaimButton, false), (focus.Current, focus.IsScrolledAway));
    }

    [Fact]
    public void Beside_the_list_a_tap_closes_it_but_a_pull_does_not()
    {
        game.RunFrames(60);
        // Starts at the same point as the tap below, so the movement alone decides whether the
        // popup closes.
        game.Drag(new Vector2(5, 100), new Vector2(0, 300), frames: 3);
        Assert.Equal(ScreenType.QuestList, GameEvents.CurrentPopup);

        game.Tap(new Vector2(5, 100));
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
    }

    [Fact]
    public void At_midnight_the_open_list_changes_by_itself()
    {
        CompleteAll();
        Open();
        game.Do(static () => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        game.RunFrames(60);

        // Compared as sets, since the order of rows may differ from that of the manager.
        Assert.Equal(Quests.Active.ToHashSet(), Rows.Select(static row => row.Quest!).ToHashSet());
        Assert.Single(Rows, static row => row.ClaimButton.Object.IsActive);
    }

    [Fact]
    public void New_targets_and_rewards_show_in_the_open_list_where_progress_stays_and_so_does_a_quest_that_is_gone_from_the_file()
    {
        var launches = Quests.Active.Single(static quest => quest.Data.ProgressType == ProgressType.UseLauncher);
        game.Do(() => TestGame.Service<SpinnerQuestProgressService>().Add(ProgressType.UseLauncher, 4));
        // The new text names a single quest. The others are missing from it but have to stay in
        // the list, and this one has to keep its progress.
        game.ReadAnew("Quests", $$"""
            { "questGroups": { "0": [
                { "questID": {{launches.Id}}, "progressType": "useLauncher", "targetValue": 5, "rewardType": "gold", "rewardAmount": 7 }
            ] } }
            """);
        game.RunFrames(60);

        // The list is looked up in the world again instead of through `screen`, so the check is
        // made on what is there after the reload.
        var list = game.World.FindFirst<SpinnerQuestScreenController>()!.Rows;
        Assert.Equal(Quests.Active.ToHashSet(), list.Rows.Select(static row => row.Quest!).ToHashSet());
        var texts = list.Rows.Single(row => row.Quest == launches).Object.GetAllInChildren<Label>().Select(static label => label.Text).ToList();
        // The 4 was counted before the reload, the 5 is the new target.
        Assert.Contains("4/5", texts);
        Assert.Contains("7", texts);

        CompleteAll();
        foreach (var row in list.Rows.Where(static row => row.Quest!.Data.RewardType == RewardType.Gold).ToList())
            game.Do(row.ClaimButton.Click);

        // Only gold rows were clicked, so the rewards of all claimed quests add up to the balance.
        Assert.Equal(Quests.Active.Where(static quest => quest.IsClaimed).Sum(static quest => quest.Data.RewardAmount), Diamonds.Balance);
    }

    [Fact]
    public void A_chest_that_stands_open_while_settings_change_pays_its_quest_once()
    {
        CompleteAll();
        Open();
        game.RunFrames(60);
        var quest = GoToChest();
        game.ReadAnew("Quests", """{ "messageSteps": 1 }""");
        game.RunFrames(10);
        Assert.Equal(ScreenType.Chest, GameEvents.CurrentScreen);

        game.Press(Key.Space);
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(3);

        Assert.Equal(ScreenType.QuestList, GameEvents.CurrentPopup);
        // Matched by Id, so the check does not depend on the reload keeping the same Quest object.
        Assert.True(Quests.Active.Single(active => active.Id == quest.Id).IsClaimed);
    }

    /// <summary>
    /// Also called while the list is already open, to have finished quests moved to the front.
    /// </summary>
    private SpinnerQuestScreenController Open() => game.Open<SpinnerQuestScreenController>(ScreenType.QuestList);

    /// <summary>
    /// Needs an open list that has settled and a claimable quest paid from a chest. The row is
    /// scrolled into view first, as the tap goes to where its button is on screen. Leaves the game
    /// on the chest screen with the quest unclaimed.
    /// </summary>
    private Quest GoToChest()
    {
        var row = Rows.First(static row => row.Quest!.Data.IsPaidFromChest);
        game.Do(() => screen.List.Reveal(row.Rect));
        game.Tap(row.ClaimButton);
        Assert.Equal(ScreenType.Chest, GameEvents.CurrentScreen);
        game.RunFrames(10);
        return row.Quest!;
    }

    /// <summary>
    /// Makes the quests claimable without claiming them. ToList keeps the loop apart from changes
    /// to Active.
    /// </summary>
    private void CompleteAll() => game.Do(static () => Quests.Active.ToList().ForEach(static quest => quest.ReachTarget()));
}
