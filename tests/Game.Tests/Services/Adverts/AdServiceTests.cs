/*
 * Plays rewarded adverts and interstitials through AdService and checks the events, the waiting
 * time between adverts, the rewards and the way onward. The constructor starts a game by Start,
 * which also records advert events in the shared list; some tests end that game and start another
 * on the same folder to see what lasts. TestAdverts sets beforehand how an advert goes, or holds
 * it until the test reports its moments. Time passes by Wait, in frames of one second.
 */
using BrenvicV3;
using Game.Core;
using Game.RunEnd;
using IAP.Shop;
using Managers.Ads;
using Scriptables;
using Sdk;
using SpinnerEnergySystem;

namespace Game.Tests.Services.Adverts;

public sealed class AdServiceTests : IDisposable
{
    private readonly TestFolder data = new();
    private readonly List<string> events = [];
    /// <summary>
    /// Not readonly, since tests replace it. Dispose ends whichever game is the last.
    /// </summary>
    private TestScreens game;

    public AdServiceTests() => game = Start();

    /// <summary>
    /// The game goes first, as it still uses the folder.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void Events_of_adverts_carry_what_is_known_at_their_moment()
    {
        TestAdverts.Pay();
        // Without a place the events say idle. A start event carries the sums from before its
        // advert, a completion those after it: the second start still shows 0.02 and 1, its
        // completion 0.04 and 2. Interstitials have a count of their own but share the sum of
        // earnings.
        game.Do(() => AdService.ShowRewarded(Advert.rwIdleIncomex2, give: () => events.Add("reward")));
        game.Do(() => AdService.ShowRewarded(Advert.rwShopDiamond, "shop"));
        // An interstitial needs more than 120 seconds of distance from the start of the game and
        // from other adverts.
        Wait(121);
        game.Do(() => AdService.ShowInterstitial(Advert.whirlix_run_end_inter, "stop"));

        // Name, place, network, what this one and all have earned, how many in this session and in all.
        Assert.Equal(
            [
                "rwAdStart rwIdleIncomex2 idle  0 0 0 0", "ad_impression", "reward", "rwAdComp rwIdleIncomex2 idle Test 0.02 0.02 1 1",
                "rwAdStart rwShopDiamond shop Test 0.02 0.02 1 1", "ad_impression", "rwAdComp rwShopDiamond shop Test 0.02 0.04 2 2",
                "intAdStart whirlix_run_end_inter stop Test 0.02 0.04 0 0", "ad_impression",
                "intAdComp whirlix_run_end_inter stop Test 0.02 0.06 1 1",
            ],
            events);

        game.Dispose();
        events.Clear();
        // The session's count starts again while the totals go on: 0.06 + 0.02 = 0.08 earned, and
        // the third rewarded advert in all.
        game = Start();
        TestAdverts.Pay();
        game.Do(() => AdService.ShowRewarded(Advert.rwOutOfFuel));
        Assert.Equal("rwAdComp rwOutOfFuel idle Test 0.02 0.08 1 3", events[^1]);
    }

    [Fact]
    public void Adverts_that_nobody_asked_for_keep_their_distance_from_all_others()
    {
        TestAdverts.Pay();
        Assert.False(AdService.CanShowInterstitial());
        Wait(121);
        Assert.True(AdService.CanShowInterstitial());

        // A rewarded advert starts the distance anew as well: 120 seconds after it are too few,
        // 121 are enough.
        game.Do(() => AdService.ShowRewarded(Advert.rwOutOfFuel));
        Wait(120);
        Assert.False(AdService.CanShowInterstitial());
        Wait(1);
        Assert.True(AdService.CanShowInterstitial());

        Command("Disable ADS");
        // The command stops interstitials only; rewarded adverts stay ready.
        Assert.Equal((false, true), (AdService.CanShowInterstitial(), AdService.IsRewardedReady()));
        Command("Enable ADS");
        Assert.True(AdService.CanShowInterstitial());
    }

    [Fact]
    public async Task Developers_can_leave_the_adverts_out()
    {
        Command("Enable AutoRW");
        Command("Enable AutoInt");
        var watched = 0;
        GameEvents.RewardedAdCompleted += _ => watched++;

        // An advert left out still gives its reward and counts as seen, but has no network and
        // earns 0. The empty network shows as two spaces in the events, and the rewarded one has
        // no start event.
        Assert.True(await AdService.ShowRewarded(Advert.rwOutOfFuel));
        await AdService.ShowInterstitial(Advert.whirlix_run_end_inter, "stop");
        Assert.Equal(
            ["rwAdComp rwOutOfFuel idle  0 0 1 1", "intAdStart whirlix_run_end_inter stop  0 0 0 0", "intAdComp whirlix_run_end_inter stop  0 0 1 1"],
            events);
        Assert.Equal(1, watched);
    }

    [Theory]
    [InlineData("paid")]
    [InlineData("failed")]
    [InlineData("left out")]
    public void Whoever_hears_of_an_advert_hears_of_its_end_once(string advert)
    {
        List<string> heard = [];
        AdService.RewardedStarting += () => heard.Add("reward");
        // IsShowing is read inside the handler, so it must already be false when the end is told.
        AdService.RewardedClosed += () => heard.Add($"closed, {AdService.IsShowing}");
        AdService.InterstitialStarting += () => heard.Add("nobody asked");
        AdService.InterstitialClosed += () => heard.Add($"closed, {AdService.IsShowing}");
        Wait(121);
        if (advert == "paid")
            TestAdverts.Pay();
        else if (advert == "failed")
            TestAdverts.Play(AdvertMoment.DisplayFailed);
        else
            (AdService.AutoRewarded, AdService.AutoInterstitial) = (true, true);

        // The interstitial comes first, because a rewarded advert before it would start the
        // distance anew and block it.
        game.Do(() => AdService.ShowInterstitial(Advert.whirlix_run_end_inter, "stop"));
        game.Do(() => AdService.ShowRewarded(Advert.rwOutOfFuel));

        Assert.Equal(["nobody asked", "closed, False", "reward", "closed, False"], heard);
    }

    [Fact]
    public void An_installation_has_ad_units_and_codes_of_its_own()
    {
        // The constructor's game has to end first, so that the next one starts with services.json
        // already written.
        game.Dispose();
        data.Write("services.json", """{"adUnits": {"rewarded": "ab12"}, "rewardedToken": "x7k2p9"}""");
        game = Start();
        List<string> heard = [];
        BrenvicAPI.OnRewardedRevenuePaidGlobal += revenue => heard.Add(revenue.AdUnitIdentifier);
        Command("EnableBrenvicLogs");
        BrenvicAPI.OnMeasurementEventTrack += heard.Add;

        TestAdverts.Pay();
        game.Do(() => AdService.ShowRewarded(Advert.rwOutOfFuel));

        // The ad unit comes from the revenue callback and the token from the measurement event, in
        // this order.
        Assert.Equal(["ab12", "x7k2p9"], heard);
    }

    [Theory]
    [InlineData(true, false, 5)]
    [InlineData(true, true, 5)]
    [InlineData(false, false, 0)]
    public void A_game_that_ends_during_an_advert_keeps_what_was_earned(bool isEarned, bool isKilled, int expected)
    {
        // Holds the advert open, so that the game can end between its moments.
        TestAdverts.Hold();
        game.RunFrames(70);
        var before = Energy();
        var offer = game.Open<ShopDailyItem>(ScreenType.EnergyScreen);
        game.Do(offer.Place.Button.Click);
        game.Adverts.Report(AdvertMoment.Displayed);
        if (isEarned)
            game.Adverts.Report(AdvertMoment.Rewarded);

        // A killed game gets one frame after the reward and then no orderly end, so the reward
        // must be kept by then. The other way ends by Dispose without a further frame.
        if (isKilled)
        {
            game.RunFrames(1);
            game.Kill();
        }
        else
        {
            game.Dispose();
        }

        game = Start();
        game.RunFrames(70);

        // The difference counts, not the level: 5 segments if the reward was reported, 0 if the
        // advert was only displayed.
        Assert.Equal(expected, Energy() - before);

        static int Energy() => TestGame.Service<SpinnerEnergyManager>().CurrentSegments;
    }

    [Theory]
    [InlineData("none")]
    [InlineData("seen")]
    [InlineData("failed")]
    [InlineData("silent")]
    public void The_way_from_a_result_is_free_whatever_the_advert_does(string advert)
    {
        game.Do(TestGame.Service<ISpinnerFunnelService>().AdvanceFunnelLevel);
        Wait(121);
        if (advert == "seen")
            TestAdverts.Pay();
        else if (advert != "none")
            TestAdverts.Hold();

        // Keeps the task that Play returns, to see below whether the player may go on.
        Task? way = null;
        game.Do(() => way = TestGame.Service<ContinueInterstitialPlayer>().Play(ContinueInterstitialPlacement.StopScreen));
        if (advert == "failed")
            game.Adverts.Report(AdvertMoment.DisplayFailed);

        // In the silent case nothing is reported after the start, yet the task must complete
        // within these six seconds.
        Wait(6);
        Assert.True(way!.IsCompletedSuccessfully);
        // With no advert set up nothing starts, so the list is empty and FirstOrDefault gives
        // null.
        Assert.Equal(advert == "none" ? null : "intAdStart whirlix_run_end_inter stop  0 0 0 0", events.FirstOrDefault());
    }

    /// <summary>
    /// Single throws if no debug method, or more than one, has exactly this name.
    /// </summary>
    private static void Command(string name) => BrenvicAPI.Debug!.Methods.Single(method => method.Name == name).Run();

    private TestScreens Start()
    {
        var started = new TestScreens(data);
        // The handler is added only after initialization, so advert events from before that aren't
        // recorded.
        started.RunUntil(() => BrenvicAPI.IsInitialized);
        BrenvicAPI.OnEventTrack += (name, values) =>
        {
            // The comparison minds case, so ad_impression doesn't match "Ad" and needs the branch
            // below, which keeps its name only.
            if (name.Contains("Ad", StringComparison.Ordinal))
                events.Add($"{name} {string.Join(' ', values.Values)}");
            else if (name == "ad_impression")
                events.Add(name);
        };
        return started;
    }

    private void Wait(int seconds)
    {
        // Many frames of one second rather than a single long one: Wait(121) gives the game 121
        // updates.
        for (var second = 0; second < seconds; second++)
            game.World.Frame(1);
    }
}
