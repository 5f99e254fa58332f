using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace KorvaneSDK;

/// <summary>Events that are sent together, since the same metadata belongs to all of them.</summary>
/// <param name="Length">In bytes of the file that they come from.</param>
/// <param name="Events">Empty where the file holds nothing else that can be read.</param>
/// <param name="Metadata">A JSON object.</param>
internal sealed record EventBatch(int Length, JsonArray Events, string Metadata)
{
    public const string MetadataName = "metadata";

    private static readonly JsonSerializerOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Takes events from the beginning of these lines until the metadata change.</summary>
    /// <param name="metadata">What belongs to the first event, as long as the lines say nothing else.</param>
    /// <param name="most">Events that it may have.</param>
    public static EventBatch Take(ReadOnlySpan<byte> lines, string metadata, int most)
    {
        var (events, length) = (new JsonArray(), 0);
        while (length < lines.Length && events.Count < most)
        {
            var rest = lines[length..];
            var end = rest.IndexOf((byte)'\n');
            var line = end < 0 ? rest : rest[..(end + 1)];
            if (Read(line) is var (name, kept))
            {
                if (name != MetadataName)
                    events.Add(kept);
                else if (events.Count == 0)
                    metadata = (kept["Data"] as JsonObject)?.ToJsonString() ?? "{}";
                else
                    break;
            }

            length += line.Length;
        }

        return new EventBatch(length, events, metadata);
    }

    /// <summary>Events have the time of the player's clock, which may be wrong. "sentAt" tells the server by how much.</summary>
    public string ToJson() => $$"""{"sentAt":"{{DateTime.UtcNow:O}}","{{MetadataName}}":{{Metadata}},"events":{{Events.ToJsonString(Format)}}}""";

    /// <summary>Null for what isn't an event, such as one that was cut off when the machine lost power.</summary>
    private static (string Name, JsonObject Event)? Read(ReadOnlySpan<byte> line)
    {
        try
        {
            if (JsonNode.Parse(line) is not JsonObject kept || kept["name"] is not { } name)
                return null;

            // Servers want it with a capital.
            kept.Remove("data", out var data);
            kept["Data"] = data;
            return (name.GetValue<string>(), kept);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }
}
