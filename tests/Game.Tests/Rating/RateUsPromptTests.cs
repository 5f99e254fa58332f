/*
 * Checks when a player is asked for a rating: after the first upgrade that changes the look of the
 * whirlix, once nothing else is going on, and a single time even across restarts. Each test writes
 * the saved progress and the service settings into a folder before it starts a game on it. It then
 * buys the upgrade and counts frames until the popup is due. The folder outlives a single game, so
 * a second start finds what the first one saved.
 */
using BrenvicV3;
using Engine.Platform;
using Game.Core;
using Game.Economy;
using Game.Rating;
using UI.Screens;

namespace Game.Tests.Rating;

public sealed class RateUsPromptTests : IDisposable
{
    /// <summary>
    /// {Stars} is replaced by the number of stars chosen.
    /// </summary>
    private const string Page = """{ "ratingPage": "https://example.org/rate?stars={Stars}" }""";

    /// <summary>The next upgrade of the whirlix is the first that changes its look.</summary>
    private const string BeforeFirstPart = """{ "SoftCurrency11": "9999999", "CarUpgradeLevel11": "4", "IncomeUpgradeLevel11": "2" }""";

    private readonly TestFolder data = new();
    private readonly List<string> pages = [];
    /// <summary>
    /// Set by each test instead of a constructor, because the files have to be written before the
    /// game starts. Dispose relies on it being set.
    /// </summary>
    private TestGame game = null!;

    private static bool IsAsking => GameEvents.CurrentPopup == ScreenType.Rating;

    public void Dispose()
    {
        // The game goes before the folder that holds its data.
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void After_the_first_new_part_a_player_is_asked_and_led_to_where_the_stars_count()
    {
        Save(BeforeFirstPart, Page);
        var started = new RunningGame(data);
        game = started;
        FollowPages();
        started.RunToIdle();
        // So soon after the screen has come up, no tap pays.
        game.RunFrames(40);
        game.Tap(game.World.FindAll<SpinnerUpgradeButton>().Find(static card => card.Type == ThreeButtonUpgradeType.SPINNER)!);
        // Sales are locked while the new part is being presented; the question comes after that.
        Assert.True(TestGame.Service<UpgradeSales>().IsLocked);

        game.RunUntil(() => IsAsking);
        Assert.False(TestGame.Service<UpgradeSales>().IsLocked);
        game.RunFrames(30);
        var popup = game.World.FindFirst<RatingScreen>()!;
        game.Tap(popup.Rate);
        // Without a chosen star the button leads nowhere and the popup stays.
        Assert.True(IsAsking);
        // Counted from zero, so this is the fourth star and the address ends in 4.
        game.Tap(popup.Stars.Buttons.ElementAt(3));
        game.Tap(popup.Rate);

        Assert.Equal(["https://example.org/rate?stars=4"], pages);
        Assert.False(IsAsking);
    }

    [Fact]
    public void The_question_comes_when_nothing_else_happens_and_only_once_ever()
    {
        OpenIdleScreen(BeforeFirstPart, Page);
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        GetNewPart();
        game.RunFrames(200);
        Assert.False(IsAsking);

        game.Do(static () => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        // The wait starts over when the settings close: after one second there is no question yet,
        // after two it is there. The 200 frames before do not count.
        game.RunFrames(60);
        Assert.False(IsAsking);
        game.RunFrames(60);
        Assert.True(IsAsking);

        game.Do(static () => GameEvents.CloseScreen.Raise(ScreenType.Rating));
        // The popup was closed without a rating, and that still uses up the one question.
        GetNewPart();
        game.RunFrames(200);
        Assert.False(IsAsking);
    }

    [Fact]
    public void The_question_waits_until_the_new_part_was_seen_at_work()
    {
        OpenIdleScreen(BeforeFirstPart, Page);
        // Two quiet seconds before the purchase do not shorten the wait, which is counted from the
        // new part.
        game.RunFrames(120);
        GetNewPart();
        game.RunFrames(60);
        Assert.False(IsAsking);
        game.RunFrames(60);
        Assert.True(IsAsking);
    }

    [Fact]
    public void Who_closes_the_game_before_the_question_comes_is_asked_after_the_next_start()
    {
        OpenIdleScreen(BeforeFirstPart, Page);
        GetNewPart();
        // Too short for the question to come, so it is still owed when the game ends.
        game.RunFrames(10);
        for (var start = 0; start < 2; start++)
        {
            game.Dispose();
            OpenIdleScreen();
            game.RunFrames(200);
            // The first restart asks. The second does not, although the popup was left unanswered.
            Assert.Equal(start == 0, IsAsking);
        }
    }

    /// <summary>
    /// In the first case the saved level is 5 instead of 4, so the first new look is already behind
    /// the player. In the second there is no page to send anyone to.
    /// </summary>
    [Theory]
    [InlineData("""{ "SoftCurrency11": "9999999", "CarUpgradeLevel11": "5", "IncomeUpgradeLevel11": "2" }""", Page)]
    [InlineData(BeforeFirstPart, "{}")]
    public void Nobody_is_asked_who_had_new_parts_before_or_has_no_place_for_a_rating(string progress, string services)
    {
        OpenIdleScreen(progress, services);
        GetNewPart();
        game.RunFrames(200);

        Assert.False(IsAsking);
    }

    private void OpenIdleScreen(string progress, string services)
    {
        Save(progress, services);
        OpenIdleScreen();
    }

    /// <summary>
    /// Starts on the folder as it is, which lets a restart keep the saved state.
    /// </summary>
    private void OpenIdleScreen()
    {
        game = new TestScreens(data);
        FollowPages();
        game.RunUntil(static () => BrenvicAPI.IsInitialized);
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle));
    }

    /// <summary>
    /// Replaces both files, so it has to run before the game is created.
    /// </summary>
    private void Save(string progress, string services)
    {
        data.Write("preferences.json", progress);
        data.Write("services.json", services);
    }

    /// <summary>
    /// Notes addresses instead of opening them and reports success. Has to be called for each new
    /// game, as the handler belongs to that game's world.
    /// </summary>
    private void FollowPages() => game.World.Get<Application>().OpenAddress = page =>
    {
        pages.Add(page);
        return true;
    };

    /// <summary>With its scene, for which there are no devices here.</summary>
    private void GetNewPart() => game.Do(static () =>
    {
        // The purchase has to succeed, or the tests that expect no question would pass without a
        // new part.
        Assert.True(TestGame.Service<UpgradeSales>().TryBuy(ThreeButtonUpgradeType.SPINNER));
        GameEvents.UpgradePresentationBusyChanged.Raise(true);
        GameEvents.UpgradePresentationBusyChanged.Raise(false);
    });
}
