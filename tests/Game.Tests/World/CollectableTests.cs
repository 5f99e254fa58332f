using System.Numerics;
using Environment.Collectables;
using Environment.Props;
using Game.Core;
using Game.Economy;
using Game.Idle;
using Game.Tests.Whirlix;
using Game.World.Courses;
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
        var ground = new CourseGround(new CourseData());
        var level = new SceneObject("Level", course.World.Scenes.Create("Level")).Add(new CollectableManager(things, ground, coinWorth: 5));

        course.Launch().StepUntil(() => course.Body.Position.Z > 30);

        Assert.Equal((0, 45, 9), (level.Left, coins, diamonds));
        Assert.Equal((45, 45, 9), (found, counter.Coins, counter.Count));
        Assert.Equal([1, 2, 1.3f, 2.6f], new CollectableRow(things, ground, coinWorth: 5).All.Select(static thing => thing.Scale));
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
        var coins = ramp.Things(new CourseGround(new CourseData())).OfType<Coin>()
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
