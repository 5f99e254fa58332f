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
    bool IsEnrolled();

    string GetVariant();

    /// <summary>How long after an advert the next one may come by itself.</summary>
    float GetIntervalSeconds();
}

public sealed class AdIntervalResolver(IRemoteConfig remote, IExperiments experiments, AdIntervalCatalogSO catalogue) : IAdIntervalResolver
{
    public const float DefaultSeconds = 120;

    private const string TestName = "adIntervalAb";
    private const string DefaultVariant = "ADINTERVAL_DEF";

    public bool IsEnrolled() => experiments.IsEnrolled(TestName);

    public string GetVariant() =>
        IsEnrolled() && remote.GetString(TestName) is var variant && !string.IsNullOrWhiteSpace(variant) ? variant : DefaultVariant;

    public float GetIntervalSeconds()
    {
        if (GetVariant() is var variant && variant != DefaultVariant && catalogue.SecondsByVariant.TryGetValue(variant, out var seconds))
            return seconds;

        // Anything else would bring an advert after every run, or never one.
        return remote.GetValue("adInterval", DefaultSeconds) is >= 0 and < float.PositiveInfinity and var interval ? interval : DefaultSeconds;
    }
}
