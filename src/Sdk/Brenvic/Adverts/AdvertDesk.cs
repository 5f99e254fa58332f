using Sdk;

namespace BrenvicV3;

/// <summary>Stands between the network of adverts and the game: what the network reports from any thread, the game hears on its own.</summary>
internal sealed class AdvertDesk : IDisposable
{
    private readonly IMediation network;
    private readonly AdvertCounters counters;
    private readonly SynchronizationContext mainThread;

    public AdvertDesk(IMediation network, Task networkStart, AdUnits units, AdvertCounters counters, FrameTasks tasks, CancellationToken end)
    {
        (this.network, this.counters, mainThread) = (network, counters, tasks.Context);
        Interstitial = Make(AdvertFormat.Interstitial, new CPMController("interstitial", units.Interstitial, units.InterstitialBackfill));
        Rewarded = Make(AdvertFormat.Rewarded, new CPMController("rewarded", units.Rewarded, units.RewardedBackfill));
        network.Reported += Post;

        FullScreenAdverts Make(AdvertFormat format, CPMController controller) =>
            new(format, controller, network, networkStart, counters, tasks, end);
    }

    public FullScreenAdverts Interstitial { get; }

    public FullScreenAdverts Rewarded { get; }

    public void Dispose() => network.Reported -= Post;

    private void Post(AdvertReport report) => mainThread.Post(_ => Take(report), null);

    private void Take(AdvertReport report)
    {
        var revenue = report.Moment == AdvertMoment.Paid ? AdRevenue.From(report, network.Name) : null;
        if (revenue is not null)
            counters.CountPaid(report.Format);

        (report.Format == AdvertFormat.Interstitial ? Interstitial : Rewarded).Take(report, revenue);
    }
}
