using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>The flag of a record that was saved, perhaps by an older version of the game.</summary>
public sealed class OldRecordTests
{
    [Theory]
    [InlineData(-320, true)]
    // It was reached on a rail that then led back.
    [InlineData(-320, true, 30)]
    [InlineData(-1, true)]
    [InlineData(40, false)]
    public void It_stands_on_the_land_of_now_unless_the_finish_has_come_nearer(int beyondFinish, bool isShown, int back = 0)
    {
        var best = (int)TestCourse.Settings.Get<WhirlixStatsSO>("Levels/Level_1").GetWinDistanceMeters() + beyondFinish;
        using var data = new TestFolder();
        data.Write("preferences.json", $$"""
            {
              "MaxDistanceReached11": "{{best}}",
              "WhirlixMaxDistanceFlag_1_1": "{\"$type\":\"WhirlixMaxDistanceFlag\",\"HasFlag\":true,\"X\":5,\"Y\":40,\"Z\":{{best - back}}}"
            }
            """);
        using var game = new RunningGame(data);
        game.RunToIdle();

        var flags = game.World.FindFirst<WhirlixRunDistanceFlagSpawner>()!;
        var flag = flags.Transform.Children[0];
        Assert.Equal(isShown, flag.Object.IsActive);
        // Whoever gets through the curtain has come a whole metre farther. At the finish hangs another one.
        Assert.Equal(beyondFinish < -1 ? FinishLine.StartOf(game.World) + best + 1 : null, flags.Object.GetInChildren<FlagDistanceCurtain>()!.Z);
        if (isShown)
        {
            Assert.Equal(best, flag.Position.Z, 1f);
            Assert.Equal(game.World.FindFirst<LevelCourse>()!.Land.Surface(flag.Position.X, flag.Position.Z), flag.Position.Y);
        }

        // On a level without a finish no run is too long.
        CurrentWhirlix.Instance.Controller!.Configure(new WhirlixStatsSO(), 0, 0);
        GameEvents.ReloadLevelData.Raise();
        Assert.True(flag.Object.IsActive);
    }
}
