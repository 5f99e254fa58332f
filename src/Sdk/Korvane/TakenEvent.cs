using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KorvaneSDK;

/// <summary>An event as it happened, on its way into the file.</summary>
/// <param name="Playtime">Seconds of the session until then.</param>
/// <param name="IsUrgent">Whether the server shall hear of it, and of all that wait, at once.</param>
internal sealed record TakenEvent(DateTime Time, int Playtime, string Name, IReadOnlyDictionary<string, string> Parameters, bool IsUrgent)
{
    /// <summary>Characters of all names and values together. A server could make an event far longer.</summary>
    private const int LongestEvent = 50_000;

    private static readonly JsonWriterOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Writes the line that <see cref="EventBatch"/> reads.</summary>
    /// <param name="number">Tells the events of a session apart.</param>
    public void WriteTo(IBufferWriter<byte> line, int session, int number)
    {
        using (var json = new Utf8JsonWriter(line, Format))
        {
            json.WriteStartObject();
            json.WriteString("time", Time);
            json.WriteNumber("session", session);
            json.WriteNumber("number", number);
            json.WriteNumber("playtime", Playtime);
            json.WriteString("name", Name);
            json.WriteStartObject("data");
            var isCut = !TryWriteParameters(json);
            json.WriteEndObject();
            if (isCut)
                json.WriteBoolean("isCut", true);

            json.WriteEndObject();
        }

        line.Write("\n"u8);
    }

    /// <summary>False when some had to be left out.</summary>
    private bool TryWriteParameters(Utf8JsonWriter json)
    {
        var (room, isWhole) = (LongestEvent, true);
        foreach (var (name, value) in Parameters)
        {
            var length = name.Length + value.Length;
            if (length > room)
            {
                isWhole = false;
                continue;
            }

            json.WriteString(name, value);
            room -= length;
        }

        return isWhole;
    }
}
