/*
 * Checks the celebration that follows a paid advert on the result screen: letters, coin impact,
 * sounds and the total it ends on. The constructor opens one result of 101 coins and lets it
 * finish counting; Play then runs the phase with a state already marked as granted, so no advert
 * has to be watched. ShowAnew resets the screen between plays, and Describe turns it into text by
 * which two moments can be compared.
 */
using Engine.UI;
using Game.Core;
using Game.Tests.Audio;
using Kestrun.Whirlix;
using QL.Sound;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Tests.RunEnd;

public sealed class RewardX3PhaseTests : IDisposable
{
    /// <summary>
    /// In frames. After so many the phase has to be over, with its task completed and Continue
    /// pressable.
    /// </summary>
    private const int WholePhase = 120;

    private readonly TestScreens game = new();
    private readonly PlayedSounds sounds = new();
    private readonly StopedScreenController screen;
    private readonly UiRect offer;
    /// <summary>
    /// Set by Play, so a test must have played once before it calls Hurry or hands it on.
    /// </summary>
    private RewardRevealCoordinator rows = null!;
    private CancellationTokenSource open = new();

    public RewardX3PhaseTests()
    {
        // The player has to be in place before the screen opens, or the sounds of the count would
        // be missed.
        SoundService.Player = sounds;
        LastRunResult.Current = new RunResult { Distance = 101, RunRewardBase = 101, RunRewardGranted = 101 };
        screen = game.Open<StopedScreenController>(ScreenType.StopedScreen);
        offer = screen.Object.Require<UiRect>().NewChild("Offer");
        offer.Object.IsActiveSelf = false;
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        game.RunFrames(30);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(3, "x3", 303)]
    [InlineData(6, "x6", 606)]
    // The player was given whole coins.
    [InlineData(2.5, "x2.5", 253)]
    public void Every_factor_has_its_burst_and_leads_to_what_was_paid(double factor, string letters, double total)
    {
        // The bonus is what comes on top of the 101 coins already shown: 2.5 × 101 = 252.5 is paid
        // as 253, so it is 152.
        var advert = Play(factor, total - 101);
        game.RunFrames(30);

        Assert.Contains(screen.Object.GetAllInChildren<Label>(), label => label.Text == letters);
        Assert.False(screen.Result.Continue.IsInteractable);
        game.RunFrames(WholePhase - 30);
        Assert.True(advert.IsCompletedSuccessfully);
        Assert.True(screen.Result.Continue.IsInteractable);
        Assert.Equal($"+{total}", screen.Result.DistanceRow.Amount.Text);
        Assert.Equal(
            [SoundPresetId.RewardX3Appear, SoundPresetId.RewardX3CoinImpact, SoundPresetId.RewardCounted],
            sounds.Played.TakeLast(3).Select(static sound => sound.Preset));
    }

    /// <summary>While the offer leaves, while the star rises and flies, while the coin is hit, and after all of it.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(25)]
    [InlineData(50)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(WholePhase)]
    public void Wherever_it_is_broken_off_the_next_reward_finds_everything_at_its_place(int frames)
    {
        ShowAnew();
        var untouched = Describe();
        Play(3, 202);
        game.RunFrames(frames);
        var played = Describe();

        // The same start and the same number of frames must give the same picture again, so
        // leftovers of the first play would show in one of the comparisons.
        ShowAnew();
        Assert.Equal(untouched, Describe());
        Play(3, 202);
        game.RunFrames(frames);
        Assert.Equal(played, Describe());

        // Now the screen is closed instead of shown anew: the looping sound must stop, and the
        // reopened screen must look untouched.
        open.Cancel();
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.StopedScreen));
        game.RunFrames(60);
        Assert.DoesNotContain(SoundPresetId.LevelEndMoney, sounds.Loops);
        game.Open<StopedScreenController>(ScreenType.StopedScreen);
        ShowAnew();
        Assert.Equal(untouched, Describe());
    }

    [Fact]
    public void The_coin_never_shrinks_when_it_is_hit()
    {
        game.ReadAnew("UISettings/RewardX3PresentationSettings", """{ "burst": { "impactPunchScale": 0.5 } }""");
        var coin = screen.Object.GetInChildren<RewardCoinImpactFeedback>()!.Transform;
        Play(3, 202);
        // Checked in each frame, because a dip may last but a few of them. The range must hold
        // even with a punch scale of 0.5.
        for (var i = 0; i < WholePhase; i++)
        {
            game.RunFrames(1);
            Assert.InRange(coin.LocalScale.X, 1, 1.05f);
        }
    }

    [Fact]
    public void Players_in_haste_see_all_at_once_but_the_next_advert_is_celebrated_again()
    {
        Play(3, 202);
        game.RunFrames(20);
        game.Do(rows.Hurry);
        game.RunFrames(5);
        Assert.Equal(303, screen.Result.Total.Value);
        Assert.True(screen.Result.Continue.IsInteractable);

        // The hurried coordinator is used again on purpose: haste ends with the reward it was
        // meant for.
        Play(6, 505, rows);
        game.RunFrames(30);

        Assert.Equal(SoundPresetId.RewardX3Appear, sounds.Played[^1].Preset);
    }

    [Fact]
    public void Whoever_goes_on_during_the_burst_of_a_boost_takes_all_coins_along()
    {
        LastRunResult.Current = new RunResult { Distance = 101, RunRewardBase = 101, RunRewardGranted = 303 };
        ShowAnew();
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        game.RunFrames(10);
        // The base is counted, but the coins of the boost haven't been added yet. Going on now
        // must bring the total to 303 within five frames.
        Assert.Equal(101, screen.Result.Total.Value);

        game.Do(() => screen.Result.Continue.Button.Click());
        game.RunFrames(5);

        Assert.Equal(303, screen.Result.Total.Value);
    }

    /// <summary>As another run does. Nothing moves when it returns.</summary>
    private void ShowAnew()
    {
        // Stops what an earlier Play still runs before its token source is replaced.
        open.Cancel();
        open = new CancellationTokenSource();
        game.Do(screen.Initialize);
        game.RunFrames(18);
    }

    private Task Play(double factor, double bonus, RewardRevealCoordinator? sameRows = null)
    {
        rows = sameRows ?? new RewardRevealCoordinator(game.World, new RewardRevealCountUpSettings())
        {
            Total = screen.Result.Total, CountsCoins = true,
        };
        var granted = new RewardX3State();
        granted.MarkGranted(bonus, factor);
        // Replaced inside Do, which has to run the action before it returns; otherwise callers
        // would get this finished task.
        var advert = Task.CompletedTask;
        game.Do(() =>
        {
            offer.Object.IsActiveSelf = true;
            var steps = screen.Result.Show(LastRunResult.Current);
            advert = new RewardRevealFlow(rows, screen.Result.Continue, screen.Result.X3).PlayTripleIt(steps, granted, offer, open.Token);
        });
        return advert;
    }

    /// <summary>Where everything is that shows. Paper flies at random.</summary>
    private string Describe()
    {
        // Values are written with two decimals, so tiny differences in floating point hardly
        // matter.
        var shown = screen.Object.GetAllInChildren<UiRect>().Where(static rect => rect.Object.Get<UiParticles>() is null);
        return string.Join('\n', shown.Select(static rect =>
            $"{rect.Object.Name} {rect.AnchoredPosition:F2} {rect.Transform.LocalScale:F2} {rect.Transform.LocalRotation.Z:F2}"));
    }
}
