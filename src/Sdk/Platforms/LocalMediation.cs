namespace Sdk;

/// <summary>Stands in for a network of adverts where there is none: it never has any.</summary>
public sealed class LocalMediation : IMediation
{
    public event Action<AdvertReport>? Reported;

    public string Name => "Mediation";

    public Task Start() => Task.CompletedTask;

    /// <summary>Nothing will come, so nobody has to ask again.</summary>
    public void Load(AdvertFormat format, string adUnit)
    {
    }

    public bool IsReady(AdvertFormat format, string adUnit) => false;

    public void Show(AdvertFormat format, string adUnit) =>
        Reported?.Invoke(new AdvertReport(format, AdvertMoment.DisplayFailed, adUnit, Error: IMediation.NoFill));

    public void HideBanner(string adUnit)
    {
    }

    public void SetParameter(string name, string value, string? adUnit = null)
    {
    }

    public void ShowDebugger()
    {
    }
}
