using Engine;
using Sdk;

namespace Game.Tests;

/// <summary>The network that tests play with: it decides how adverts end. There are none before one of its methods is called.</summary>
internal sealed class TestAdverts : IMediation
{
    private static Task<bool>? isPaid;

    private readonly Queue<(AdvertFormat Format, string AdUnit, Task<bool> IsPaid)> shown = [];

    public event Action<AdvertReport>? Reported;

    public string Name => "Test";

    /// <summary>Whether the last advert that is over has paid.</summary>
    public bool HasPaid { get; private set; }

    /// <summary>From now on every advert pays, at once.</summary>
    public static void Pay() => isPaid = Task.FromResult(true);

    /// <summary>From now on every advert is closed early, at once.</summary>
    public static void CloseEarly() => isPaid = Task.FromResult(false);

    /// <summary>The next advert stays on the screen until the test ends it, with or without pay.</summary>
    public static TaskCompletionSource<bool> Hold()
    {
        var advert = new TaskCompletionSource<bool>();
        isPaid = advert.Task;
        return advert;
    }

    /// <summary>There is no advert any more.</summary>
    public static void RunOut() => isPaid = null;

    public Task Start() => Task.CompletedTask;

    public void Load(AdvertFormat format, string adUnit)
    {
    }

    public bool IsReady(AdvertFormat format, string adUnit) => isPaid is not null;

    public void Show(AdvertFormat format, string adUnit) => shown.Enqueue((format, adUnit, isPaid!));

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
        if (!shown.TryPeek(out var advert) || !advert.IsPaid.IsCompleted)
            return false;

        HasPaid = advert.IsPaid.Result;
        AdvertMoment[] story = HasPaid
            ? [AdvertMoment.Displayed, AdvertMoment.Paid, AdvertMoment.Rewarded, AdvertMoment.Hidden]
            : [AdvertMoment.Displayed, AdvertMoment.Hidden];
        foreach (var moment in story)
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
