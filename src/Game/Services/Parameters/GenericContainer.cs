namespace GenericContainer.Runtime;

/// <summary>Something whose value can be written and read as text.</summary>
public interface IStringConvertible
{
    void SetFromString(string? text);

    string GetAsString();
}

/// <summary>
/// Which parameters each analytics event carries, and where their values live. An event is filled by writing its
/// parameters before it is sent.
/// </summary>
public class GenericContainer<TEvent, TParameter, TReference>(
    IReadOnlyDictionary<TEvent, TParameter[]> eventParametersMap,
    IReadOnlyDictionary<TParameter, TReference> container)
    where TEvent : struct, Enum
    where TParameter : struct, Enum
    where TReference : IStringConvertible
{
    public string Get(TParameter id) => container[id].GetAsString();

    public void Set(TParameter id, string text) => container[id].SetFromString(text);

    /// <summary>The current texts under the parameters' names; empty for an event without parameters.</summary>
    public Dictionary<string, string> GetParametersForEvent(TEvent id)
    {
        var texts = new Dictionary<string, string>();
        foreach (var parameter in eventParametersMap.GetValueOrDefault(id, []))
            texts[parameter.ToString()] = Get(parameter);

        return texts;
    }

    public Dictionary<string, string> GetSnapshot() =>
        container.ToDictionary(entry => entry.Key.ToString(), entry => entry.Value.GetAsString());
}
