using System.Text.Json;
using Engine.Content;
using Engine.Platform;
using Engine.Preferences;

namespace Utilities.Quality;

/// <summary>
/// The tier that a machine got, and all that must be as it was for the next start to go by it. So a player keeps the same choice of tiers until
/// game, machine, or the settings that sort machines change.
/// </summary>
internal sealed record TierCache
{
    private const string Key = "QC_TIER_CACHE_V4";

    /// <summary>Of the sum of the settings by which it was scored.</summary>
    private const string SettingsKey = "QC_TIER_SETTINGS_V1";

    private static readonly JsonSerializerOptions Format = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    public QualityLevel Tier { get; init; }

    public float Composite { get; init; }

    public string? AppVersion { get; init; }

    public string? DeviceModel { get; init; }

    public string? GpuName { get; init; }

    public int ShaderLevel { get; init; }

    public int RamMB { get; init; }

    public long TimestampUnix { get; init; }

    /// <summary>Scores this machine, unless an earlier start has done so.</summary>
    public static QualityDeviceTierEvaluationResult Evaluate(GameWorld world, QualityDeviceTierSettingsSO settings)
    {
        var (system, preferences) = (world.Get<SystemInfo>(), world.Get<PreferenceStore>());
        var sum = world.Get<SettingsStore>().SumOf<QualityDeviceTierSettingsSO>();
        var now = new TierCache
        {
            AppVersion = world.Get<Application>().Version,
            DeviceModel = system.DeviceModel,
            GpuName = system.GraphicsName,
            ShaderLevel = system.ShaderLevel,
            RamMB = system.MemoryMb,
            TimestampUnix = (world.Find<TimeProvider>() ?? TimeProvider.System).GetUtcNow().ToUnixTimeSeconds(),
        };
        if (preferences.GetString(SettingsKey) == sum && Read(preferences) is { } kept && kept.IsOf(now, settings.CacheTtlDays))
        {
            var reason = string.Create(CultureInfo.InvariantCulture, $"{kept.Tier} since an earlier start: score {kept.Composite:F1}");
            return new QualityDeviceTierEvaluationResult(kept.Tier, kept.Composite, reason);
        }

        // Players resize the window; what a larger one costs is up to the megapixels of each tier.
        var result = QualityDeviceTierEvaluator.Evaluate(system, Screen.UsualSize, settings);
        using (preferences.ChangeTogether())
        {
            preferences.SetString(Key, JsonSerializer.Serialize(now with { Tier = result.BaseTier, Composite = result.CompositeScore }, Format));
            preferences.SetString(SettingsKey, sum);
        }

        return result;
    }

    /// <summary>Null also for one that is damaged.</summary>
    private static TierCache? Read(PreferenceStore preferences)
    {
        try
        {
            return JsonSerializer.Deserialize<TierCache>(preferences.GetString(Key), Format) is { } kept && Enum.IsDefined(kept.Tier) ? kept : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private bool IsOf(TierCache now, int longestDays) =>
        this with { Tier = now.Tier, Composite = now.Composite, TimestampUnix = now.TimestampUnix } == now
            && (now.TimestampUnix - TimestampUnix) / 86_400 <= longestDays;
}
