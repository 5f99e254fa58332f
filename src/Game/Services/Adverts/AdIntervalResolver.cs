using System.Text.Json.Serialization;
using Engine.Content;
using RemoteConfig;

namespace Managers.Ads;

/// <param name="IntervalSeconds">Between two adverts.</param>
public sealed record VariantIntervalSettings(
    string Variant = AdIntervalCatalogSO.Standard, float IntervalSeconds = AdIntervalResolver.DefaultSeconds) : IVariantRow;

/// <summary>How often adverts come by themselves in the variants of "adIntervalAb". The standard one follows the remote value "adInterval".</summary>
[SettingsFile("Ads/AdIntervalCatalog")]
[FormerField("secondsByVariant", nameof(FormerSeconds))]
public sealed record AdIntervalCatalogSO
{
    public const string Standard = "ADINTERVAL_DEF";

    public IReadOnlyList<VariantIntervalSettings> Variants { get; init; } = [];

    /// <summary>By variant, as older files have them.</summary>
    [JsonIgnore]
    public IReadOnlyDictionary<string, float> FormerSeconds
    {
        init => Variants = [.. value.Select(static row => new VariantIntervalSettings(row.Key, row.Value))];
    }

    public VariantIntervalSettings? Find(string variant) => Variants.FindVariant(variant);

    public VariantIntervalSettings? FindOrDefault(string variant) => Variants.FindVariantOrDefault(variant, Standard);

    public bool TryGetIntervalSeconds(string variant, out float seconds)
    {
        var row = Find(variant);
        seconds = row?.IntervalSeconds ?? 0;
        return row is not null;
    }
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

    public bool IsEnrolled() => experiments.IsEnrolled(TestName);

    public string GetVariant() =>
        IsEnrolled() && remote.GetString(TestName) is var variant && !string.IsNullOrWhiteSpace(variant) ? variant : AdIntervalCatalogSO.Standard;

    public float GetIntervalSeconds()
    {
        if (GetVariant() is var variant && variant != AdIntervalCatalogSO.Standard && catalogue.TryGetIntervalSeconds(variant, out var seconds))
            return seconds;

        // Anything else would bring an advert after every run, or never one.
        return remote.GetValue("adInterval", DefaultSeconds) is >= 0 and < float.PositiveInfinity and var interval ? interval : DefaultSeconds;
    }
}
