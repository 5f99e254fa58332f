using Sdk;

namespace BrenvicV3;

/// <summary>
/// The adverts of a format that covers the game: keeps one loaded and shows it. Every show ends for the one who asked for it, also
/// when the network never answers.
/// </summary>
internal sealed class FullScreenAdverts(
    AdvertFormat format, CPMController units, IMediation network, Task networkStart, AdvertCounters counters, FrameTasks tasks, CancellationToken end)
{
    private const double RetrySeconds = 3;
    private const double LateRewardSeconds = 0.5;

    private const int LongestSeconds = 300;

    /// <summary>How long an advert may take to appear. Whoever waits for a reward has asked for it; all others only want to go on.</summary>
    private readonly int patienceSeconds = format == AdvertFormat.Rewarded ? 10 : 5;

    private readonly AdvertListener listener = new();
    private AdvertCallbacks? standing;
    private int loads;

    public AdvertConditions Conditions { get; } = new(units.Name);

    public CPMController Units => units;

    /// <summary>A network that still owes the end of one advert gets no other to show, or their ends would be mixed up.</summary>
    public bool IsReady => standing is null && network.IsReady(format, units.Key);

    public void Load()
    {
        loads++;
        if (units is { RejectFill: true, State: CPMState.High })
            Take(new AdvertReport(
                format, AdvertMoment.LoadFailed, units.Key, Error: IMediation.NoFill, Message: "No fill from any mediated networks"));
        else
            LoadOnceStarted().Forget("Loading an advert");
    }

    public void Show(AdvertCallbacks callbacks)
    {
        if (!Conditions.Allow(callbacks))
            return;

        if (standing is not null)
        {
            callbacks.Dismiss?.Invoke();
            return;
        }

        BrenvicAPI.WriteLine($"CPMController: Show{format}. State:{units.State} Key: ${units.Key}");
        standing = callbacks;
        listener.Replace(callbacks);
        LimitSilence(callbacks).Forget("Waiting for an advert");
        try
        {
            network.Show(format, units.Key);
        }
        catch (Exception exception)
        {
            Log.Error($"{network.Name} can't show an advert.", exception);
            End(callbacks, AdvertMoment.DisplayFailed);
        }
    }

    /// <param name="revenue">When the advert was paid.</param>
    public void Take(AdvertReport report, AdRevenue? revenue = null)
    {
        switch (report.Moment)
        {
            case AdvertMoment.LoadFailed:
                BrenvicAPI.WriteLine($"No advert was loaded ({format}, '{report.AdUnit}'). {report.Error}: {report.Message}");
                FollowFailure(report.Error);
                break;
            case AdvertMoment.DisplayFailed:
                Log.Warning($"An advert failed ({format}, '{report.AdUnit}'). {report.Error}: {report.Message}");
                End(standing, AdvertMoment.DisplayFailed);
                break;
            case AdvertMoment.Hidden:
                Close().Forget("Closing an advert");
                break;
            default:
                listener.Tell(report.Moment, revenue);
                break;
        }
    }

    /// <summary>The advert ends with the program.</summary>
    public void EndNow() => End(standing, AdvertMoment.Hidden);

    private void FollowFailure(int error)
    {
        if (error == IMediation.NoFill)
            units.Backfill();

        listener.Tell(AdvertMoment.LoadFailed);
        LoadLater().Forget("Asking for an advert again");
    }

    private async Task Close()
    {
        var show = standing;
        // Some networks tell of the reward only after the advert was closed.
        if (format == AdvertFormat.Rewarded && !listener.HasTold(AdvertMoment.Rewarded))
            await tasks.Delay(LateRewardSeconds, ClockKind.Unscaled, end);

        End(show, AdvertMoment.Hidden);
    }

    /// <summary>Only once: the network may repeat itself while the next one stands.</summary>
    private void End(AdvertCallbacks? show, AdvertMoment moment)
    {
        if (show is null || standing != show)
            return;

        standing = null;
        if (moment == AdvertMoment.Hidden)
        {
            units.High();
            counters.CountClosed(format);
        }

        listener.Tell(moment);
        Load();
    }

    private async Task LoadOnceStarted()
    {
        await networkStart;
        try
        {
            network.Load(format, units.Key);
        }
        catch (Exception exception)
        {
            Log.Error($"{network.Name} can't load an advert.", exception);
            FollowFailure(error: 0);
        }
    }

    /// <summary>Unless somebody else does so before.</summary>
    private async Task LoadLater()
    {
        var failed = loads;
        await tasks.Delay(RetrySeconds, ClockKind.Game, end);
        if (failed == loads)
            Load();
    }

    private async Task LimitSilence(AdvertCallbacks show)
    {
        // By the second, so that the time doesn't count in which the window is hidden and nothing can happen.
        for (var waited = 0; standing == show; waited++)
        {
            var isSeen = listener.HasTold(AdvertMoment.Displayed);
            if (waited >= (isSeen ? LongestSeconds : patienceSeconds))
            {
                Log.Warning($"The network doesn't tell what has become of an advert ({format}). The game goes on without it.");
                listener.Tell(isSeen ? AdvertMoment.Hidden : AdvertMoment.DisplayFailed);
                listener.KeepEarnings();
                return;
            }

            await tasks.Delay(1, ClockKind.Unscaled, end);
        }
    }
}
