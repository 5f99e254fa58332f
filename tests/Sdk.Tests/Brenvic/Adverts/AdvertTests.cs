/*
 * Plays adverts through BrenvicAPI against a fake network and compares the callbacks, loads and
 * shows that come of it. Most tests begin with StartWithAdverts, which lets the network start and
 * gives the services a second to load; then ShowRewarded asks for an advert and Report plays what
 * the network says about it. Each callback adds a word to the shared list, so the order of the
 * words is the order of the calls. Time passes only through World.Frame, mostly by way of
 * RunSeconds, and nothing that waits gets on without it. The test of the counters works on
 * AdvertCounters directly.
 */
using BrenvicV3;
using Engine.Preferences;

namespace Sdk.Tests.Brenvic.Adverts;

public sealed class AdvertTests : StartedServices
{
    private readonly TestNetwork network = new();
    private readonly List<string> heard = [];

    /// <summary>
    /// Has to be set before any frame runs: RunSeconds then plays even 310 seconds as 3100 frames
    /// of 0.1 without waiting for them.
    /// </summary>
    public AdvertTests() => World.Clock.IsFixedFrame = true;

    /// <summary>
    /// Success needs both Paid and Rewarded, whichever comes last: in the second case it follows
    /// the late Paid. A reward reported after Hidden is still told before "hidden", repeated
    /// moments are told once, and a network that falls silent gets its advert ended for it.
    /// </summary>
    [Theory]
    [InlineData("Displayed Paid Rewarded Hidden", "displayed paid success reward hidden")]
    [InlineData("Displayed Rewarded Hidden Paid", "displayed reward hidden paid success")]
    [InlineData("Displayed Hidden", "displayed hidden")]
    [InlineData("Displayed Hidden Rewarded", "displayed reward hidden")]
    [InlineData("Displayed Rewarded Rewarded Hidden Hidden", "displayed reward hidden")]
    [InlineData("DisplayFailed", "failed")]
    [InlineData("", "failed")]
    [InlineData("Displayed", "displayed hidden")]
    [InlineData("Displayed Rewarded", "displayed reward hidden")]
    public void However_an_advert_goes_it_ends_once(string reports, string expected)
    {
        StartWithAdverts();

        World.Run(ShowRewarded);
        // Without RemoveEmptyEntries the empty case would yield one empty name, on which
        // Enum.Parse throws.
        Report(reports.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // Long enough for the services to give up on a network that reports nothing more, as in
        // the cases "" and "Displayed".
        RunSeconds(310);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void An_advert_may_take_a_while_to_appear()
    {
        StartWithAdverts();
        World.Run(ShowRewarded);
        // Nine seconds of silence are still accepted, while the next test shows that twelve are
        // not.
        RunSeconds(9);
        Report("Displayed", "Rewarded", "Hidden");

        Assert.Equal(["displayed", "reward", "hidden"], heard);
    }

    [Fact]
    public void While_the_network_owes_the_end_of_an_advert_there_is_no_other_and_its_reward_counts_once()
    {
        StartWithAdverts();
        World.Run(ShowRewarded);
        // By now the player has been told "failed", yet the network may still bring the advert, so
        // none counts as ready.
        RunSeconds(12);
        Assert.False(BrenvicAPI.IsRewardedReady());

        World.Run(ShowRewarded);
        Assert.Equal(["failed", "dismissed"], heard);

        // The late advert is no longer told as displayed or hidden, but its reward is still given,
        // and only once out of three reports. Its end also frees the way for the next show.
        Report("Displayed", "Rewarded", "Rewarded", "Hidden", "Rewarded");
        Assert.Equal(["failed", "dismissed", "reward"], heard);
        World.Run(ShowRewarded);
        // The second request was dismissed before it reached the network, so the first and the
        // third make two.
        Assert.Equal(2, network.Shows.Count);
    }

    [Fact]
    public void An_advert_that_is_missing_is_asked_for_elsewhere_until_one_was_seen()
    {
        StartWithAdverts();
        // Drops the loads of the start, so that the list holds only what the failures and the show
        // bring about.
        network.Loads.Clear();
        Fail(IMediation.NoFill);
        Fail(error: 500);
        World.Run(ShowRewarded);
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Displayed);
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Rewarded);
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Hidden);
        RunSeconds(1);

        // Each of the two failures, whatever its error, leads to a load of the backfill. Once an
        // advert was displayed, rewarded and hidden, the next load goes back to "rewarded".
        Assert.Equal(["rewarded-backfill", "rewarded-backfill", "rewarded"], network.Loads);
        Assert.Equal(["rewarded-backfill"], network.Shows);

        // Pins the pause after a failure: nothing is loaded in the first two seconds, and the load
        // the caller finds in the list falls into the two after them.
        void Fail(int error)
        {
            var before = network.Loads.Count;
            network.Report(AdvertFormat.Rewarded, AdvertMoment.LoadFailed, error);
            RunSeconds(2);
            Assert.Equal(before, network.Loads.Count);
            RunSeconds(2);
        }
    }

    [Fact]
    public void Developers_can_have_the_best_adverts_missing()
    {
        StartWithAdverts();
        network.Loads.Clear();

        // A rejected advert counts as missing without the network being asked: the list below
        // holds the backfill alone and no "rewarded" before it.
        Press("Reject RewardedHighCPM");
        World.Run(BrenvicAPI.LoadRewardedAd);
        RunSeconds(4);
        Assert.Equal(["rewarded-backfill"], network.Loads);

        // Only an advert that was seen lets the services ask for the best again.
        World.Run(ShowRewarded);
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Displayed);
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Rewarded);
        // Pressed before Hidden, because the end of the advert sets off the next load and the best
        // one has to be allowed again by then.
        Press("Accept RewardedHighCPM");
        network.Report(AdvertFormat.Rewarded, AdvertMoment.Hidden);
        RunSeconds(1);
        Assert.Equal(["rewarded-backfill", "rewarded"], network.Loads);

        static void Press(string name) => BrenvicAPI.Debug!.Methods.Single(method => method.Name == name).Run();
    }

    [Fact]
    public void A_network_that_breaks_is_asked_again()
    {
        StartWithAdverts();
        network.Loads.Clear();
        network.Failure = new InvalidOperationException("Busy.");
        World.Run(BrenvicAPI.LoadRewardedAd);
        // Covers the pause before another try. The second load is again "rewarded", so a call that
        // breaks does not lead to the backfill as a missing advert does.
        RunSeconds(4);

        Assert.Equal(["rewarded", "rewarded"], network.Loads);
    }

    [Fact]
    public void Adverts_are_loaded_once_the_network_has_started()
    {
        // Starts without completing network.Started, unlike StartWithAdverts, so the services have
        // a network that is not ready.
        Start(change: platforms => platforms with { Mediation = network });
        RunSeconds(1);
        Assert.Empty(network.Loads);

        // Completed inside the world, so that whatever waits for it goes on there; the frames
        // after it bring the first loads, the interstitial before the rewarded one.
        World.Run(network.Started.SetResult);
        RunSeconds(1);
        Assert.Equal(["interstitial", "rewarded"], network.Loads);
    }

    [Fact]
    public void A_condition_keeps_adverts_back()
    {
        StartWithAdverts();
        BrenvicAPI.AddRewardedCondition(No);
        World.Run(ShowRewarded);
        Assert.Equal(("dismissed", 0), (heard[0], network.Shows.Count));

        // This makes a second delegate from No. Delegates of the same method are equal, which is
        // how the condition can be found and removed.
        BrenvicAPI.RemoveRewardedCondition(No);
        World.Run(ShowRewarded);
        Assert.Single(network.Shows);

        static bool No() => false;
    }

    [Fact]
    public void What_an_advert_earns_is_told_to_all_who_count_money()
    {
        var money = new MoneyPlatform();
        // One object takes three roles, so its list shows the calls of all of them in a single
        // order.
        StartWithAdverts(platforms => platforms with { Attribution = money, SecondaryAnalytics = money, CloudPlatform = money });
        // Forgets what was tracked during the start, so that the list begins with the first
        // payment.
        money.Heard.Clear();
        BrenvicAPI.OnAnyAdRevenuePaidGlobal += revenue => heard.Add($"any {revenue.NetworkName}");
        BrenvicAPI.OnInterstitialRevenuePaidGlobal += _ => heard.Add("interstitial");
        BrenvicAPI.OnRewardedRevenuePaidGlobal += _ => heard.Add("rewarded");

        network.Report(AdvertFormat.Interstitial, AdvertMoment.Paid);
        RunSeconds(1);
        // Switches off only the report to attribution: the first payment gives three entries in
        // money.Heard, the second gives the last two. The global events are raised both times.
        BrenvicAPI.DangerousSetAutoLogAdRevenueEvents(false);
        network.Report(AdvertFormat.Interstitial, AdvertMoment.Paid);
        RunSeconds(1);

        Assert.Equal(["any Film", "interstitial", "any Film", "interstitial"], heard);
        Assert.Equal(["attribution 0.02", "advert 0.02", "ad_impression 0.02 USD", "advert 0.02", "ad_impression 0.02 USD"], money.Heard);
        // The same payment also goes out as an event. The expected text is broken up for reading
        // only, so its line breaks are removed before comparing.
        Assert.Contains(
            $$"""
            "name":"ad_impression","data":{"ADSource":"Test","AdUnitIdentifier":"unit",
            "AdFormat":"Interstitial","NetworkName":"Film","NetworkPlacement":"","CreativeIdentifier":"",
            "Placement":"","Revenue":"0.02","RevenuePrecision":"exact","DeviceID":"{{Installation!.Id}}","Currency":"USD"}
            """.ReplaceLineEndings(""),
            Events());
    }

    [Fact]
    public void Adverts_of_both_kinds_hold_up_the_next_one_and_are_counted_over_all_sessions()
    {
        var (clock, preferences) = (World.Clock, new PreferenceStore());
        var adverts = new AdvertCounters(clock, preferences);
        World.Frame(10);
        // The ten seconds before StartSeconds do not count.
        Assert.Equal(0, adverts.SecondsAfterLastAd);

        adverts.StartSeconds();
        World.Frame(90.5);
        adverts.CountPaid(AdvertFormat.Rewarded);
        adverts.CountClosed(AdvertFormat.Rewarded);
        World.Frame(30.9);

        // Seconds are cut, not rounded: 30.9 after the rewarded advert gives 30, and 90.5 + 30.9 =
        // 121.4 gives 121. For a kind that was not seen yet, the time runs from StartSeconds.
        Assert.Equal((30, 121), (adverts.SecondsAfterLastAd, adverts.SecondsAfterLast(AdvertFormat.Interstitial)));
        Assert.Equal((1, 0), (adverts.SessionCount(AdvertFormat.Rewarded), adverts.SessionCount(AdvertFormat.Interstitial)));
        Assert.Equal((0, 121), (adverts.SessionCount(AdvertFormat.Banner), adverts.SecondsAfterLast(AdvertFormat.Banner)));
        // New counters on the same store find the advert again, so the total does not live in the
        // object.
        Assert.Equal(1, new AdvertCounters(clock, preferences).TotalCount(AdvertFormat.Rewarded));
    }

    /// <summary>
    /// Completes the network's start first, so that adverts are loaded within the second it runs.
    /// Needed once in a test, before any advert is shown or reported.
    /// </summary>
    private void StartWithAdverts(Func<PlatformSet, PlatformSet>? change = null)
    {
        network.Started.SetResult();
        // The change of the test is applied first and the network set last, so a change cannot
        // replace the network by accident.
        Start(change: platforms => (change?.Invoke(platforms) ?? platforms) with { Mediation = network });
        RunSeconds(1);
    }

    private void ShowRewarded() => BrenvicAPI.ShowRewardedAd(new AdvertCallbacks
    {
        Displayed = () => heard.Add("displayed"),
        Paid = _ => heard.Add("paid"),
        Success = () => heard.Add("success"),
        RewardReceived = () => heard.Add("reward"),
        Hidden = () => heard.Add("hidden"),
        DisplayFailed = () => heard.Add("failed"),
        Dismiss = () => heard.Add("dismissed"),
    });

    /// <summary>
    /// Sends the moments with no frame in between, as a network would that reports all at once,
    /// then runs a second so that the callbacks arrive. Each name must be a member of AdvertMoment,
    /// or Enum.Parse throws.
    /// </summary>
    private void Report(params string[] moments)
    {
        foreach (var moment in moments)
            network.Report(AdvertFormat.Rewarded, Enum.Parse<AdvertMoment>(moment));

        RunSeconds(1);
    }

    private void RunSeconds(int count)
    {
        for (var frame = 0; frame < count * 10; frame++)
            World.Frame(0.1);
    }

    /// <summary>
    /// Writes down each call with a word for the way it came: "attribution", "advert" or the name
    /// of the event. What the test does not look at gives empty or completed answers, so that
    /// nothing waits for it.
    /// </summary>
    private sealed class MoneyPlatform : IProgressionAnalytics, ICloudPlatform, IAttribution
    {
        public List<string> Heard { get; } = [];

        public string Name => "Money";

        public AttributionIds Ids { get; } = new();

        public Task Start() => Task.CompletedTask;

        public void Track(string name, IReadOnlyDictionary<string, string> parameters) =>
            Heard.Add($"{name} {parameters.GetValueOrDefault("value")} {parameters.GetValueOrDefault("currency")}");

        public Task<string> RenewAuthToken() => Task.FromResult("");

        public void TrackProgression(ProgressionState state, string environment, string identifier)
        {
        }

        /// <summary>
        /// The invariant culture keeps "0.02" from becoming "0,02" on a machine with other
        /// settings.
        /// </summary>
        public void TrackAdvert(AdRevenue revenue) => Heard.Add(FormattableString.Invariant($"advert {revenue.Revenue}"));

        public Task<IReadOnlyDictionary<string, string>> GetAttribution() =>
            Task.FromResult<IReadOnlyDictionary<string, string>>(new Dictionary<string, string>());

        public Task TrackMeasurementEvent(string token)
        {
            Heard.Add(token);
            return Task.CompletedTask;
        }

        public void TrackAdRevenue(AdRevenue revenue) => Heard.Add(FormattableString.Invariant($"attribution {revenue.Revenue}"));
    }
}
