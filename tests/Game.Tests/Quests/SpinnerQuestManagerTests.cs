/*
 * Checks how the manager chooses the quests of a day, keeps them over restarts and replaces them
 * at midnight or after the reward for all. TestQuests supplies the clock, level, boosts and
 * settings: Wait lets time pass in the running game, Restart starts it again, at a later time if
 * one is given. Most tests compare State, which lists each quest as ID, progress and target, with
 * an exclamation mark when it can be claimed and a tick when it has been.
 */
using Boosters;
using Game.Core;
using QuestSystem;

namespace Game.Tests.Quests;

public sealed class SpinnerQuestManagerTests
{
    /// <summary>
    /// The multiplier makes the target of the next wave: 10 becomes 20 and then 40 here, and 5
    /// becomes 15 and then 45 for the quest below.
    /// </summary>
    private static readonly SpinnerQuestData Launch = Quest(1, ProgressType.UseLauncher, target: 10, multiplier: 2);
    private static readonly SpinnerQuestData Jump = Quest(2, ProgressType.RampJump, target: 5, multiplier: 3);
    /// <summary>
    /// A multiplier of 0 means that the quest does not come again in the next wave.
    /// </summary>
    private static readonly SpinnerQuestData Login = Quest(3, ProgressType.DailyLogin, target: 1, multiplier: 0);
    private static readonly SpinnerQuestData Triple = Quest(4, ProgressType.x3Ads, target: 2, multiplier: 2);

    /// <summary>The first starts at eight in the morning.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(15.99, true)]
    [InlineData(16, false)]
    [InlineData(24 * 40, false)]
    [InlineData(-9, false)]
    public void A_day_lasts_until_midnight_whether_the_game_runs_or_not(double hoursLater, bool isSameDay)
    {
        // From eight in the morning, 15.99 hours lead to just before midnight and 16 to midnight
        // itself. Nine hours back is 23:00 of the day before, and a clock that goes back to
        // another day starts anew just the same.
        var expected = isSameDay ? "1: 10/10✓, 2: 4/5, 3: 1/1!" : "1: 0/10, 2: 0/5, 3: 1/1!";
        foreach (var isRunning in new[] { true, false })
        {
            using var quests = new TestQuests(Jump, Login, Launch);
            Assert.Equal("1: 0/10, 2: 0/5, 3: 1/1!", quests.State);
            // The quests are ordered by ID, so this is quest 1 although it was handed over last.
            quests.Complete(quests.Manager.Active[0]);
            quests.Progress.Add(ProgressType.RampJump, 4);

            if (isRunning)
                quests.Wait(TimeSpan.FromHours(hoursLater));
            else
                quests.Restart(TimeSpan.FromHours(hoursLater));

            Assert.Equal(expected, quests.State);
            // And it stays so.
            quests.Restart();
            Assert.Equal(expected, quests.State);
        }
    }

    [Fact]
    public void Who_has_done_all_gets_harder_ones_and_nothing_for_what_was_done_already()
    {
        using var quests = new TestQuests(Launch, Jump, Login);
        // Far more than the target of 10, to show below that the surplus of 15 is not carried into
        // the next wave.
        quests.Progress.Add(ProgressType.UseLauncher, 25);
        quests.Progress.Add(ProgressType.RampJump, 5);
        foreach (var quest in quests.Manager.Active)
        {
            Assert.False(quests.Manager.CanClaimGroupReward);
            quests.Manager.Complete(quest);
        }

        Assert.Equal((true, 100), (quests.Manager.CanClaimGroupReward, quests.Manager.GroupRewardAmount));
        quests.Manager.CompleteGroup();

        // Each count goes on from the old target, 10 and 5, against the multiplied one, and the
        // login is gone. The reward has grown from 100 to 150.
        Assert.Equal("1: 10/20, 2: 5/15", quests.State);
        Assert.Equal((false, 150), (quests.Manager.CanClaimGroupReward, quests.Manager.GroupRewardAmount));
        quests.Restart();
        Assert.Equal("1: 10/20, 2: 5/15", quests.State);
        foreach (var quest in quests.Manager.Active)
            quests.Complete(quest);

        quests.Manager.CompleteGroup();
        Assert.Equal("1: 20/40, 2: 15/45", quests.State);
        // A new day goes back to the first wave, with its targets, its login and its reward of
        // 100.
        quests.Wait(TimeSpan.FromDays(1));
        Assert.Equal(("1: 0/10, 2: 0/5, 3: 1/1!", 100), (quests.State, quests.Manager.GroupRewardAmount));
    }

    [Fact]
    public void Quests_of_one_kind_go_on_from_the_highest_target_among_them()
    {
        using var quests = new TestQuests(Jump, Quest(5, ProgressType.RampJump, target: 20, multiplier: 2));
        // Both quests share one count. It is cut from 30 to the higher of the old targets, 20,
        // which already exceeds the new target of the first, 5 times 3, so that one can be claimed
        // at once.
        quests.Progress.Add(ProgressType.RampJump, 30);
        foreach (var quest in quests.Manager.Active)
            quests.Manager.Complete(quest);

        quests.Manager.CompleteGroup();

        Assert.Equal("2: 20/15!, 5: 20/40", quests.State);
    }

    [Fact]
    public void The_reward_for_all_comes_once_when_no_quest_comes_again()
    {
        using var quests = new TestQuests(Login);
        quests.Complete(quests.Manager.Active[0]);
        var changes = 0;
        SpinnerQuestEvents.ActiveGroupChanged += _ => changes++;
        // With nothing to follow, the finished quest stays in the list and only the claim is used
        // up. That must be saved too, or a restart would bring the reward again.
        quests.Manager.CompleteGroup();

        Assert.Equal(("3: 1/1✓", false, 1), (quests.State, quests.Manager.CanClaimGroupReward, changes));
        quests.Restart();
        Assert.Equal(("3: 1/1✓", false), (quests.State, quests.Manager.CanClaimGroupReward));
    }

    [Fact]
    public void Tripled_coins_never_leave_a_quest_that_nobody_can_do()
    {
        using var quests = new TestQuests(Launch, Triple);
        // An advert watched today is what brings the advert quest tomorrow; today it is not among
        // the quests.
        quests.Progress.Add(ProgressType.x3Ads, 1);
        quests.Wait(TimeSpan.FromDays(1));
        Assert.Equal("1: 0/10, 4: 0/2", quests.State);

        quests.Boost.IsActive = true;
        // While the boost is on, nobody is offered adverts for tripled coins, so a quest for them
        // counts as done at once, here and again in the next wave.
        GameEvents.AutoCoinX3Activated.Raise();
        Assert.Equal("1: 0/10, 4: 2/2!", quests.State);
        foreach (var quest in quests.Manager.Active)
            quests.Complete(quest);

        quests.Manager.CompleteGroup();
        Assert.Equal("1: 10/20, 4: 4/4!", quests.State);
        // A day that begins under the boost leaves the advert quest out altogether, and this
        // choice holds for the rest of the day.
        quests.Wait(TimeSpan.FromDays(1));
        Assert.Equal("1: 0/10", quests.State);
        // Today's stay as they are when the boost ends.
        quests.Boost.IsActive = false;
        quests.Restart();
        Assert.Equal("1: 0/10", quests.State);
    }

    [Fact]
    public void An_advert_for_more_coins_counts_while_a_quest_for_them_is_not_done()
    {
        using var quests = new TestQuests(Launch, Triple);
        quests.Progress.Add(ProgressType.x3Ads, 1);
        // No quest of this first day asks for the advert, so it is of no use yet. The next day it
        // is, until the target of 2 is reached.
        Assert.False(quests.Manager.HasUseForAdvert);

        quests.Wait(TimeSpan.FromDays(1));
        Assert.True(quests.Manager.HasUseForAdvert);
        quests.Progress.Add(ProgressType.x3Ads, 2);
        Assert.False(quests.Manager.HasUseForAdvert);
    }

    [Fact]
    public void Only_who_watched_adverts_on_the_last_day_is_asked_for_more_unless_all_are()
    {
        using var quests = new TestQuests(Launch, Triple);
        Assert.Equal("1: 0/10", quests.State);

        quests.Progress.Add(ProgressType.GemAds, 1);
        // Three days later the advert still counts, so what matters is the last day played and not
        // yesterday. The day after that had no advert before it, and the quest is gone again.
        quests.Restart(TimeSpan.FromDays(3));
        Assert.Equal("1: 0/10, 4: 0/2", quests.State);

        quests.Wait(TimeSpan.FromDays(1));
        Assert.Equal("1: 0/10", quests.State);

        quests.Database = quests.Database with { OffersAdvertQuestsToAll = true };
        quests.Restart(TimeSpan.FromDays(1));
        Assert.Equal("1: 0/10, 4: 0/2", quests.State);
    }

    [Fact]
    public void A_level_that_has_too_few_upgrades_left_brings_no_quest_for_them()
    {
        using var quests = new TestQuests(Launch, Quest(2, ProgressType.UpgradeIncome, target: 4, multiplier: 0),
            Quest(3, ProgressType.CollectCoin, target: 100, multiplier: 0));
        // Quest 2 needs four upgrades, so with 3 left it is out, and in this setup the coin quest
        // goes with it. The quests are chosen when a day begins, hence the wait for each case.
        foreach (var (left, expected) in new[] { (4, "1: 0/10, 2: 0/4, 3: 0/100"), (3, "1: 0/10"), (0, "1: 0/10") })
        {
            quests.UpgradesLeft = left;
            quests.Wait(TimeSpan.FromDays(1));

            Assert.Equal(expected, quests.State);
        }
    }

    /// <summary>
    /// An unreadable day record, or one whose list of quests is null, begins the day anew. If the
    /// date is good and the claims are merely missing, the count stays and the quest can be claimed
    /// again, 10/10!. Damaged progress loses the count but keeps the claim, 0/10 with a tick. The
    /// login is done again in each case.
    /// </summary>
    [Theory]
    [InlineData("QuestDailyState", "{ \"LastResetUtcDate\": \"2030-05-", "1: 0/10, 3: 1/1!")]
    [InlineData("QuestDailyState", "{ \"LastResetUtcDate\": \"yesterday\" }", "1: 0/10, 3: 1/1!")]
    [InlineData("QuestDailyState", "{ \"LastResetUtcDate\": \"2030-05-06\", \"SelectedQuestIds\": null }", "1: 0/10, 3: 1/1!")]
    [InlineData("QuestDailyState", "{ \"LastResetUtcDate\": \"2030-05-06\" }", "1: 10/10!, 3: 1/1!")]
    [InlineData("QuestDailyState", "{ \"LastResetUtcDate\": \"2030-05-06\", \"GroupWaveIndex\": -1 }", "1: 10/10!, 3: 1/1!")]
    [InlineData("QuestProgressData", "7", "1: 0/10✓, 3: 1/1!")]
    [InlineData("QuestProgressData", "[null]", "1: 0/10✓, 3: 1/1!")]
    [InlineData("QuestProgressData", "[{ \"ID\": 13, \"Value\": 1e999 }]", "1: 0/10✓, 3: 1/1!")]
    public void A_damaged_record_costs_only_what_it_held(string key, string record, string expected)
    {
        using var quests = new TestQuests(Launch, Login);
        // Gives both records something to lose: a count of 10 in the progress and a claim in the
        // day.
        quests.Complete(quests.Manager.Active[0]);

        quests.Damage(key, record);

        Assert.Equal(expected, quests.State);
    }

    [Fact]
    public void What_an_earlier_version_of_the_game_has_counted_goes_on()
    {
        using var quests = new TestQuests(Launch);

        // The old entry names its type by the number 13, which is read as UseLauncher: its 4 and
        // the 2 added below make 6.
        quests.Damage("QuestProgressData", """[{ "$type": "QuestSystem.SerializableProgressData", "ID": 13, "Value": 4 }]""");
        quests.Progress.Add(ProgressType.UseLauncher, 2);

        Assert.Equal("1: 6/10", quests.State);
    }

    [Fact]
    public void What_counts_on_each_level_begins_anew_with_it_and_is_there_when_the_player_comes_back()
    {
        using var quests = new TestQuests(Launch, Jump);
        quests.Progress.Add(ProgressType.RampJump, 2);
        quests.Database = quests.Database with { LevelBasedProgressTypes = [ProgressType.UseLauncher] };
        quests.Restart();
        quests.Progress.Add(ProgressType.UseLauncher, 9);
        var told = new List<ProgressType>();
        SpinnerQuestEvents.ProgressChanged += told.Add;

        // Only the type that counts by level starts at 0 on the new level, and only it is
        // announced; the jumps stay at 2. The 9 launches of level 1 are kept and come back with it
        // below.
        quests.Level.Value = 2;
        Assert.Equal(("1: 0/10, 2: 2/5", ProgressType.UseLauncher), (quests.State, told.Single()));
        quests.Progress.Add(ProgressType.UseLauncher, 4);
        quests.Restart();
        Assert.Equal("1: 4/10, 2: 2/5", quests.State);
        quests.Level.Value = 1;
        Assert.Equal("1: 9/10, 2: 2/5", quests.State);

        quests.Wait(TimeSpan.FromDays(1));
        Assert.Equal("1: 0/10, 2: 0/5", quests.State);
        // The day turned on level 1, so this shows that the counts of the other levels were
        // cleared as well.
        quests.Level.Value = 2;
        Assert.Equal("1: 0/10, 2: 0/5", quests.State);
    }

    [Fact]
    public void Groups_in_reserve_bring_no_quests_and_without_the_daily_one_there_are_none()
    {
        using var quests = new TestQuests(Launch);
        var both = quests.Database with { QuestGroups = new Dictionary<int, IReadOnlyList<SpinnerQuestData>> { [1] = [Jump], [0] = [Launch] } };
        // An empty list of active groups falls back to group 0. Group 1 brings no quests of its
        // own, whether it is named alone or beside group 0.
        foreach (var (active, expected) in new[] { (new int[0], "1: 0/10"), ([1], ""), ([0, 1], "1: 0/10") })
        {
            quests.Database = both with { ActiveQuestGroups = active };
            quests.Restart();

            Assert.Equal(expected, quests.State);
        }
    }

    [Fact]
    public void A_quest_that_an_update_takes_away_is_replaced_on_the_same_day()
    {
        using var quests = new TestQuests(Launch, Login);
        quests.Complete(quests.Manager.Active[0]);
        // The login is no longer in the settings, so the jump takes its place, while the claimed
        // quest keeps its count and its tick.
        quests.Database = quests.Database with { QuestGroups = TestQuests.GroupOf(Launch, Jump) };

        quests.Restart();

        Assert.Equal("1: 10/10✓, 2: 0/5", quests.State);
    }

    [Fact]
    public void A_quest_for_a_boost_that_nobody_can_start_is_left_out_on_the_same_day()
    {
        using var log = new LogLines("settings/Quests.json");
        using var quests = new TestQuests(Launch, Jump with { RewardType = RewardType.X5Timer });
        Assert.Equal("1: 0/10, 2: 0/5", quests.State);

        // Only ProfitX2 can be started now, so the reward of quest 2 has become impossible. One
        // line in the log has to name it.
        quests.Boosts = new TimedBoostsSO { ActiveBoosts = [new BoostItem(BoostType.ProfitX2)] };
        quests.Restart();

        Assert.Equal("1: 0/10", quests.State);
        Assert.Contains("'questID' 2", Assert.Single(log.All));
    }

    [Fact]
    public void Cleared_data_bring_a_new_day_at_once()
    {
        using var quests = new TestQuests(Launch, Login, Triple);
        quests.Complete(quests.Manager.Active[0]);
        // Nor is anybody asked for more adverts.
        quests.Progress.Add(ProgressType.GemAds, 1);

        // There is no restart before the first check: the running manager has to notice the
        // deletion itself. The advert counted above is forgotten too, or quest 4 would be offered.
        SaveStore.DeleteAll();

        Assert.Equal("1: 0/10, 3: 1/1!", quests.State);
        quests.Restart();
        Assert.Equal("1: 0/10, 3: 1/1!", quests.State);
    }

    [Fact]
    public void A_clock_that_was_never_set_brings_no_quests_and_takes_none()
    {
        using var quests = new TestQuests(Launch);
        quests.Progress.Add(ProgressType.UseLauncher, 3);
        // A negative span that takes the clock back to 1970. Its opposite below returns to the
        // same morning, where the 3 launches must still be there.
        var toTheSeventies = new DateTime(1970, 1, 1) - TestQuests.Morning;

        quests.Restart(toTheSeventies);
        Assert.Equal(("", TimeSpan.Zero), (quests.State, quests.Day.TimeUntilDailyReset));

        quests.Restart(-toTheSeventies);
        Assert.Equal("1: 3/10", quests.State);
        // Eight in the morning again, so 16 hours are left, or slightly less.
        Assert.InRange(quests.Day.TimeUntilDailyReset.TotalHours, 15.99, 16);
    }

    [Theory]
    [InlineData(5, 5)]
    [InlineData(2, 3)]
    [InlineData(20, 8)]
    [InlineData(0, 8)]
    public void Permanent_quests_are_there_every_day_and_others_fill_the_rest(int count, int expected)
    {
        var quests = Enumerable.Range(1, 8)
            .Select(static id => new SpinnerQuestData { QuestID = id, QuestType = id <= 3 ? QuestType.Perma : QuestType.Random });

        // The permanent quests 1 to 3 come first and are never cut, so a count of 2 still gives 3.
        // A count of 5 adds two others, while 20 and 0 both give all eight, 0 being no limit.
        var selected = SpinnerQuestSelection.SelectQuestIds(quests, count, new Random(5));

        Assert.Equal(expected, selected.Distinct().Count());
        Assert.Equal([1, 2, 3], selected.Take(3));
    }

    [Fact]
    public void Each_day_has_its_own_quests_however_often_it_begins()
    {
        using var quests = new TestQuests([.. Enumerable.Range(1, 20)
            .Select(static id => Quest(id, ProgressType.RampJump, target: 5, multiplier: 2))]);
        var today = quests.State;
        // Nothing saved is left to repeat the choice from, so the same quests can only come from
        // the day itself.
        SaveStore.DeleteAll();
        Assert.Equal(today, quests.State);

        quests.Wait(TimeSpan.FromDays(1));
        Assert.NotEqual(today, quests.State);
    }

    private static SpinnerQuestData Quest(int id, ProgressType type, double target, double multiplier) =>
        new() { QuestID = id, ProgressType = type, TargetValue = target, Multiplier = multiplier, RewardAmount = 5 };
}
