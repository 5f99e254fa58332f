using Engine.Content;
using RemoteConfig;

namespace Managers.Ads;

/// <summary>Seconds between two adverts, for each variant of the test that tries them out.</summary>
[SettingsFile("Ads/AdIntervalCatalog")]
public sealed record AdIntervalCatalogSO
{
    public IReadOnlyDictionary<string, float> SecondsByVariant { get; init; } = new Dictionary<string, float>();
}

public interface IAdIntervalResolver
{
    /// <summary>How long after an advert the next one may come by itself.</summary>
    float GetIntervalSeconds();
}

public sealed class AdIntervalResolver(IRemoteConfig remote, IExperiments experiments, AdIntervalCatalogSO catalogue) : IAdIntervalResolver
{
    private const string TestName = "adIntervalAb";
    private const float DefaultSeconds = 120;

    public float GetIntervalSeconds() =>
        experiments.IsEnrolled(TestName) && catalogue.SecondsByVariant.TryGetValue(remote.GetString(TestName), out var seconds)
            ? seconds
            : remote.GetValue("adInterval", DefaultSeconds);
}
