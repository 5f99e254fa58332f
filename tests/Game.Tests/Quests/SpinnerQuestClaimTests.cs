/*
 * Claims the rewards of quests in the running game and checks that each is paid once, whatever
 * comes between: a lost write, a restart or the turn of the day. Diamonds are paid at once by
 * TryClaim, while coins go through a chest, whose answer arrives later in the answers list. Start
 * can be called again on the same data folder to play a restart, and the static properties then
 * find the services of the new game.
 */
using BrenvicV3;
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using Game.Services;
using QuestSystem;
using SpinnerChest.Idle;
using UI.Screens.IdleScreen;

namespace Game.Tests.Quests;

public sealed class SpinnerQuestClaimTests : IDisposable
{
    private readonly TestFolder data = new();
    private readonly List<bool> answers = [];
    private TestScreens game;

    public SpinnerQuestClaimTests() => game = Start();

    /// <summary>
    /// This and the properties below ask anew on each use, since a restart brings new services and
    /// a new day brings new quests. A test that needs yesterday's quest has to keep it in a
    /// variable before the day passes.
    /// </summary>
    private static SpinnerQuestManager Quests => TestGame.Service<SpinnerQuestManager>();

    private static SpinnerQuestClaimHandler Claims => TestGame.Service<SpinnerQuestClaimHandler>();

    private static CurrencyWallet Wallet => TestGame.Service<CurrencyWallet>();

    private static Quest ForDiamonds => Quests.Active.First(static quest => quest.Data.RewardType == RewardType.Gold);

    private static Quest ForCoins => Quests.Active.First(static quest => quest.Data.IsPaidFromChest);

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void The_reward_and_its_claim_reach_the_disk_together()
    {
        CompleteAll();
        var (id, reward) = (ForDiamonds.Id, ForDiamonds.Data.RewardAmount);
        var preferences = game.World.Get<PreferenceStore>();
        // Writes out the completed quests first, so that the next change of the file can only come
        // from the claim.
        preferences.Flush();
        var saved = data.PathOf("preferences.json");
        var before = File.ReadAllText(saved);
        bool? isOpenToWriters = null;
        // Runs in the middle of the claim, when the diamonds are there but the claim may not be
        // noted yet. Another thread then asks for the store and waits 300 ms. False means that it
        // did not get in, so nothing can be written between the two halves.
        Wallet.Diamonds.Changed += () => isOpenToWriters = Task.Run(() => preferences.Has("HardCurrency")).Wait(300);

        game.Do(() => Assert.True(Claims.TryClaim(ForDiamonds)));
        Assert.False(isOpenToWriters);
        Assert.False(Claims.TryClaim(ForDiamonds));

        // The power fails after the first write.
        game.RunUntil(() => File.ReadAllText(saved) != before);
        // Closing the game may write more, so the text of the first write is kept and put back
        // over the file before the restart.
        var atDeath = File.ReadAllText(saved);
        game.Dispose();
        File.WriteAllText(saved, atDeath);
        game = Start();
        Assert.Equal((reward, true), (Wallet.Diamonds.Balance, Quests.Active.Single(quest => quest.Id == id).IsClaimed));
    }

    [Fact]
    public void The_reward_for_all_comes_once_and_nothing_can_be_claimed_after_it()
    {
        Assert.False(Claims.TryClaimGroupReward());
        CompleteAll();
        foreach (var quest in Quests.Active)
            Quests.Complete(quest);

        // Read before the claim, because the next wave of quests that follows it has a reward of
        // its own.
        var reward = Quests.GroupRewardAmount;
        Assert.True(Claims.TryClaimGroupReward());
        Assert.False(Claims.TryClaimGroupReward());

        Assert.Equal(reward, Wallet.Find(Quests.GroupRewardType)!.Balance);
        Assert.NotEmpty(Quests.Active);
        Assert.DoesNotContain(Quests.Active, static quest => quest.CanClaim);
    }

    [Fact]
    public void All_can_be_claimed_together_although_nobody_can_start_the_boost_for_it()
    {
        foreach (var quest in Quests.Active)
            Quests.Complete(quest);

        game.Errors.Expect("the reward in 'groupSettings' is left out");
        // The boosts have to be emptied first: the quest settings are checked against them when
        // they are read, and only then is x5Timer a reward that nobody can start.
        game.ReadAnew("TimedBoosts", """{ "activeBoosts": [] }""");
        game.ReadAnew("Quests", """{ "groupSettings": { "0": { "rewardType": "x5Timer", "rewardAmount": 5 } } }""");

        // The values are taken from left to right, so the first claim succeeds with a reward of 0
        // and the second finds nothing left.
        Assert.Equal((0, true, false), (Quests.GroupRewardAmount, Claims.TryClaimGroupReward(), Claims.TryClaimGroupReward()));
    }

    /// <summary>As a screen of somebody else's would, which no container hands the quests to.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_that_quests_can_do_can_be_asked_of_the_hub(bool grantsReward)
    {
        List<string> told = [];
        SpinnerQuestEvents.GroupRewardReady += _ => told.Add("ready");
        SpinnerQuestEvents.GroupRewardClaimed += _ => told.Add("claimed");
        SpinnerQuestEvents.DailyQuestsReset += () => told.Add("day");
        var quests = SpinnerQuestEvents.GetActiveQuests!();
        game.Do(() =>
        {
            foreach (var quest in quests)
                SpinnerQuestEvents.UpdateProgressRequested!(ProgressUseType.Quest, quest.Data.ProgressType, quest.TargetValue, exact: true);
        });
        Assert.Equal(quests[0].TargetValue, SpinnerQuestEvents.GetProgress!(ProgressUseType.Quest, quests[0].Data.ProgressType, 0));
        Assert.Same(quests[0], SpinnerQuestEvents.GetClaimableQuest!());
        // Leaves the first quest unclaimed, so that the reward for all must still be refused
        // below.
        foreach (var quest in quests.Skip(1))
            Quests.Complete(quest);

        Assert.Equal((true, false, false), (SpinnerQuestEvents.HasUnclaimedQuest!(), SpinnerQuestEvents.IsGroupRewardClaimable!(), ClaimAll()));
        game.Do(() => Assert.True(Claims.TryClaim(quests[0])));
        // Kept before the claim, since afterwards the hub answers with the settings of the next
        // wave, whose amount is higher.
        var reward = SpinnerQuestEvents.GetActiveGroupSettings!();
        var before = Wallet.Find(reward.RewardType)!.Balance;
        Assert.Equal((false, true, true), (SpinnerQuestEvents.HasUnclaimedQuest!(), SpinnerQuestEvents.IsGroupRewardClaimable!(), ClaimAll()));
        // Without grantsReward the claim still counts and brings the next wave, but the balance
        // stays as it was.
        Assert.Equal(before + (grantsReward ? reward.RewardAmount : 0), Wallet.Find(reward.RewardType)!.Balance);
        Assert.True(SpinnerQuestEvents.GetActiveGroupSettings().RewardAmount > reward.RewardAmount);

        game.Do(() => SpinnerQuestEvents.ForceDailyReset.Raise());
        Assert.Equal(["ready", "claimed", "day"], told);

        bool ClaimAll()
        {
            var isClaimed = false;
            game.Do(() => isClaimed = SpinnerQuestEvents.ClaimGroupReward!(grantsReward));
            return isClaimed;
        }
    }

    [Fact]
    public void Nobody_is_paid_for_a_quest_of_yesterday()
    {
        CompleteAll();
        // Both are yesterday's quests once the day has passed. Completing today's as well shows
        // that the refusal comes from the day and not from a missing target.
        var (diamonds, coins) = (ForDiamonds, ForCoins);
        PassDay();
        CompleteAll();

        Assert.False(Claims.TryClaim(diamonds));
        ClaimFromChest(coins);
        Assert.Equal([false], answers);
        // The screen is still the idle one, so no chest was opened for the refused quest.
        Assert.Equal((0, ScreenType.Idle), (Wallet.Diamonds.Balance, GameEvents.CurrentScreen));
    }

    /// <summary>It was promised, and says nothing about the quests of today.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chest_pays_for_its_quest_once_also_when_the_day_turns_before_it_opens(bool hasDayTurned)
    {
        CompleteAll();
        var id = ForCoins.Id;
        var reports = Record("questComp");
        ClaimFromChest(ForCoins);
        // Lets the chest come up before the day turns, so that its reward is already promised by
        // then.
        game.RunFrames(10);
        if (hasDayTurned)
            PassDay();

        Assert.Equal(0, Wallet.Coins.Balance);
        game.Tap(game.World.FindFirst<SpinnerIdleChestScreenController>()!.Hud.Everywhere);
        game.Do(() => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.RunFrames(2);

        Assert.Equal([true], answers);
        // The coins come either way. The quest with this ID is claimed only on the same day, since
        // after the turn it is a new one that has yet to be done.
        Assert.Equal(
            (TestGame.Service<IRewardScaler>().QuestMoneyAmount, !hasDayTurned),
            (Wallet.Coins.Balance, Quests.Active.Single(quest => quest.Id == id).IsClaimed));
        Assert.Equal([id], reports);
    }

    [Fact]
    public void The_analytics_hear_of_each_quest_once_a_day()
    {
        var known = Quests.Active.Select(static quest => quest.Id).ToList();
        game.Dispose();
        game = Start();
        var reports = Record("questShown");
        game.RunFrames(10);
        Assert.Empty(reports);

        PassDay();
        Assert.Equal(known.Count, reports.Count);
    }

    /// <summary>
    /// The returned list goes on growing with each report of that name, so it can be checked again
    /// after later frames.
    /// </summary>
    private static List<int> Record(string report)
    {
        var ids = new List<int>();
        BrenvicAPI.OnEventTrack += (name, values) =>
        {
            if (name == report)
                ids.Add(int.Parse(values["questId"], System.Globalization.CultureInfo.InvariantCulture));
        };
        return ids;
    }

    private void CompleteAll() => Do(TestGame.Service<SpinnerQuestManager>().CompleteAvailableQuests);

    private void PassDay() => Do(static () => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));

    private void Do(Action action)
    {
        game.Do(action);
        game.RunFrames(2);
    }

    /// <summary>
    /// Does not wait for the claim, which ends only when the chest has been opened by later taps
    /// and frames. Its result is added to answers, which stays empty until then.
    /// </summary>
    private void ClaimFromChest(Quest quest)
    {
        game.Do(() => Claim().Forget("A quest"));
        game.RunFrames(1);

        async Task Claim() => answers.Add(await Claims.ClaimFromChest(quest));
    }

    private TestScreens Start()
    {
        var started = new TestScreens(data);
        started.RunUntil(static () => Quests.Active.Count > 0);
        started.Open<IdleScreenController>(ScreenType.Idle);
        return started;
    }
}
