/*
 * Does in the running game what a player can do, and checks which progress types it advances.
 * Check is the centre of it: it evens out the wallet, clears the progress, does the deed and
 * compares what has advanced with what was expected, while the set of seen types grows until it
 * must cover the whole enum. The other tests put a whirlix on a test course that shares the game's
 * services, and follow the progress of a run into the queue that tells it and into the saved data.
 */
using Engine.Input;
using Environment.Props;
using Game.Core;
using Game.Economy;
using Game.Services;
using Game.Tests.Whirlix;
using Game.World.Things;
using IAP.Shop;
using Kestrun.Whirlix;
using Managers.Ads;
using QuestSystem;
using SpinnerChest.Idle;
using UI.Screens;
using static QuestSystem.ProgressType;

namespace Game.Tests.Quests;

public sealed class QuestProgressTests : IDisposable
{
    private const double Balance = 1000;

    private readonly TestFolder data = new();
    private readonly TestScreens game;
    private readonly SpinnerQuestProgressService progress;
    private readonly CurrencyWallet wallet;
    /// <summary>
    /// Begins with DailyLogin because no Check expects it: the login has counted before the first
    /// one, which then clears it.
    /// </summary>
    private readonly HashSet<ProgressType> seen = [DailyLogin];

    public QuestProgressTests()
    {
        game = new TestScreens(data);
        (progress, wallet) = (TestGame.Service<SpinnerQuestProgressService>(), TestGame.Service<CurrencyWallet>());
        // The quests become active only after some frames, and the tests look them up at once.
        game.RunUntil(static () => TestGame.Service<SpinnerQuestManager>().Active.Count > 0);
        game.Open<UIScreen>(ScreenType.Idle);
    }

    private static IAP.IAPReward CoinPack =>
        TestGame.Service<ShopSO>().Sections.SelectMany(static section => section.Items)
            .First(static item => item.Reward.FirstRewardType == RewardType.Money).Reward;

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void Whatever_the_player_does_counts_for_its_quests_and_for_no_others()
    {
        var sales = TestGame.Service<UpgradeSales>();
        TestAdverts.Pay();
        Assert.Equal([DailyLogin], Advanced());

        Check("An upgrade for coins", () => sales.TryBuy(ThreeButtonUpgradeType.LAUNCHER), SpendMoney, UpgradeLauncher, UpgradeTotal);
        Check("An upgrade for diamonds", () => sales.TryBuyForDiamonds(ThreeButtonUpgradeType.SPINNER), SpendGold, UpgradeSpinner, UpgradeTotal);
        Check(
            "An upgrade for an advert",
            () => AdService.ShowRewarded(Advert.rwBtn3UpgIncome, give: () => sales.Give(ThreeButtonUpgradeType.INCOME)),
            UpgradeIncome,
            UpgradeTotal);
        Check("Coins for diamonds", () => TestGame.Service<RewardSales>().TryBuy(CoinPack, "shop"), SpendGold);

        game.Open<ShopScreen>(ScreenType.Shop);
        Check("The free diamonds of a day", TakeDailyDiamonds);
        game.RunFrames(60);
        Check("Diamonds for an advert", TakeDailyDiamonds, GemAds);

        // The task is left to run by itself, since the frames and the key press below are what
        // bring the chest further.
        game.Do(static () => TestGame.Service<ISpinnerIdleChestSessionBridge>().OpenQuestRewardAsync(static () => { })
            .Forget("The chest of a quest"));
        game.RunFrames(1);
        var chest = game.World.FindFirst<SpinnerIdleChestScreenController>()!.Hud;
        Check("A chest", () => game.Press(Key.Space), Chest);
        game.RunUntil(() => chest.Claim.IsInteractable);
        game.RunFrames(30);
        Check("Its coins tripled for an advert", () => game.Tap(chest.TripleIt.Offers[0].Button), x3Ads);

        // Raises only the event of each advert, without showing it, so the type follows from the
        // advert alone. Going through the enum also covers adverts that are added later: unless
        // their name contains "TripleIt", they are expected to count for nothing.
        foreach (var advert in Enum.GetValues<Advert>())
        {
            ProgressType[] counted = advert == Advert.rwShopDiamond ? [GemAds]
                : advert.ToString().Contains("TripleIt", StringComparison.Ordinal) ? [x3Ads]
                : [];
            Check(advert.ToString(), () => GameEvents.RewardedAdCompleted.Raise(advert), counted);
        }

        Check("A launch", static () => GameEvents.WhirlixLaunched.Raise(), UseLauncher);
        // Has to come before the weaker runs: it sets the record that they do not beat, which is
        // why HighScore is expected here only.
        Check("A run", () => Run(), DistanceTraveled, ReachSpeed, HighScore);
        Check("A shorter run", () => Run(power: 60), DistanceTraveled, ReachSpeed);
        Check("A run that finds a coin", () => Run(power: 60, new Coin { Z = 20 }), DistanceTraveled, ReachSpeed, CollectCoin);
        Check("A run over a ramp",
            () => Run(power: 90, new Ramp { Z = 20, Kind = RampKind.Long }), DistanceTraveled, ReachSpeed, RampJump, FlyMeters, AirSecond);
        Check("A won run", () => Run(power: 60, winDistance: 50), DistanceTraveled, ReachSpeed, CompleteLevel);
        // What nothing counts for would keep everybody from the reward for all.
        Assert.Equal(Enum.GetValues<ProgressType>().Except([None]), seen.Order());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_run_has_done_is_told_when_the_whirlix_is_back_unless_there_are_other_quests_by_then(bool isNextDay)
    {
        var told = new List<SpinnerQuestProgressDelta>();
        SpinnerQuestEvents.RunProgressDeltasReady += told.AddRange;
        var queue = TestGame.Service<SpinnerQuestProgressDeltaQueue>();
        using var course = PutWhirlix();
        var target = TestGame.Service<SpinnerQuestManager>().Active.First(static quest => quest.Data.ProgressType == DistanceTraveled).TargetValue;
        progress.Clear();
        // Leaves 50 metres to go, so that the run passes the target. The told value stops there:
        // with a target of 1000 it would go from 950 to 1000, however far the whirlix came.
        progress.Add(DistanceTraveled, target - 50);
        course.Launch();
        if (isNextDay)
        {
            game.Do(static () => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
            game.RunFrames(70);
        }

        course.RunToEnd();
        // At the end of the run nothing is told yet and the queue still captures, unless the new
        // day has ended that. ResetRun below is what lets the deltas out.
        Assert.Equal((!isNextDay, 0), (queue.IsCapturing, told.Count));
        course.Whirlix.ResetRun();

        Assert.False(queue.IsCapturing);
        Assert.Equal(isNextDay ? [] : [(target - 50, target, true)], told.Where(static delta => delta.Quest.Data.ProgressType == DistanceTraveled)
            .Select(static delta => (delta.FromValue, delta.ToValue, delta.BecameClaimable)));
        Assert.DoesNotContain(told, static delta => delta.Quest.Data.ProgressType is DailyLogin or UpgradeTotal);
    }

    [Fact]
    public void What_a_run_has_done_is_saved_together_with_what_it_has_earned()
    {
        Run();
        var metres = 0.0;
        // Reads the saved progress at the very moment the money is added, so metres holds what
        // would be left if the game ended right there.
        GameEvents.AddMoney += _ => metres = SaveStore.Load<List<SerializableProgressData>>("QuestProgressData")!
            .Find(static entry => entry.Type == DistanceTraveled)?.Value ?? 0;

        // Whether or not all of it was reported by then.
        for (var power = 60; power < 65; power++)
        {
            progress.Clear();
            Run(power);
            Assert.Equal(LastRunResult.Current.Distance, metres, 0.5);
        }
    }

    [Fact]
    public void Whoever_closes_the_game_in_the_middle_of_a_run_keeps_its_metres()
    {
        using (var course = PutWhirlix())
        {
            course.Launch().Step(100);
            // Closes the game while the whirlix is still under way. Dispose closes it once more
            // after the test, so TestScreens has to bear a second call.
            game.Dispose();
        }

        using (new TestScreens(data))
            Assert.InRange(TestGame.Service<SpinnerQuestProgressService>().Get(DistanceTraveled), 20, 100);
    }

    /// <summary>
    /// The course gets the services of the running game, so what happens on it counts for the
    /// game's quests. Whoever calls this has to dispose the course.
    /// </summary>
    private static TestCourse PutWhirlix(WhirlixStatsSO? stats = null)
    {
        var course = new TestCourse(stats, TestGame.Service<WhirlixServices>()) { IsInGame = true }.Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        return course;
    }

    private static void Run(float power = 100, CourseThing? thing = null, float winDistance = 0)
    {
        var stats = new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = winDistance } };
        using var course = PutWhirlix(stats);
        if (thing is not null)
            course.Put(thing);

        course.Launch(power).RunToEnd();
        // Takes the whirlix out of the game before the course is disposed at the end of this
        // method.
        CurrentWhirlix.Instance.Controller = null;
    }

    private void TakeDailyDiamonds() =>
        game.World.FindAll<ShopCard>().First(static card => card.Reward.FirstRewardType == RewardType.Gold).Button.Click();

    /// <summary>
    /// The expected types must stand in the order of the enum, since Advanced goes through it in
    /// that order and the names are compared as one text. The deed is part of both sides only to be
    /// named when the check fails.
    /// </summary>
    private void Check(string deed, Action act, params ProgressType[] expected)
    {
        // Adds the difference to 1000, so 700 gets 300 and 1200 loses 200. This comes before the
        // clearing, or the change itself could count as progress.
        wallet.Coins.Add(Balance - wallet.Coins.Balance);
        wallet.Diamonds.Add(Balance - wallet.Diamonds.Balance);
        progress.Clear();
        game.Do(act);
        game.RunFrames(2);
        Assert.Equal((deed, string.Join(", ", expected)), (deed, string.Join(", ", Advanced())));
        Assert.All(expected, type => Assert.Equal(AmountOf(type), progress.Get(type), 0.5));
        seen.UnionWith(expected);
    }

    private IEnumerable<ProgressType> Advanced() => Enum.GetValues<ProgressType>().Where(type => progress.Get(type) > 0);

    /// <summary>
    /// What was spent is the difference to the starting balance of 1000. Speed, flown metres and
    /// air time are compared with themselves, so for these only Advanced says something, namely
    /// that they are above zero. Everything else counts one for each deed.
    /// </summary>
    private double AmountOf(ProgressType type) => type switch
    {
        SpendMoney => Balance - wallet.Coins.Balance,
        SpendGold => Balance - wallet.Diamonds.Balance,
        DistanceTraveled => LastRunResult.Current.Distance,
        ReachSpeed or FlyMeters or AirSecond => progress.Get(type),
        _ => 1,
    };
}
