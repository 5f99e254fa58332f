using Sdk;

namespace Game.Tests;

/// <summary>The network that tests play with: it decides how adverts end. There are none before one of its methods is called.</summary>
internal sealed class TestAdverts : IMediation
{
    private static readonly AdvertMoment[] Paid = [AdvertMoment.Displayed, AdvertMoment.Paid, AdvertMoment.Rewarded, AdvertMoment.Hidden];
    private static readonly AdvertMoment[] ClosedEarly = [AdvertMoment.Displayed, AdvertMoment.Hidden];

    private static Task<AdvertMoment[]>? story;

    private readonly Queue<(AdvertFormat Format, string AdUnit, Task<AdvertMoment[]> Story)> shown = [];

    public event Action<AdvertReport>? Reported;

    public string Name => "Test";

    /// <summary>Whether the last advert that is over had paid before it was gone.</summary>
    public bool HasPaid { get; private set; }

    /// <summary>An advert is on the screen, because the test holds it there.</summary>
    public bool IsShowing => shown.Count > 0;

    /// <summary>From now on every advert pays, at once.</summary>
    public static void Pay() => Play(Paid);

    /// <summary>From now on every advert is closed early, at once.</summary>
    public static void CloseEarly() => Play(ClosedEarly);

    /// <summary>From now on all this happens to every advert, at once.</summary>
    public static void Play(params AdvertMoment[] moments) => story = Task.FromResult(moments);

    /// <summary>The next advert stays on the screen until the test ends it, with or without pay.</summary>
    public static TaskCompletionSource<bool> Hold()
    {
        var advert = new TaskCompletionSource<bool>();
        story = advert.Task.ContinueWith(
            static isPaid => isPaid.Result ? Paid : ClosedEarly, CancellationToken.None,
            TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return advert;
    }

    /// <summary>There is no advert any more.</summary>
    public static void RunOut() => story = null;

    public Task Start() => Task.CompletedTask;

    public void Load(AdvertFormat format, string adUnit)
    {
    }

    public bool IsReady(AdvertFormat format, string adUnit) => story is not null;

    public void Show(AdvertFormat format, string adUnit) => shown.Enqueue((format, adUnit, story!));

    public void HideBanner(string adUnit)
    {
    }

    public void SetParameter(string name, string value, string? adUnit = null)
    {
    }

    public void ShowDebugger()
    {
    }

    /// <summary>Ends the next advert if it is over by now.</summary>
    /// <returns>Whether it was.</returns>
    public bool Answer()
    {
        if (!shown.TryPeek(out var advert) || !advert.Story.IsCompleted)
            return false;

        HasPaid = advert.Story.Result is [.., AdvertMoment.Rewarded, AdvertMoment.Hidden];
        foreach (var moment in advert.Story.Result)
            Report(moment);

        shown.Dequeue();
        return true;
    }

    /// <summary>For tests that decide by themselves what happens to an advert that they <see cref="Hold"/>.</summary>
    public void Report(AdvertMoment moment)
    {
        var (format, adUnit, _) = shown.Peek();
        Reported?.Invoke(new AdvertReport(format, moment, adUnit, new AdvertInfo("Test", "", "", 0.02, "exact", "")));
    }
}
