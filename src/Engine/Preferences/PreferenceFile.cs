using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine.Preferences;

/// <summary>
/// The store on disk: one JSON object, in which a float has a decimal point and an int has none. A write goes to a
/// second file that then takes the place of the first, so that there is a whole one at any moment.
/// </summary>
internal sealed class PreferenceFile(string path)
{
    private static readonly JsonWriterOptions Format = new()
    {
        Indented = true,
        // Values are often JSON themselves; this keeps their quotes short and readable.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly string draft = path + ".new";
    private bool isFailing;

    public Dictionary<string, PreferenceValue> Read()
    {
        if (!File.Exists(path))
            return [];

        try
        {
            return Parse(File.ReadAllBytes(path));
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            KeepAside(exception);
            return [];
        }
    }

    /// <summary>False when the disk refuses; the game goes on and the caller tries again.</summary>
    public bool TryWrite(Dictionary<string, PreferenceValue> entries)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write))
            {
                Write(stream, entries);
                stream.Flush(flushToDisk: true);
            }

            File.Move(draft, path, overwrite: true);
            isFailing = false;
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (!isFailing)
                Log.Error($"Preferences can't be written to '{path}'. Changes stay in memory until that works again.", exception);

            isFailing = true;
            return false;
        }
    }

    private static Dictionary<string, PreferenceValue> Parse(byte[] json)
    {
        var entries = new Dictionary<string, PreferenceValue>();
        var reader = new Utf8JsonReader(json);
        reader.Read();
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException("The file does not hold an object.");

        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var key = reader.GetString()!;
            reader.Read();
            entries[key] = ParseValue(ref reader);
        }

        // Anything but the end here, such as a second object, makes the reader throw.
        reader.Read();
        return entries;
    }

    private static PreferenceValue ParseValue(ref Utf8JsonReader reader)
    {
        if (reader.TokenType == JsonTokenType.String)
            return PreferenceValue.Of(reader.GetString()!);

        if (reader.TokenType != JsonTokenType.Number)
            throw new JsonException($"A preference can't be a {reader.TokenType}.");

        return reader.TryGetInt32(out var integer) && !reader.ValueSpan.ContainsAny(".eE"u8)
            ? PreferenceValue.Of(integer)
            : PreferenceValue.Of(reader.GetSingle());
    }

    private static void Write(Stream stream, Dictionary<string, PreferenceValue> entries)
    {
        using var writer = new Utf8JsonWriter(stream, Format);
        writer.WriteStartObject();
        foreach (var (key, value) in entries)
        {
            writer.WritePropertyName(key);
            if (value.Type == PreferenceType.Text)
                writer.WriteStringValue(value.Text);
            else if (value.Type == PreferenceType.Integer)
                writer.WriteNumberValue(value.Integer);
            else
                writer.WriteRawValue(Decimal(value.Number));
        }

        writer.WriteEndObject();
    }

    private static string Decimal(float number)
    {
        var text = number.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().ContainsAny(".E") ? text : text + ".0";
    }

    private void KeepAside(Exception exception)
    {
        var kept = $"{path}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        try
        {
            File.Move(path, kept, overwrite: true);
            Log.Error($"Preferences in '{path}' can't be read. They were moved to '{kept}' and start empty.", exception);
        }
        catch (Exception moveFailed) when (moveFailed is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences in '{path}' can be neither read nor moved aside; they start empty.", exception);
        }
    }
}
