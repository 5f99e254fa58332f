using System.Text.Json;
using QuarletSDK.ParameterSystem;

namespace QuarletSDK.ListParameters;

/// <summary>A list in a parameter; its text is a JSON array.</summary>
public abstract class ListParameter<T>(List<T> defaultValue, bool resetValueOnBind)
    : GenericParameter<List<T>>(defaultValue, resetValueOnBind)
{
    public override void SetFromString(string? text)
    {
        try
        {
            Value = JsonSerializer.Deserialize<List<T>>(text ?? "") ?? [];
        }
        catch (JsonException exception)
        {
            throw new FormatException($"'{text}' is not a list.", exception);
        }
    }

    public override string GetAsString() => JsonSerializer.Serialize(Value);

    protected override List<T> Copy(List<T> original) => [.. original];
}

public sealed class IntListParameter(List<int>? defaultValue = null, bool resetValueOnBind = false)
    : ListParameter<int>(defaultValue ?? [], resetValueOnBind);

public sealed class StringListParameter(List<string>? defaultValue = null, bool resetValueOnBind = false)
    : ListParameter<string>(defaultValue ?? [], resetValueOnBind);
