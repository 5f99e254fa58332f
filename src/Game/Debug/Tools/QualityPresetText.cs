/*
 * Turns a preset and a fresh one with the defaults into JSON trees, and writes only the fields in
 * which they differ, behind the tier's name and with a comma at the end.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Utilities;

namespace Game.Debug.Tools;

/// <summary>Writes a preset as it stands in <c>QualityPresets.json</c>: what the defaults say already is left out.</summary>
internal static class QualityPresetText
{
    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        IgnoreReadOnlyProperties = true,
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static string Write(QualityLevel tier, QualityPreset preset) =>
        $"\"{tier}\": {Changes(Fields(preset), Fields(new QualityPreset())).ToJsonString(Format)},";

    private static JsonObject Fields(QualityPreset preset) => JsonSerializer.SerializeToNode(preset, Format)!.AsObject();

    /// <summary>
    /// Goes down into objects that both sides have, so one changed field inside a nested object
    /// brings only itself and the names above it.
    /// </summary>
    private static JsonObject Changes(JsonObject values, JsonObject defaults)
    {
        var changes = new JsonObject();
        foreach (var (name, value) in values)
        {
            if (JsonNode.DeepEquals(value, defaults[name]))
                continue;

            // A JSON node can have only one parent, so a value that still belongs to the first
            // tree has to be cloned.
            changes[name] = value is JsonObject inner && defaults[name] is JsonObject usual ? Changes(inner, usual) : value?.DeepClone();
        }

        return changes;
    }
}
