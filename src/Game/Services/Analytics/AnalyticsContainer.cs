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
public sealed class AnalyticsContainer(AnalyticsMap map, IReadOnlyList<ParameterAsset> parameters)
{
    // The runtime forgets the names of enumerators with each garbage collection. To make them again is more garbage than the event itself.
    private static readonly Dictionary<string, AnalyticsEventTypeEnum> Events =
        Enum.GetValues<AnalyticsEventTypeEnum>().ToDictionary(static id => id.ToString());
    private static readonly Dictionary<AnalyticsParameterEnum, string> Names =
        Enum.GetValues<AnalyticsParameterEnum>().ToDictionary(static id => id, static id => id.ToString());

    private readonly Dictionary<string, ParameterAsset> parametersByName = parameters.ToDictionary(parameter => parameter.Name);

    /// <summary>What each event has carried so far; some come with every coin.</summary>
    private readonly Dictionary<string, (string Name, ParameterAsset Source)[]> carried = [];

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

            carried[name] = all = [.. map.Events.GetValueOrDefault(id, []).Distinct().Select(parameter => (Names[parameter], SourceOf(parameter)))];
        }

        var texts = new Dictionary<string, string>(all.Length);
        foreach (var (parameter, source) in all)
            texts.Add(parameter, source.GetAsString());

        return texts;
    }

    private ParameterAsset SourceOf(AnalyticsParameterEnum parameter) => parametersByName[map.Sources.GetValueOrDefault(parameter, Names[parameter])];
}
