/*
 * Builds the banner, interstitial, rewarded and revenue parts from the services' settings and
 * routes the network's reports to them. Each report is posted to the task context, where Take
 * counts it if it was paid, hands it to the part of its format and raises the public revenue
 * events last. Dispose ends the subscriptions made in the constructor.
 */
using Engine.Platform;
using Sdk;

namespace BrenvicV3;

/// <summary>Stands between the network of adverts and the game: what the network reports from any thread, the game hears on its own.</summary>
internal sealed class AdvertDesk : IDisposable
{
    private readonly BrenvicMono services;
    private readonly IMediation network;
    private readonly Application application;

    /// <param name="networkStart">Ends when the network can be asked for adverts.</param>
    public AdvertDesk(BrenvicMono services, Task networkStart)
    {
        (this.services, network, application) = (services, services.Platforms.Mediation, services.World.Get<Application>());
        var (units, settings) = (services.AdUnits, services.Configuration.AdSettings);
        Banner = new BannerAdverts(network, units.Banner);
        Interstitial = Make(AdvertFormat.Interstitial, units.Interstitial, units.InterstitialBackfill);
        Rewarded = Make(AdvertFormat.Rewarded, units.Rewarded, units.RewardedBackfill);
        Revenue = new AdRevenueReports(services.Platforms, settings.SendRevenueEventAutomatically);
        // Subscribed only once the parts exist, because Take uses them without checking for null.
        network.Reported += Post;
        application.Quitting += EndNow;

        // With backfill off, both keys are the same unit, so the switch after a missing fill asks
        // for that unit again.
        FullScreenAdverts Make(AdvertFormat format, string unit, string backfill) => new(
            format,
            new CPMController(format.ToString().ToLowerInvariant(), unit, settings.UseBackfillFeature ? backfill : unit),
            network,
            networkStart,
            services.AdvertCounters,
            services.World.Tasks,
            services.DestroyToken);
    }

    public BannerAdverts Banner { get; }

    public FullScreenAdverts Interstitial { get; }

    public FullScreenAdverts Rewarded { get; }

    public AdRevenueReports Revenue { get; }

    public void Dispose()
    {
        network.Reported -= Post;
        application.Quitting -= EndNow;
    }

    private void Post(AdvertReport report) => services.World.Tasks.Context.Post(_ => Take(report), null);

    /// <summary>The program ends, and the adverts with it. What the player has earned by now still counts.</summary>
    private void EndNow() => services.World.Run(() =>
    {
        // Reports already posted, such as a reward, are handled while the show still stands. Then
        // EndNow closes it as hidden, and the second pump runs what was posted meanwhile.
        services.World.Tasks.Context.Pump();
        Interstitial.EndNow();
        Rewarded.EndNow();
        services.World.Tasks.Context.Pump();
    });

    private void Take(AdvertReport report)
    {
        if (report is { Format: AdvertFormat.Rewarded, Moment: AdvertMoment.Loaded, Info: { } info })
            services.UserTags.Fetch(info.Revenue).Forget("Asking for the tags of this player");

        // Null for every moment but Paid, which skips the counting and the revenue events while
        // the format's part still gets the report.
        var revenue = report.Moment == AdvertMoment.Paid ? AdRevenue.From(report, network.Name) : null;
        if (revenue is not null)
        {
            // Counted before the callbacks run, so one that reads the counts finds this advert
            // included.
            services.AdvertCounters.CountPaid(report.Format);
            Revenue.Report(revenue);
        }

        switch (report.Format)
        {
            case AdvertFormat.Banner:
                Banner.Take(report.Moment, revenue);
                break;
            case AdvertFormat.Interstitial:
                Interstitial.Take(report, revenue);
                break;
            default:
                Rewarded.Take(report, revenue);
                break;
        }

        if (revenue is not null)
            BrenvicAPI.RaiseRevenuePaid(revenue);
    }
}
