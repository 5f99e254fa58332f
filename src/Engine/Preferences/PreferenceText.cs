using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Engine.Preferences;

/// <summary>How preferences are written: one JSON object, in which a float has a decimal point and an int has none.</summary>
internal static partial class PreferenceText
{
    private static readonly JsonWriterOptions Format = new()
    {
        Indented = true,
        // Values are often JSON themselves; this keeps their quotes short and readable.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static void Write(Stream stream, Dictionary<string, PreferenceValue> entries)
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

    /// <summary>Never fails: of a damaged text it reads what is still whole.</summary>
    public static PreferenceContent Read(ReadOnlySpan<byte> json)
    {
        // Some editors write it; it says nothing.
        if (json.StartsWith(Encoding.UTF8.Preamble))
            json = json[Encoding.UTF8.Preamble.Length..];

        var content = new PreferenceContent();
        if (!TryParse(json, content.Entries))
            Rescue(json, content);

        return content;
    }

    private static bool TryParse(ReadOnlySpan<byte> json, Dictionary<string, PreferenceValue> entries)
    {
        try
        {
            Parse(json, entries);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return false;
        }
    }

    private static void Parse(ReadOnlySpan<byte> json, Dictionary<string, PreferenceValue> entries)
    {
        var reader = new Utf8JsonReader(json, new JsonReaderOptions { AllowTrailingCommas = true });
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
    }

    private static PreferenceValue ParseValue(ref Utf8JsonReader reader)
    {
        if (reader.TokenType == JsonTokenType.String)
            return PreferenceValue.Of(reader.GetString()!);

        if (reader.TokenType != JsonTokenType.Number)
            throw new JsonException($"A preference can't be a {reader.TokenType}.");

        if (reader.TryGetInt32(out var integer) && !reader.ValueSpan.ContainsAny(".eE"u8))
            return PreferenceValue.Of(integer);

        return reader.TryGetSingle(out var number) && float.IsFinite(number)
            ? PreferenceValue.Of(number)
            : throw new JsonException("A number is too large.");
    }

    /// <summary>Reads entry by entry, so that a bad one costs only itself.</summary>
    private static void Rescue(ReadOnlySpan<byte> json, PreferenceContent content)
    {
        content.Entries.Clear();
        // One letter a byte, so that bytes which are no letters stay what they are.
        var text = Encoding.Latin1.GetString(json);
        var rest = Entry.Replace(text, entry =>
        {
            if (!TryParse(Encoding.Latin1.GetBytes($"{{{entry.Value}}}"), content.Entries))
                content.Lost.Add(Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(entry.Groups["key"].Value)));

            return "";
        });
        content.HasUnknownLosses = content.Entries.Count == 0 || rest.AsSpan().ContainsAnyExcept(" \t\r\n{},");
        content.IsCutOff = !text.AsSpan().TrimEnd().EndsWith("}");
    }

    private static string Decimal(float number)
    {
        var text = number.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().ContainsAny(".E") ? text : text + ".0";
    }

    /// <summary>A key and its value up to the comma, the brace or the line's end. A number at the end of the text may lack digits.</summary>
    [GeneratedRegex("""
        (?<=[{,\x00-\x1f]\s*)
        "(?<key>(?>(?:[^"\\\x00-\x1f]+|\\.)*))" \s*:\s*
        (?: "(?>(?:[^"\\\x00-\x1f]+|\\.)*)" (?=\s*(?:[,}\n]|\z))
          | [^\s,}"]+ (?=\s*[,}\n]) )
        """, RegexOptions.IgnorePatternWhitespace | RegexOptions.CultureInvariant)]
    private static partial Regex Entry { get; }
}
