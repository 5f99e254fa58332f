using System.Text.Json;

namespace Game.Services;

/// <summary>How the game ran on a machine. It says nothing of whose that is.</summary>
/// <param name="AvgFPS">In frames per second, as are the next two. Those are of single frames.</param>
/// <param name="MemoryMB">That the game uses now.</param>
/// <param name="LoadTimeSec">From the start of the program until the player could play.</param>
/// <param name="Timestamp">In UTC.</param>
public sealed record PerformanceData(
    string DeviceModel,
    string BuildVersion,
    string OperatingSystem,
    float AvgFPS,
    float MinFPS,
    float MaxFPS,
    float MemoryMB,
    float LoadTimeSec,
    string Timestamp)
{
    private static readonly JsonSerializerOptions Json = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase, WriteIndented = true };

    public string ToJson() => JsonSerializer.Serialize(this, Json);

    /// <summary>With the names by which the maker's table knows them.</summary>
    public IReadOnlyList<KeyValuePair<string, string>> ToForm() =>
    [
        new("device", DeviceModel),
        new("version", BuildVersion),
        new("operating_system", OperatingSystem),
        new("avg_fps", Format(AvgFPS)),
        new("min_fps", Format(MinFPS)),
        new("max_fps", Format(MaxFPS)),
        new("memory", Format(MemoryMB)),
        new("load_time", Format(LoadTimeSec)),
        new("timestamp", Timestamp),
    ];

    private static string Format(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);
}
