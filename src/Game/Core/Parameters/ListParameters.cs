using System.Text.Json;
using QuarletSDK.ParameterSystem;

namespace QuarletSDK.ListParameters;

/// <summary>
/// A list in a parameter; its text is a JSON array. Whoever changes an entry tells it with <see cref="GenericParameter{T}.Notify"/>.
/// </summary>
public abstract class ListParameter<T>(IReadOnlyList<T> defaultValue, bool resetValueOnBind)
    : GenericParameter<List<T>>([.. defaultValue], resetValueOnBind)
{
    private readonly T[] entries = [.. defaultValue];

    /// <summary>Always a new list, since that of the parameter may change.</summary>
    public override List<T> DefaultValue => [.. entries];

    public override void SetFromString(string? text) => Value = ListText.Read<T>(text);

    public override string GetAsString() => JsonSerializer.Serialize(Value);
}

public sealed class IntListParameter(IReadOnlyList<int> defaultValue, bool resetValueOnBind = false)
    : ListParameter<int>(defaultValue, resetValueOnBind);

public sealed class StringListParameter(IReadOnlyList<string> defaultValue, bool resetValueOnBind = false)
    : ListParameter<string>(defaultValue, resetValueOnBind);

internal static class ListText
{
    /// <summary>Throws a <see cref="FormatException"/> for any other text.</summary>
    public static List<T> Read<T>(string? text)
    {
        try
        {
            if (JsonSerializer.Deserialize<List<T>>(text ?? "") is { } list && list.TrueForAll(static entry => entry is not null))
                return list;
        }
        catch (JsonException)
        {
            // It is as wrong as a list that holds nothing.
        }

        throw new FormatException($"'{text}' is no list of {typeof(T).Name}.");
    }
}
