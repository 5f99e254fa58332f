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
    private readonly Dictionary<string, ParameterAsset> parametersByName = parameters.ToDictionary(parameter => parameter.Name);

    /// <summary>Nothing for an event that the map doesn't know.</summary>
    public Dictionary<string, string> GetParametersForEvent(string name)
    {
        if (!Enum.TryParse<AnalyticsEventTypeEnum>(name, out var id))
        {
            GameLog.Warning($"Event {name} is not defined in AnalyticsEventTypeEnum.");
            return [];
        }

        return map.Events.GetValueOrDefault(id, []).Distinct().ToDictionary(static parameter => parameter.ToString(), GetText);
    }

    private string GetText(AnalyticsParameterEnum parameter) =>
        parametersByName[map.Sources.GetValueOrDefault(parameter, parameter.ToString())].GetAsString();
}
