using Engine.Content;
using RemoteConfig;

namespace Managers.Ads;

/// <summary>Seconds between two adverts, for each variant of the test that tries them out. The default variant has none of its own.</summary>
[SettingsFile("Ads/AdIntervalCatalog")]
public sealed record AdIntervalCatalogSO
{
    public IReadOnlyDictionary<string, float> SecondsByVariant { get; init; } = new Dictionary<string, float>();
}

public interface IAdIntervalResolver
{
    string GetVariant();

    /// <summary>How long after an advert the next one may come by itself.</summary>
    float GetIntervalSeconds();
}

public sealed class AdIntervalResolver(IRemoteConfig remote, IExperiments experiments, AdIntervalCatalogSO catalogue) : IAdIntervalResolver
{
    private const string TestName = "adIntervalAb";
    private const string DefaultVariant = "ADINTERVAL_DEF";
    private const float DefaultSeconds = 120;

    public string GetVariant() =>
        experiments.IsEnrolled(TestName) && remote.GetString(TestName) is { Length: > 0 } variant ? variant : DefaultVariant;

    public float GetIntervalSeconds() =>
        catalogue.SecondsByVariant.TryGetValue(GetVariant(), out var seconds) ? seconds : remote.GetValue("adInterval", DefaultSeconds);
}
