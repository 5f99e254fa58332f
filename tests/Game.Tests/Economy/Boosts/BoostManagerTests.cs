/*
 * Tests how timed boosts add up, run out, survive a restart and appear on screen. Most tests give
 * a boost through Give or BoostManager.Start, move the clock with DebugTimeShift instead of
 * waiting, and read the total factor or the time left. Others read new settings into the running
 * game to see which boosts count and when an advert is offered. The data folder outlives a single
 * game, so a test can dispose the game and start another on the same save.
 */
using Boosters;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using IAP;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Scriptables;
using Tickwell;
using UI.Boost;
using UI.IncomeBoostButton;
using UI.Screens;

namespace Game.Tests.Economy;

public sealed class BoostManagerTests : IDisposable
{
    private readonly TestFolder data = new();
    private TestScreens game;

    public BoostManagerTests() => game = Start();

    private static BoostManager Boosts => TestGame.Service<BoostManager>();

    /// <summary>
    /// The game goes first, since it still uses the folder.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void Boosts_that_were_won_multiply_each_other_and_run_out_while_the_game_is_closed()
    {
        var told = new List<float>();
        GameEvents.BoostMultiplierChanged += told.Add;
        Give(RewardType.X2Timer, minutes: 60);
        Give(RewardType.X5Timer, minutes: 10);
        // The factors multiply: 2, then 2 × 5 = 10.
        Assert.Equal([2, 10], told);

        game.Dispose();
        game = Start();
        Assert.Equal(10, Boosts.TotalMutiplier);

        GameEvents.BoostMultiplierChanged += told.Add;
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(11)));
        // The list already holds two values, so this waits for the third, told when the boost of
        // 10 minutes has run out.
        game.RunUntil(() => told.Count > 2);
        Assert.Equal((2, 2), (told[2], Boosts.TotalMutiplier));

        // Whoever wins the same again has it for longer.
        Give(RewardType.X2Timer, minutes: 5);
        // Of the first 60 minutes 49 are left after the shift by 11, and 5 more make 54. After 53
        // the boost still counts; after 2 more it is over.
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(53)));
        Assert.Equal(2, Boosts.TotalMutiplier);
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(2)));
        Assert.Equal(1, Boosts.TotalMutiplier);
    }

    [Fact]
    public void Designers_choose_the_boosts_that_count_and_which_never_end()
    {
        BoostManager boosts = null!;
        var chosen = new TimedBoostsSO { ActiveBoosts = [new(BoostType.ForeverX2, Infinite: true), new(BoostType.GeneratorBoost)] };
        Give(RewardType.X5Timer, minutes: 10);
        // This manager stands beside the game's own and belongs to the test, which has to dispose
        // it.
        game.Do(() => boosts = new BoostManager(game.World, chosen, new GameSetttingsSO(), new FloatParameter(), new AutoCoinX3Service()));
        Assert.True(boosts.TryGetRemaining(BoostType.ForeverX2, out var remaining));
        // The fivefold boost is running but not among the chosen ones, so the total is 2 and not
        // 10. A boost without end reports TimeSpan.MaxValue.
        Assert.Equal((TimeSpan.MaxValue, 2), (remaining, boosts.TotalMutiplier));

        (GameEvents.LauncherUpgradeFactor, GameEvents.IncomeUpgradeFactor) = (4, 2);
        game.Do(() => boosts.Start(BoostType.GeneratorBoost, TimeSpan.FromMinutes(1)));
        // The generator boost takes its factor from both upgrade factors: 4 × 2 = 8, times 2 for
        // the endless boost makes 16.
        Assert.Equal(16, boosts.TotalMutiplier);
        boosts.Dispose();
    }

    [Fact]
    public void Boosts_that_designers_add_count_at_once_and_have_a_name()
    {
        var list = game.Open<BoostScreenController>(ScreenType.Booster);
        Assert.Equal("x1", list.Total.Text);

        game.ReadAnew("TimedBoosts", """
            { "activeBoosts": [{ "type": "foreverX2", "infinite": true }, { "type": "clubBoost", "infinite": true, "boostName": "Shop/Title" }] }
            """);
        game.RunFrames(1);
        string[] Texts(Component part) => [.. part.Object.GetAllInChildren<Label>().Select(static label => label.Text)];
        list = game.World.FindFirst<BoostScreenController>()!;
        // The total stays at x2 with both boosts active, so clubBoost gets a row but adds no
        // factor here.
        Assert.Equal("x2", list.Total.Text);
        // The first label of a row is its name. For the added boost it is the text found under the
        // key Shop/Title.
        Assert.Equal(["Income x2 forever", "Shop"], game.World.FindAll<BoostElementUI>().Select(row => Texts(row)[0]));
    }

    [Theory]
    [InlineData(SoftCurrencyGrantContext.RunEnd, 60)]
    [InlineData(SoftCurrencyGrantContext.Chest, 30)]
    [InlineData(SoftCurrencyGrantContext.General, 10)]
    public void Timed_boosts_count_for_runs_on_top_of_the_threefold_coins(SoftCurrencyGrantContext context, double granted)
    {
        Give(RewardType.X2Timer, minutes: 60);
        game.Do(() => TestGame.Service<IAutoCoinX3Service>().Activate(TimeSpan.FromHours(1)));

        // From 10 coins a run makes 10 × 2 × 3 = 60. A chest gets the threefold coins but not the
        // timed boost, 10 × 3 = 30, and a general grant stays at 10.
        Assert.Equal(granted, TestGame.Service<ISoftCurrencyGrantService>().Compute(10, context).GrantedAmount);
    }

    [Fact]
    public void Each_advert_gives_more_income_for_another_hour()
    {
        IncomeBoostBlock block = null!;
        IncomeBoostButton offer = null!;
        game.Do(() => game.World.Build("Offer", null, root =>
        {
            block = IncomeBoostBlock.Add(root.Add<Canvas>().Rect);
            offer = root.Add(new IncomeBoostButton { Block = block });
        }));
        Assert.False(block.Object.IsActive);

        TestAdverts.Pay();
        game.RunFrames(1);
        // An available advert alone does not bring up the offer; the spinner has to be upgraded
        // first.
        Assert.False(block.Object.IsActive);

        for (var i = 0; i < 4; i++)
            game.Do(() => TestGame.Service<UpgradeSales>().Give(ThreeButtonUpgradeType.SPINNER));

        // As after the next run.
        game.Do(() => offer.Enabled = false);
        // The offer decides anew when it is enabled, so the new levels show their effect only
        // after this switch.
        game.Do(() => offer.Enabled = true);
        Assert.True(block.Object.IsActive);
        game.Do(block.Button.Click);
        game.Do(block.Button.Click);
        // The second advert adds time, not strength: two hours are left, but the factor is still
        // 2.
        Assert.Equal((2, 2), (Boosts.TotalMutiplier, GameEvents.IncomeBoostMultiplier));
        Assert.True(Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining));
        Assert.InRange(remaining.TotalMinutes, 119.9, 120);

        TestAdverts.RunOut();
        game.RunFrames(1);
        // Without adverts an offer that is already shown stays visible, but its button cannot be
        // used.
        Assert.Equal((true, false), (block.Object.IsActive, block.Button.IsUsable));
    }

    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 20)]
    public void The_time_of_more_income_may_rest_while_its_button_is_away(bool rests, double minutesLeft)
    {
        // The 40 minutes below pass while the button is away. If the boost rests, all 60 remain;
        // otherwise 60 - 40 = 20.
        game.ReadAnew("GameSettings/GameSettings", $$"""{ "incomeBoostRestsWhileHidden": {{(rests ? "true" : "false")}} }""");
        var offer = game.Open<IncomeBoostButton>(ScreenType.Idle);
        game.Do(() => Boosts.Start(BoostType.IncomeBoost, TimeSpan.FromMinutes(60)));

        game.Do(() => offer.Enabled = false);
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(40)));
        // Resting stops the clock, not the effect: the income stays doubled while the button is
        // hidden.
        Assert.Equal(2, Boosts.TotalMutiplier);
        game.Do(() => offer.Enabled = true);

        Boosts.TryGetRemaining(BoostType.IncomeBoost, out var remaining);
        Assert.InRange(remaining.TotalMinutes, minutesLeft - 0.1, minutesLeft);
    }

    [Theory]
    [InlineData("incomeBoost", false, true)]
    [InlineData("incomeBoost", true, false)]
    [InlineData("profitX2", false, false)]
    public void Whoever_begins_again_after_the_last_level_is_still_offered_more_income_where_it_can_start(string boost, bool infinite, bool isOffered)
    {
        game.ReadAnew("TimedBoosts", $$"""{ "activeBoosts": [{ "type": "{{boost}}", "infinite": {{(infinite ? "true" : "false")}} }] }""");
        ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = 8;
        TestAdverts.Pay();
        var offer = game.Open<IncomeBoostButton>(ScreenType.Idle);

        // The offer needs an income boost that is active and can still be started. An endless one
        // already runs, and in the last case the list has none.
        Assert.Equal(isOffered, offer.Block.Object.IsActive);
    }

    /// <summary>
    /// The seconds come on top of an hour: 60 make 61 minutes. A negative number leaves the full
    /// hour, and a huge one stops at 25 hours. The factor is 2 throughout.
    /// </summary>
    [Theory]
    [InlineData(60, 61)]
    [InlineData(-7200, 60)]
    [InlineData(1e30f, 25 * 60)]
    public void A_wrong_number_makes_no_advert_worthless_and_no_boost_endless(float seconds, float minutes) =>
        Assert.Equal((minutes, 2), new GameSetttingsSO { RwAdDurationTimeSeconds = seconds }.GetIncomeBoostSettings());

    [Fact]
    public void The_list_shows_what_lasts_and_closes_up()
    {
        Give(RewardType.X2Timer, minutes: 60);
        Give(RewardType.X5Timer, minutes: 10);
        var list = game.Open<BoostScreenController>(ScreenType.Booster);
        Assert.Equal((2, "x10"), (game.World.FindAll<BoostElementUI>().Count, list.Total.Text));

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(11)));
        // Just over a second of frames lets the open list drop the row that ran out.
        game.RunFrames(61);
        Assert.Equal((1, "x2"), (game.World.FindAll<BoostElementUI>().Count, list.Total.Text));

        Give(RewardType.AutoCoinX3, minutes: 1);
        game.RunFrames(61);
        // The threefold coins have their own row and count in the total shown: 2 × 3 = 6.
        Assert.Equal((2, "x6"), (game.World.FindAll<BoostElementUI>().Count, list.Total.Text));
    }

    [Fact]
    public void The_idle_screen_tells_the_total_while_a_boost_lasts()
    {
        var total = game.Open<BoostIndicator>(ScreenType.Idle).Object;
        Assert.Equal(0, total.Require<CanvasGroup>().Alpha);

        Give(RewardType.X5Timer, minutes: 10);
        // The total appears as soon as the boost is given, with no further frames run by the test.
        // At the end it may take some, hence the wait below.
        Assert.Equal((1, "x5"), (total.Require<CanvasGroup>().Alpha, total.GetAllInChildren<Label>()[0].Text));

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(11)));
        game.RunUntil(() => total.Require<CanvasGroup>().Alpha == 0);
    }

    /// <summary>
    /// Returns once Stopwatch is initialised and one more frame has run, so that no test gives or
    /// reads a boost before the game can time it.
    /// </summary>
    private TestScreens Start()
    {
        var started = new TestScreens(data);
        started.RunUntil(() => Stopwatch.IsInitialized);
        started.RunFrames(1);
        return started;
    }

    /// <summary>
    /// Takes the same way as a bought reward. For timers the quantity is a number of minutes.
    /// </summary>
    private void Give(RewardType type, double minutes) =>
        game.Do(() => new IAPRewardMap { RewardType = type, Quantity = minutes }.Grant(TestGame.Service<RewardFactory>()));
}
