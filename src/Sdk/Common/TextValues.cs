using System.Text.Json;

namespace Sdk;

/// <summary>Reads texts by name from JSON that people write; numbers and switches may stand without quotes, and null says nothing.</summary>
internal static class TextValues
{
    /// <summary>Throws a <see cref="JsonException"/> for anything but an object.</summary>
    public static Dictionary<string, string> Read(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Object)
            throw new JsonException($"Values come in an object, not in {json.ValueKind}.");

        var values = new Dictionary<string, string>();
        foreach (var entry in json.EnumerateObject().Where(static entry => entry.Value.ValueKind != JsonValueKind.Null))
            values[entry.Name] = entry.Value.ToString();

        return values;
    }
}
