/*
 * Plays a first session from start to idle, through a run, purchases, a won second run and the
 * last of the energy, and compares the analytics events after each stage. Record turns an event
 * into a line in the shared list; Expect compares the whole list in order and empties it, so each
 * call covers only what came since the one before. The stages build on each other: levels, gold
 * and best distance carry over, so their order matters.
 */
using BrenvicV3;
using Game.Core;
using Game.Economy;
using Kestrun.Whirlix;
using QuestSystem;
using SpinnerEnergySystem;
using Utilities;

namespace Game.Tests.Services;

/// <summary>What the maker hears of somebody who plays for the first time. Each line is an event with all that it carries.</summary>
public sealed class FirstSessionTests : IDisposable
{
    private readonly TestFolder data = new();
    private readonly List<string> events = [];

    /// <summary>
    /// Looks the controller up at each use instead of keeping one, and must not be read before
    /// there is one.
    /// </summary>
    private static WhirlixController Whirlix => CurrentWhirlix.Instance.Controller!;

    public void Dispose() => data.Dispose();

    [Fact]
    public void Each_event_tells_of_its_own_moment()
    {
        data.Write("remote-values.json", """{ "experiment_name": "railAb" }""");
        using var game = new RunningGame(data);
        var coins = 0;
        // How many coins a run collects isn't fixed, so they are counted here to be compared with
        // the events.
        GameEvents.RunCoinCollected += _ => coins++;
        // Subscribed before the game runs to idle, or the start of the session would be missed.
        BrenvicAPI.OnEventTrack += Record;
        game.RunToIdle();
        Expect(
        [
            $"sessStart sessCount=1 deviceId={BrenvicAPI.InstallationId} appVersion=1.0.0 totalPlayt=0 runnerPlayt=0 idlePlayt=0",
            .. TestGame.Service<SpinnerQuestManager>().Active.Select(static quest => $"questShown questId={quest.Id}"),
            "abGroup abGroupName=RAIL_A plyNtw=Organic",
        ]);

        game.Pull();
        game.RunUntil(static () => Whirlix.Phase == WhirlixPhase.Stopped);
        // RemoveAll returns how many lines it took out. This checks the number of coin events and
        // also clears them away, as their places among the others aren't foreseen below.
        Assert.Equal(
            coins,
            events.RemoveAll(static line => line.StartsWith("collectableClaim collectableName=coin collectableId=c", StringComparison.Ordinal)));
        // Milestones follow from the distance: 250 m from a best of 0 gives complete 1, start 2,
        // complete 2, start 3.
        Expect(
        [
            "runStart runID=1 levelId=1 spinnerlvl=1 launcherlevel=1 incomelevel=1",
            "milestoneStart levelId=1 milestoneId=1",
            .. Passed(0, LastRunResult.Current.Distance),
            $"runComp runID=1 levelId=1 spinnerlvl=1 launcherlevel=1 incomelevel=1 meters={(int)LastRunResult.Current.Distance} failtype=normal",
        ]);

        // Kept now, because the second run replaces LastRunResult.
        var best = LastRunResult.Current.Distance;
        game.GoOn();
        game.RunUntil(static () => GameEvents.IsIdleScreenFree);
        // Two gold pay for the income upgrade and the booster, at 1 each.
        game.Do(static () => GameEvents.AddGold.Raise(2));
        var upgrades = TestGame.Service<UpgradeSales>();
        game.Do(() => upgrades.TryBuy(ThreeButtonUpgradeType.LAUNCHER));
        game.Do(() => upgrades.TryBuyForDiamonds(ThreeButtonUpgradeType.INCOME));
        // A given upgrade raises btn3UpgRw in addition to btn3Upg.
        game.Do(() => upgrades.Give(ThreeButtonUpgradeType.SPINNER));
        game.Do(static () => TestGame.Service<BoosterSales>().TryBuy());
        Expect(
            "btn3Upg btn3Name=launcher btn3NewLvl=2",
            "transComp transName=threeButtonDiamondIncome transScreen=idleUpgrade transPrice=1 transCurr=gold",
            "btn3Upg btn3Name=income btn3NewLvl=2",
            "btn3Upg btn3Name=spinner btn3NewLvl=2",
            "btn3UpgRw btn3Name=spinner btn3NewLvl=2",
            "transComp transName=boosterUpgradeDiamond transScreen=idleUpgrade transPrice=1 transCurr=gold",
            "boosterUpg boosterUpgLvl=1");

        game.Pull();
        game.RunUntil(static () => Whirlix.IsSpinning);
        game.Do(static () => Whirlix.Boost.TryStartBoost());
        // Read right after the boost starts, as the event carries the whole metres of that moment.
        var boostedAt = TestGame.Service<IMaxDistanceTracker>().CurrentDistance;
        game.Win();
        // The second run starts at the first milestone not yet passed: with a best of 250 that is
        // 250 / 100 + 1 = 3. SkipLast drops the start of a milestone after the last one, since the
        // level is complete there.
        Expect(
        [
            "runStart runID=2 levelId=1 spinnerlvl=2 launcherlevel=2 incomelevel=2",
            $"milestoneStart levelId=1 milestoneId={((int)best / 100) + 1}",
            $"boosterUsed meters={(int)boostedAt}",
            .. Passed(best, Whirlix.WinDistanceMeters).SkipLast(1),
            "levelComp levelId=1",
            $"runComp runID=2 levelId=1 spinnerlvl=2 launcherlevel=2 incomelevel=2 meters={(int)LastRunResult.Current.Distance} failtype=normal",
        ]);

        // Now launches cost energy.
        var energy = TestGame.Service<SpinnerEnergyManager>();
        // Emptying first and then adding a segment gives a known amount, which the launch uses up.
        // The level is 2 because the run before was won.
        game.Do(energy.ResetToZero);
        game.Do(() => energy.AddSegment());
        game.Do(() => energy.TryConsumeLaunch());
        Expect("outOfEnergy levelId=2");
    }

    /// <summary>A milestone stands every 100 m, and each is passed once.</summary>
    private static IEnumerable<string> Passed(float best, float metres) => Enumerable.Range(1, (int)metres / 100).Skip((int)best / 100)
        .SelectMany(static id => (string[])[$"milestoneComp levelId=1 milestoneId={id}", $"milestoneStart levelId=1 milestoneId={id + 1}"]);

    /// <summary>
    /// Keeps only events named in AnalyticsEventTypeEnum, as the name followed by key=value pairs
    /// in the order they came.
    /// </summary>
    private void Record(string name, IReadOnlyDictionary<string, string> values)
    {
        // The services tell things of their own at any time.
        if (Enum.TryParse<AnalyticsEventTypeEnum>(name, out var id) && id != AnalyticsEventTypeEnum.devicePerformance)
            events.Add(string.Join(' ', values.Select(static value => $"{value.Key}={value.Value}").Prepend(name)));
    }

    private void Expect(params IEnumerable<string> expected)
    {
        Assert.Equal(expected, events);
        events.Clear();
    }
}
