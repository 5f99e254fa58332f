using Engine.Content;
using QuarletSDK.ParameterSystem;

namespace Utilities;

/// <summary>What each analytics event carries, and which parameter of the game holds it.</summary>
[SettingsFile("AnalyticsContainer")]
public sealed record AnalyticsMap
{
    public IReadOnlyDictionary<AnalyticsEventTypeEnum, IReadOnlyList<AnalyticsParameterEnum>> Events { get; init; } =
        new Dictionary<AnalyticsEventTypeEnum, IReadOnlyList<AnalyticsParameterEnum>>();

    /// <summary>Only where the game has another name for it.</summary>
    public IReadOnlyDictionary<AnalyticsParameterEnum, string> Sources { get; init; } = new Dictionary<AnalyticsParameterEnum, string>();
}

/// <summary>
/// Answers what an event carries at this moment. So the game makes a value known by writing the parameter before it sends the
/// event.
/// </summary>
public sealed class AnalyticsContainer
{
    // The runtime forgets the names of enumerators with each garbage collection. To make them again is more garbage than the event itself.
    private static readonly Dictionary<string, AnalyticsEventTypeEnum> Events =
        Enum.GetValues<AnalyticsEventTypeEnum>().ToDictionary(static id => id.ToString());

    private readonly AnalyticsMap map;
    private readonly Dictionary<AnalyticsParameterEnum, (string Name, IParameter Value)> sources = [];

    /// <summary>What each event has carried so far; some come with every coin.</summary>
    private readonly Dictionary<string, (string Name, IParameter Value)[]> carried = [];

    public AnalyticsContainer(AnalyticsMap map, IReadOnlyList<ParameterAsset> parameters)
    {
        this.map = map;
        var byName = parameters.ToDictionary(static parameter => parameter.Name, static parameter => parameter.Instance);
        foreach (var id in Enum.GetValues<AnalyticsParameterEnum>())
        {
            var name = id.ToString();
            if (byName.TryGetValue(map.Sources.GetValueOrDefault(id, name), out var source))
                (sources[id], source.IsAnalyticParameter, source.AnalyticParameterName) = ((name, source), true, name);
        }
    }

    /// <summary>Null for what the game doesn't have.</summary>
    public string? Get(string name) => Find(name)?.GetAsString();

    /// <summary>Throws a <see cref="FormatException"/> for text of another type.</summary>
    public void Set(string name, string text) => Find(name)?.SetFromString(text);

    /// <summary>All that events may carry, as it is now. It may be passed on.</summary>
    public Dictionary<string, string> GetSnapshot() =>
        sources.Values.ToDictionary(static source => source.Name, static source => PersonalNames.Hide(source.Value.GetAsString()));

    /// <summary>Nothing for an event that the map doesn't know.</summary>
    public Dictionary<string, string> GetParametersForEvent(string name)
    {
        if (!carried.TryGetValue(name, out var all))
        {
            if (!Events.TryGetValue(name, out var id))
            {
                GameLog.Warning($"Event {name} is not defined in AnalyticsEventTypeEnum.");
                return [];
            }

            carried[name] = all = FindCarried(id);
        }

        var texts = new Dictionary<string, string>(all.Length);
        foreach (var (carriedName, value) in all)
            texts.Add(carriedName, value.GetAsString());

        return texts;
    }

    /// <summary>Whatever the event tells of, such as a win, goes on without a value that isn't there.</summary>
    private (string Name, IParameter Value)[] FindCarried(AnalyticsEventTypeEnum id)
    {
        var listed = map.Events.GetValueOrDefault(id, []).Distinct().ToLookup(sources.ContainsKey);
        foreach (var missing in listed[false])
            GameLog.Error($"settings/AnalyticsContainer.json: 'events.{id}' lists '{missing}', for which settings/Parameters.json has no value.");

        return [.. listed[true].Select(parameter => sources[parameter])];
    }

    private IParameter? Find(string name)
    {
        if (Enum.TryParse<AnalyticsParameterEnum>(name, out var id))
            return sources.GetValueOrDefault(id).Value;

        GameLog.Warning($"Parameter {name} is not defined in AnalyticsParameterEnum.");
        return null;
    }
}
