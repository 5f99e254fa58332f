using System.Numerics;
using Environment.Collectables;
using Environment.Props;
using Game.Core;
using Game.Economy;
using Game.Idle;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Game.Tests.World;

public sealed class CollectableTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(0, 0.3f, true)]
    [InlineData(1.4f, 0.3f, true)]
    [InlineData(2.2f, 0.3f, false)]
    [InlineData(0, 2, true)]
    [InlineData(0, 3.5f, false)]
    public void The_fastest_whirlix_misses_nothing_that_it_comes_near_to(float u, float lift, bool isTaken)
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var coins = Enumerable.Range(0, 20)
            .Select(i => course.Put(new Coin { Z = 5 + (i * 1.37f), U = u, Lift = lift }).Require<CollectableManager>()).ToList();
        course.Step(10);
        Assert.All(coins, coin => Assert.Equal(1, coin.Left));

        course.Launch(power: 250).StepUntil(() => course.Body.Position.Z > 40);

        Assert.All(coins, coin => Assert.Equal(isTaken ? 0 : 1, coin.Left));
    }

    [Fact]
    public void What_brings_more_is_larger()
    {
        var counter = new RunDiamondCounter();
        using var course = new TestCourse(services: new WhirlixServices { Diamonds = counter }).Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var (coins, diamonds, found) = (0.0, 0.0, 0.0);
        GameEvents.AddMoney += amount => coins += amount;
        GameEvents.AddGold += amount => diamonds += amount;
        GameEvents.RunCoinCollected += amount => found += amount;
        Pickup[] things = [new Coin { Z = 12 }, new Coin { Z = 16, Worth = 40 }, new Diamond { Z = 20 }, new Diamond { Z = 24, Worth = 8 }];
        var land = new CourseLand(new CourseData());
        var level = new SceneObject("Level", course.World.Scenes.Create("Level")).Add(new CollectableManager(things, land, coinWorth: 5));

        course.Launch().StepUntil(() => course.Body.Position.Z > 30);

        Assert.Equal((0, 45, 9), (level.Left, coins, diamonds));
        Assert.Equal((45, 45, 9), (found, counter.Coins, counter.Count));
        Assert.Equal([1, 2, 1.3f, 2.6f], new CollectableRow(things, land, coinWorth: 5).All.Select(static thing => thing.Scale));
    }

    [Fact]
    public void Each_run_finds_some_small_coins_where_earlier_ones_took_the_large()
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var paid = new List<double>();
        GameEvents.AddMoney += paid.Add;
        CoinLine line = new() { Z = 12, Count = 6 };
        var land = new CourseLand(new CourseData());
        var level = new SceneObject("Level", course.World.Scenes.Create("Level"))
            .Add(new CollectableManager(line.Things(land).Cast<Pickup>(), land, coinWorth: 2));

        course.Launch().StepUntil(() => course.Body.Position.Z > 30);
        Assert.Equal((0, 12), (level.Left, paid.Sum()));

        for (var run = 0; run < 2; run++)
        {
            paid.Clear();
            course.Relaunch();
            Assert.Equal(2, level.Left);
            course.StepUntil(() => course.Body.Position.Z > 30);
            Assert.Equal([1, 1], paid);
        }
    }

    [Fact]
    public void What_flies_to_a_counter_pays_when_it_arrives_and_stands_again_if_it_does_not()
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var paid = 0.0;
        GameEvents.AddMoney += amount => paid += amount;
        // There is no counter, so it flies into the whirlix.
        var coin = course.Put(new Coin { Z = 12, Worth = 0.25, CollectTarget = WhirlixRunCollectTarget.UiCurrency }).Require<CollectableManager>();

        course.Launch().StepUntil(() => coin.Left == 0);
        course.Step(3);
        Assert.Equal(0, paid);
        course.Whirlix.ResetRun();
        course.Step(30);
        Assert.Equal((1, 0), (coin.Left, paid));

        course.Relaunch().StepUntil(() => paid > 0);
        course.Step(30);
        Assert.Equal((0, 0.25), (coin.Left, paid));
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 4)]
    public void A_plain_diamond_pays_once_or_at_each_touch(bool leaves, int expected)
    {
        using var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var paid = 0.0;
        GameEvents.AddGold += amount => paid += amount;
        var level = course.Put(new Diamond { Z = 12, Worth = 2, IsPlain = true, DisableOnCollect = leaves }).Require<CollectableManager>();
        Assert.Empty(level.GetUncollectedGems());

        course.Launch().StepUntil(() => course.Body.Position.Z > 20);
        course.Relaunch().StepUntil(() => course.Body.Position.Z > 20);

        Assert.Equal(expected, paid);
    }

    [Fact]
    public void A_won_whirlix_takes_what_it_rolls_through_and_nothing_of_it_touches_the_next_level()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Pull();
        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        var whirlix = CurrentWhirlix.Instance.Controller!;
        var land = game.World.FindFirst<LevelCourse>()!.Land;
        var goal = whirlix.RunStartZ + whirlix.WinDistanceMeters;
        Pickup[] things = [new Coin { Z = goal + 5, Worth = 40 }, new Diamond { Z = goal + 6 }, new Diamond { Z = goal + 7, IsPlain = true }];
        CourseThing.GiveIds(things);
        var level = new SceneObject("Behind the finish", game.World.Scenes.Active).Add(new CollectableManager(things, land));
        var coinsBefore = RunningGame.Service<IRunDiamondCounter>().Coins;

        game.Win();
        game.RunUntil(() => level.Left == 1);
        game.RunUntil(() => GameEvents.IsScreenOpen?.Invoke(ScreenType.LevelCompleteScreen) == true);

        Assert.Equal((coinsBefore + 40, 1), (LastRunResult.Current.RunCoins, LastRunResult.Current.RunDiamonds));
        Assert.Equal((0, LastRunResult.Current.WinBonusHardCurrency + 1), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
        Assert.False(RunningGame.Service<CollectedCollectablesPersistence>().IsCollected("c1"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_was_taken_before_a_course_was_made_anew_leaves_no_gaps_in_it()
    {
        var taken = string.Join(',', Enumerable.Range(1, 60).Select(static number => $"\\\"c{number}\\\",\\\"d{number}\\\""));
        data.Write("preferences.json", $$"""
            { "CollectedCollectables_1_1": "{\"$type\":\"CollectedCollectables\",\"collectedIds\":[{{taken}}]}" }
            """);
        using var game = new RunningGame(data);
        game.RunToIdle();

        Assert.True(RunningGame.Service<CollectedCollectablesPersistence>().IsCollected("c60"));
        var level = game.World.FindFirst<CollectableManager>()!;
        Assert.Equal(level.Count, level.Left);
    }

    [Theory]
    [InlineData(RampKind.Short, 78, 9)]
    [InlineData(RampKind.Long, 88, 9)]
    [InlineData(RampKind.Stunt, 95, 8)]
    [InlineData(RampKind.Short, 130, 5)]
    public void Whoever_flies_meets_the_coins_of_the_flight(RampKind kind, float speedKmh, int atLeast)
    {
        using var course = new TestCourse(handling: TestCourse.Settings.Get<WhirlixHandlingSO>()).Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        var ramp = new Ramp { Z = 20, Kind = kind };
        var coins = ramp.Things(new CourseLand(new CourseData())).OfType<Coin>()
            .Select(coin => course.Put(coin).Require<CollectableManager>()).ToList();
        course.Put(ramp);

        course.Launch().StepUntil(() => course.Body.Position.Z > 16);
        course.Body.Velocity = Vector3.UnitZ * Speed.ToMps(speedKmh);
        course.StepUntil(() => course.Body.Position.Z > 60);

        Assert.InRange(coins.Count(coin => coin.Left == 0), atLeast, coins.Count);
    }

    [Fact]
    public void Found_coins_are_paid_once_and_stay_taken_whatever_ends_the_run()
    {
        var (found, coins, left) = (0.0, 0.0, 0);
        using (var game = new RunningGame(data, selfPlay: true))
        {
            game.RunToIdle();
            GameEvents.RunCoinCollected += coins => found += coins;
            CurrentWhirlix.Instance.RunEnded += run => coins = run.TotalGranted;
            game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
            var (marks, diamonds) = (game.World.FindFirst<DiamondMarks>()!, Coins(game).GetUncollectedGems().ToList());
            Assert.Equal(diamonds.Count, marks.Count);
            game.Do(() => GameEvents.CollectableCollected.Raise(diamonds[0].Id));
            Assert.Equal(diamonds.Count - 1, marks.Count);
            game.RunUntil(() => coins > 0);
            Assert.True(found > 5, $"Only {found} coins were found.");
            Assert.Equal(found + coins, RunningGame.Service<CurrencyWallet>().Coins.Balance, 0.001);

            game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
            (found, coins) = (0, RunningGame.Service<CurrencyWallet>().Coins.Balance);
            game.RunUntil(() => found > 0);
            game.Do(() => game.World.FindFirst<WhirlixLauncherController>()!.GiveUpRun());
            Assert.Equal(found + coins, coins = RunningGame.Service<CurrencyWallet>().Coins.Balance, 0.001);
            left = Coins(game).Left;
            Assert.InRange(left, 1, Coins(game).Count - 6);
        }

        using var again = new RunningGame(data);
        again.RunToIdle();
        Assert.Equal(left, Coins(again).Left);
        Assert.Equal(coins, RunningGame.Service<CurrencyWallet>().Coins.Balance, 0.001);

        again.Do(SaveStore.DeleteAll);
        Assert.Equal(Coins(again).Count, Coins(again).Left);
        Assert.Empty(again.Errors);
    }

    private static CollectableManager Coins(RunningGame game) => game.World.FindFirst<CollectableManager>()!;
}
