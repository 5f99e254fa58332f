namespace BrenvicV3;

/// <summary>Which events developers look for. Capitals make no difference.</summary>
/// <param name="Name">A part of the event's name.</param>
/// <param name="Parameter">Part of a parameter's name or value. Only events with such a parameter are shown, and nothing else of them.</param>
/// <param name="EmbeddedOnly">Leaves out what the game itself reports.</param>
internal sealed record EventFilter(string Name = "", string Parameter = "", bool EmbeddedOnly = false)
{
    private static readonly HashSet<string> EmbeddedEventNames =
        new(["ABGroup", "ad_impression", "attribution", "devicePerformance", "KorvaneOpen"], StringComparer.OrdinalIgnoreCase);

    public bool Shows(EventTrackData tracked) =>
        (!EmbeddedOnly || EmbeddedEventNames.Contains(tracked.Name))
        && Has(tracked.Name, Name)
        && (Parameter.Length == 0 || FindParameters(tracked).Any());

    public IEnumerable<KeyValuePair<string, string>> FindParameters(EventTrackData tracked) =>
        tracked.Parameters.Where(each => Has(each.Key, Parameter) || Has(each.Value, Parameter));

    private static bool Has(string text, string part) => text.Contains(part, StringComparison.OrdinalIgnoreCase);
}
