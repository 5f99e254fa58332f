using System.Globalization;
using Game.Core;
using Game.Economy;
using Game.Levels;
using Game.Services;
using Kestrun.Whirlix;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Balance;

/// <summary>
/// A player's way through the game from a new save, as fast as the machine can. The game plays itself with a mouse, so whatever holds players
/// up does so here, too.
/// </summary>
internal sealed class Career : IDisposable
{
    private readonly TestFolder data = new();
    private readonly RunningGame game;
    private readonly List<CareerRun> runs = [];
    private readonly Currency coins;
    private readonly Currency diamonds;
    private readonly UpgradeLevels upgrades;
    private readonly BoosterSales boosters;
    private (double Money, double Gold) balance;
    private (double Money, double Gold) earned;
    private readonly LevelAdvanceTransitionRunner wayOn;
    private int purchases;
    private double loadingSeconds;
    private int shiftedSeconds;
    private double goal;
    private CareerRun now = new();

    /// <param name="level">Where it begins, as if the player had come so far.</param>
    public Career(string pilot, int level = 1)
    {
        // Not with --level: that would keep what was bought on the first level for when it comes again.
        data.Write("preferences.json", $$"""
            { "SpinnerFunnelLevelId": "0", "LevelAbFunnelSlotId": "0", "CurrentLevelID": "{{level}}", "IdleVisualLevel": "{{level}}" }
            """);
        game = new RunningGame(data, selfPlay: true, pilot: pilot);
        game.RunToIdle();
        TestAdverts.Pay();
        var wallet = TestGame.Service<CurrencyWallet>();
        (coins, diamonds) = (wallet.Coins, wallet.Diamonds);
        (upgrades, boosters) = (TestGame.Service<UpgradeLevels>(), TestGame.Service<BoosterSales>());
        wayOn = TestGame.Service<LevelAdvanceTransitionRunner>();
        CurrentWhirlix.Instance.PhaseChanged += Begin;
        CurrentWhirlix.Instance.RunEnded += Keep;
        TestGame.Service<UpgradeSales>().Upgraded += _ => purchases++;
    }

    public IReadOnlyList<CareerRun> Runs => runs;

    /// <summary>Of play, without loading.</summary>
    public double Minutes => (game.World.Clock.UnscaledTime - loadingSeconds) / 60;

    /// <summary>Plays until a level is won, or so many runs are over.</summary>
    public CareerLevel PlayLevel(int mostRuns)
    {
        var first = runs.Count;
        while (runs.Count < first + mostRuns && !(runs.Count > first && runs[^1].Result.HasWon))
        {
            game.RunFrames(1);
            KeepTime();
            Count();
        }

        return new CareerLevel(runs[first].Level, goal, runs[first..]);
    }

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    /// <summary>Chests and energy wait by the clock on the wall, which is slow beside this game. Levels load no faster than for players.</summary>
    private void KeepTime()
    {
        if (wayOn.IsRunning || GameEvents.IsTransitionShowing)
        {
            loadingSeconds += game.World.Clock.UnscaledDelta;
            Thread.Sleep(1);
            return;
        }

        if (Minutes * 60 < shiftedSeconds + 1)
            return;

        shiftedSeconds++;
        game.Do(static () => DebugTimeShift.ShiftTime(TimeSpan.FromSeconds(1)));
    }

    /// <summary>What comes in, wherever it comes from.</summary>
    private void Count()
    {
        earned.Money += Math.Max(0, coins.Balance - balance.Money);
        earned.Gold += Math.Max(0, diamonds.Balance - balance.Gold);
        balance = (coins.Balance, diamonds.Balance);
    }

    /// <summary>A win leads to the next level at once, so what holds for a run is read as it begins.</summary>
    private void Begin(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        goal = CurrentWhirlix.Instance.Controller!.WinDistanceMeters;
        var level = TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel();
        now = new CareerRun
        {
            Level = level,
            Number = now.Level == level ? now.Number + 1 : 1,
            Launcher = upgrades[WhirlixUpgradeChannel.Launcher],
            Whirlix = upgrades[WhirlixUpgradeChannel.Spinner],
            Income = upgrades[WhirlixUpgradeChannel.Income],
            Booster = boosters.Level,
            Bought = purchases,
        };
        purchases = 0;
    }

    private void Keep(RunResult result)
    {
        Count();
        runs.Add(now = now with { Minutes = Minutes, Result = result, Earned = earned.Money, EarnedDiamonds = earned.Gold });
        earned = (0, 0);
    }
}

/// <summary>A run of a career, with what the player did before it.</summary>
internal sealed record CareerRun
{
    public int Level { get; init; }

    /// <summary>On its level, from 1.</summary>
    public int Number { get; init; }

    /// <summary>Since the start of the game.</summary>
    public double Minutes { get; init; }

    public RunResult Result { get; init; } = new();

    public int Launcher { get; init; }

    public int Whirlix { get; init; }

    public int Income { get; init; }

    public int Booster { get; init; }

    /// <summary>Bought since the run before.</summary>
    public int Bought { get; init; }

    /// <summary>All coins since the run before ended, with the reward of this one.</summary>
    public double Earned { get; init; }

    public double EarnedDiamonds { get; init; }

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Number,4}. {Minutes,4:0} min {Result.Distance,5:0} m {Earned,5:0} coins {EarnedDiamonds,3:0} diamonds; "
        + $"{Bought,2} upgrades before it, to {Launcher}/{Whirlix}/{Income}, booster {Booster}");
}
