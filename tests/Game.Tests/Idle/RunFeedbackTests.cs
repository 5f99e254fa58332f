/*
 * Plays the idle screen in a test game and checks what a player reads there after a run: the
 * banner's words and shake, the reason a run ended, and the coins that add up. The game is made
 * anew for each case, as xUnit builds a new instance of the class for it, and is disposed
 * afterwards. Time moves only by counted frames, so the expected visibility and texts depend on
 * those counts.
 */
using System.Numerics;
using Engine.UI;
using Game.Core;
using Game.Idle;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;
using UI.Screens.IdleScreen;

namespace Game.Tests.Idle;

/// <summary>What a run cheers on the idle screen, as designers have set it.</summary>
public sealed class RunFeedbackTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{ "useRotationRandomness": true }""", true)]
    [InlineData("""{ "rotationVibrato": 0 }""", false)]
    [InlineData("""{ "duration": 0 }""", false)]
    public void The_ribbon_of_a_new_best_shakes_if_it_has_swings_and_time_and_leaves(string shake, bool isShaken)
    {
        // The shake is read before the banner opens and plays. With two dollar signs only the
        // doubled braces insert a value, so the single ones remain JSON.
        game.ReadAnew("UISettings/IdleScreenBestScoreSettings", $$"""{ "shake": {{shake}} }""");
        var banner = game.Open<RunEndBanner>(ScreenType.Idle);
        game.Do(banner.Play);
        var hasTurned = false;
        // A shaking title can pass through its upright rotation, so a turn seen in one frame is
        // kept instead of looking only at the last.
        for (var i = 0; i < 90; i++)
        {
            game.RunFrames(1);
            hasTurned |= banner.Title.Transform.Rotation != Quaternion.Identity;
        }

        Assert.Equal((isShaken, true), (hasTurned, banner.Title.Object.IsActive));
        game.RunFrames(45);
        Assert.False(banner.Title.Object.IsActive);
    }

    [Theory]
    [InlineData(995, true, false, "YOU WON!")]
    [InlineData(995, true, true, "YOU WON IT ALL!")]
    [InlineData(990, false, false, "JUST 5 m SHORT!")]
    [InlineData(994.9f, false, false, "JUST 1 m SHORT!")]
    [InlineData(900, false, false, "NEW BEST!")]
    public void The_farthest_run_reads_what_matters_most(float distance, bool hasWon, bool hasWonGame, string words)
    {
        // With the win at 995 m, a run of 990 is 5 m short, and 994.9 still reads 1 m rather than
        // 0. At 900 the gap is 95 m, and the new best is cheered instead.
        var run = new RunResult { Distance = distance, WinDistance = 995, HasWon = hasWon, HasWonGame = hasWonGame, IsNewBestDistance = true };

        Assert.Equal(words, RunWords.For(run, game.World));
    }

    [Fact]
    public void Players_read_why_a_run_ended_until_the_whirlix_is_back()
    {
        var reason = game.Open<RunEndBanner>(ScreenType.Idle).Reason;
        var stats = new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 500 } };
        using var course = new TestCourse(stats) { IsInGame = true }.Flat();
        var whirlix = CurrentWhirlix.Instance.Controller = course.Whirlix;

        Check("RAN OUT OF SPEED", () => course.RunToEnd());
        Check("BROKE APART", () => whirlix.Disassemble());
        // The two failures differ only in SurfaceHeight: a height of 0 means sinking, null means
        // there is nothing below.
        Check("SANK", () => Fail(new RunFail(SurfaceHeight: 0, CoastThrough: true, CoastDragBonus: 0)));
        Check("FELL OFF THE EDGE", () => Fail(new RunFail(SurfaceHeight: null, CoastThrough: true, CoastDragBonus: 0)));
        Check("", () =>
        {
            // One metre past the win distance of 500; a won run leaves the reason empty.
            course.Body.Position = new Vector3(0, 0, 501);
            whirlix.TryWin();
        });

        void Fail(RunFail fail) => whirlix.FailInZone(Vector3.Zero, Vector3.UnitZ, fail);

        void Check(string expected, Action end)
        {
            // Each check needs its own launch, since the check before it ended the run and reset
            // the whirlix.
            course.Launch(30);
            game.Do(end);
            Assert.Equal(expected, reason.Text);
            game.Do(whirlix.ResetRun);
            Assert.Equal("", reason.Text);
        }
    }

    [Fact]
    public void Coins_of_a_quick_row_add_up_and_the_next_row_begins_anew()
    {
        game.Open<IdleScreenController>(ScreenType.Idle).Run.Show();
        var row = game.World.FindFirst<FoundCoins>()!;
        var (amount, look) = (row.Object.GetInChildren<Label>()!, row.Object.Require<CanvasGroup>());
        row.Play(3);
        game.RunFrames(20);
        row.Play(4);
        game.RunFrames(20);
        Assert.Equal(("+7", 1), (amount.Text, look.Alpha));

        // Read while the row is still showing: the prefix changes but the sum stays 7, and the
        // short fade ends within the 30 frames that follow.
        game.ReadAnew("UISettings/IdleScreenCoinCollectFeedbackSettings", """{ "amountPrefix": "x", "fadeOutDuration": 0.01 }""");
        game.RunFrames(1);
        Assert.Equal("x7", amount.Text);
        game.RunFrames(30);
        Assert.Equal(0, look.Alpha);

        // The row has faded out by now, so it starts at 5 and not at 12.
        row.Play(5);
        game.RunFrames(20);
        Assert.Equal("x5", amount.Text);
    }
}
