namespace Sdk.Tests;

/// <summary>A network of adverts that does nothing by itself: the test reports.</summary>
internal sealed class TestNetwork : IMediation
{
    public event Action<AdvertReport>? Reported;

    public string Name => "Test";

    public TaskCompletionSource Started { get; } = new();

    /// <summary>The ad units that were asked for, in order.</summary>
    public List<string> Loads { get; } = [];

    public List<string> Shows { get; } = [];

    public Task Start() => Started.Task;

    /// <summary>Thrown once, by the next load.</summary>
    public Exception? Failure { get; set; }

    public void Load(AdvertFormat format, string adUnit)
    {
        Loads.Add(adUnit);
        if (Failure is not { } failure)
            return;

        Failure = null;
        throw failure;
    }

    public bool IsReady(AdvertFormat format, string adUnit) => true;

    public void Show(AdvertFormat format, string adUnit) => Shows.Add(adUnit);

    public void HideBanner(string adUnit)
    {
    }

    public void SetParameter(string name, string value, string? adUnit = null)
    {
    }

    public void ShowDebugger()
    {
    }

    public void Report(AdvertFormat format, AdvertMoment moment, int error = 0) =>
        Reported?.Invoke(new AdvertReport(format, moment, "unit", new AdvertInfo("Film", "", "", 0.02, "exact", ""), error));
}
