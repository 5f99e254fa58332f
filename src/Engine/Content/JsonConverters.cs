using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Motion;

namespace Engine.Content;

/// <summary>Vectors are written as [x, y, z], ranges as [min, max].</summary>
internal sealed class VectorConverter<T>(int length, Func<float[], T> make) : JsonConverter<T> where T : struct
{
    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var numbers = new float[length];
        var isSound = reader.TokenType == JsonTokenType.StartArray;
        for (var i = 0; isSound && i < length; i++)
            isSound = reader.Read() && reader.TokenType == JsonTokenType.Number && reader.TryGetSingle(out numbers[i]) && float.IsFinite(numbers[i]);

        return isSound && reader.Read() && reader.TokenType == JsonTokenType.EndArray
            ? make(numbers)
            : throw new JsonException($"{length} numbers in brackets belong here, such as [{string.Join(", ", Enumerable.Range(1, length))}].");
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>What is too large for a number would be read as an infinite one, which spoils all that is computed with it.</summary>
internal sealed class FiniteConverter : JsonConverter<float>
{
    public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        reader.GetSingle() is var number && float.IsFinite(number) ? number : throw new JsonException("That number is too large.");

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>
/// Enumerations are written by name, in upper or lower case. The library's own converter also learns to write each of them, which took a sixth of
/// the time in which a starting game reads its settings.
/// </summary>
internal sealed class NameConverterFactory : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => typeToConvert.IsEnum;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(NameConverter<>).MakeGenericType(typeToConvert))!;

    private static object Parse(Type type, string? name)
    {
        // Numbers would be taken for values without a name.
        if (name?.Length > 0 && char.IsLetter(name[0]) && Enum.TryParse(type, name, ignoreCase: true, out var value))
            return value;

        var names = Enum.GetNames(type).Select(JsonNamingPolicy.CamelCase.ConvertName);
        throw new JsonException($"'{name}' is none of these: {string.Join(", ", names)}.");
    }

    private sealed class NameConverter<T> : JsonConverter<T> where T : struct
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            (T)Parse(typeof(T), reader.TokenType == JsonTokenType.String ? reader.GetString() : null);

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            (T)Parse(typeof(T), reader.GetString());

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <summary>Colours are written as "FFEFC9", with alpha as "FFEFC980". What is brighter than white takes three numbers: [1.2, 1.2, 1.2].</summary>
internal sealed class ColorConverter : JsonConverter<Color>
{
    public override Color Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.StartArray)
            return (Color)new Vector4(JsonSerializer.Deserialize<Vector3>(ref reader, options), 1);

        try
        {
            return Color.FromHex(reader.GetString());
        }
        catch (FormatException exception)
        {
            throw new JsonException(exception.Message, exception);
        }
    }

    public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>Texts with a place for one value: "+{0} m".</summary>
internal sealed class FormatConverter : JsonConverter<CompositeFormat>
{
    public override CompositeFormat Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        try
        {
            var format = CompositeFormat.Parse(reader.GetString()!);
            return format.MinimumArgumentCount <= 1 ? format : throw new JsonException("There is only one value for it, {0}.");
        }
        catch (FormatException exception)
        {
            throw new JsonException(exception.Message, exception);
        }
    }

    public override void Write(Utf8JsonWriter writer, CompositeFormat value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>
/// Curves are written as rows of [time, value], joined by straight lines, or of [time, value, slope before, slope after].
/// A single number is a curve that never changes.
/// </summary>
internal sealed class CurveConverter : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number)
            return Curve.Constant(reader.GetSingle());

        var rows = ReadRows(ref reader, options);
        if (rows.Any(row => row.Length is not (2 or 4)))
            throw new JsonException("The rows of a curve have two or four numbers.");

        return new Curve([.. rows.Select((row, at) => row.Length == 4
            ? new CurveKey(row[0], row[1], row[2], row[3])
            : new CurveKey(row[0], row[1], Slope(rows, at - 1), Slope(rows, at)))]);
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options) => throw new NotSupportedException();

    private static float[][] ReadRows(ref Utf8JsonReader reader, JsonSerializerOptions options)
    {
        try
        {
            return JsonSerializer.Deserialize<float[][]>(ref reader, options)!;
        }
        catch (JsonException slip)
        {
            // It would tell only the place within the curve, and not its field.
            throw new JsonException(slip.Message);
        }
    }

    /// <summary>Of the line from one row to the next; level beyond the ends.</summary>
    private static float Slope(float[][] rows, int from) =>
        from < 0 || from + 1 == rows.Length ? 0 : (rows[from + 1][1] - rows[from][1]) / (rows[from + 1][0] - rows[from][0]);
}
