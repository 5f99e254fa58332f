/*
 * Plays the built-in advert films in a game with test screens and checks what the network reports
 * and what becomes of the game below. The constructor collects each reported moment in told, in
 * order. Show loads a film, waits until it is ready and returns once it is displayed; the tests
 * then run frames or press keys until Hidden arrives. The game's clock must be held during a film
 * and free after it, also when something fails.
 */
using System.Numerics;
using Engine.Content;
using Engine.Input;
using Game.Core;
using Game.Films;
using Sdk;
using UI.Screens;

namespace Game.Tests.Films;

public sealed class FilmNetworkTests : IDisposable
{
    private const string AdUnit = "any";

    private readonly TestScreens game = new();
    private readonly List<AdvertMoment> told = [];
    private readonly FilmNetwork network;
    /// <summary>
    /// One test closes the game itself; this keeps Dispose from doing it a second time.
    /// </summary>
    private bool isClosed;

    public FilmNetworkTests()
    {
        network = new FilmNetwork(game.World) { Settings = new FilmNetworkSettings { Pace = 8 } };
        network.Reported += report => told.Add(report.Moment);
    }

    public void Dispose()
    {
        if (!isClosed)
            game.Dispose();
    }

    [Fact]
    public void Every_film_plays_to_its_end_and_pays_before_it_goes()
    {
        foreach (var format in new[] { AdvertFormat.Rewarded, AdvertFormat.Interstitial })
        {
            // The loop only counts. The network picks the film, so there are as many shows as the
            // programme has films.
            foreach (var _ in FilmProgramme.Of(format))
            {
                Show(format);
                game.RunUntil(() => told.Contains(AdvertMoment.Hidden));

                AdvertMoment[] seen = [AdvertMoment.Displayed, AdvertMoment.CreativeKnown, AdvertMoment.Paid];
                // Comparing whole lists checks the order as well: Rewarded comes after Paid and
                // before Hidden, and an interstitial has no Rewarded at all.
                Assert.Equal(
                    format == AdvertFormat.Rewarded ? [.. seen, AdvertMoment.Rewarded, AdvertMoment.Hidden] : [.. seen, AdvertMoment.Hidden], told);
            }
        }
    }

    [Fact]
    public void One_that_is_left_early_earns_nothing()
    {
        Show(AdvertFormat.Rewarded);
        game.RunFrames(20);
        game.Press(Key.Escape);
        game.RunUntil(() => told.Contains(AdvertMoment.Hidden));

        Assert.DoesNotContain(AdvertMoment.Rewarded, told);
        Assert.Single(told, AdvertMoment.Hidden);
    }

    [Fact]
    public void Enter_pressed_once_too_often_costs_no_reward()
    {
        game.Open<SpinnerUpgradeButton>(ScreenType.Idle);
        game.Press(Key.Tab);
        Show(AdvertFormat.Rewarded);
        game.RunFrames(40);
        // Enter comes in the middle of the film. Rewarded at the end shows that it did not cut the
        // film short.
        game.Press(Key.Enter);
        game.RunUntil(() => told.Contains(AdvertMoment.Hidden));

        Assert.Contains(AdvertMoment.Rewarded, told);
    }

    [Fact]
    public void The_game_rests_below_a_film_and_then_goes_on_as_before()
    {
        GameEvents.OpenScreen.Raise(ScreenType.Settings);
        game.RunFrames(30);
        Show(AdvertFormat.Rewarded);
        var time = game.World.Clock.Time;
        game.RunFrames(10);
        game.Press(Key.Escape);

        // Equal times after ten frames mean that the clock is held. The Escape went to the film,
        // so the Settings popup below is still open.
        Assert.Equal(time, game.World.Clock.Time);
        Assert.Equal(ScreenType.Settings, GameEvents.CurrentPopup);

        game.RunUntil(() => told.Contains(AdvertMoment.Hidden));
        Assert.NotEqual(time, game.World.Clock.Time);
        // With the film gone the same key reaches the popup again and closes it.
        game.Press(Key.Escape);
        game.RunFrames(30);
        Assert.NotEqual(ScreenType.Settings, GameEvents.CurrentPopup);
    }

    [Theory]
    [InlineData(1, 0, 0, AdvertMoment.LoadFailed)]
    [InlineData(0, 1, 0, AdvertMoment.DisplayFailed)]
    [InlineData(0, 0, 1, AdvertMoment.Hidden)]
    public void It_fails_as_its_settings_say(int loads, int shows, int rewards, AdvertMoment last)
    {
        // Each row lets one step fail once: the load, the show or the reward. An unpaid film still
        // runs to Hidden, only without Rewarded.
        network.Settings = network.Settings with { FailedLoads = loads, FailedShows = shows, UnpaidFilms = rewards };
        game.Do(() => network.Load(AdvertFormat.Rewarded, AdUnit));
        game.RunUntil(() => told.Count > 0);
        // After a failed load there is nothing to show, and LoadFailed is already the last report.
        if (loads == 0)
            game.Do(() => network.Show(AdvertFormat.Rewarded, AdUnit));

        game.RunUntil(() => told[^1] == last);
        Assert.DoesNotContain(AdvertMoment.Rewarded, told);
        Assert.False(game.World.Clock.IsHeld);
    }

    [Fact]
    public void A_second_film_is_refused_while_one_plays()
    {
        Show(AdvertFormat.Rewarded);
        // The first film is still playing. Only this call is refused, and the first one goes on to
        // its reward.
        game.Do(() => network.Show(AdvertFormat.Rewarded, AdUnit));
        game.RunUntil(() => told.Contains(AdvertMoment.DisplayFailed));
        game.RunUntil(() => told.Contains(AdvertMoment.Hidden));

        Assert.Contains(AdvertMoment.Rewarded, told);
    }

    [Fact]
    public void A_window_that_is_closed_in_the_middle_ends_the_film_without_a_reward()
    {
        Show(AdvertFormat.Rewarded);
        game.RunFrames(20);
        game.Dispose();
        isClosed = true;

        // No frame runs after Dispose, so closing the game has to report Hidden by itself.
        Assert.Equal(AdvertMoment.Hidden, told[^1]);
        Assert.DoesNotContain(AdvertMoment.Rewarded, told);
    }

    [Fact]
    public void A_broken_film_leaves_the_game_alone()
    {
        var show = new FilmShow(new BrokenFilm(), HasReward: true, Pays: true, network.Settings);

        Assert.Throws<ContentException>(() => game.Do(() => FilmScreen.Open(game.World, show)));

        game.RunFrames(10);
        // A clock still held after the exception would freeze the game with no film on the screen
        // to end it.
        Assert.False(game.World.Clock.IsHeld);
    }

    /// <summary>Returns when the film is on the screen.</summary>
    private void Show(AdvertFormat format)
    {
        game.Do(() => network.Load(format, AdUnit));
        game.RunUntil(() => network.IsReady(format, AdUnit));
        // Drops the reports of loading, so that tests see those of the show alone. It has to
        // happen before the call to Show, or Displayed could be lost.
        told.Clear();
        game.Do(() => network.Show(format, AdUnit));
        game.RunUntil(() => told.Contains(AdvertMoment.Displayed));
    }

    private sealed class BrokenFilm : Film
    {
        public override FilmColors Colors => FilmColors.Meadow;

        public override IReadOnlyList<string> Models { get; } = [];

        /// <summary>
        /// There is no such model, so the failure comes while the film is being set up.
        /// </summary>
        public override void Direct(FilmStage stage) => stage.AddProp("props/Nothing", Vector3.Zero);
    }
}
