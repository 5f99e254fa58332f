using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Content;

/// <summary>
/// Stands on a property of a record that is read from a content file, and says what its value must be like. Any other is told with file, line
/// and field, as an unknown field is.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class ValueRuleAttribute : JsonConverterAttribute
{
    /// <summary>Tells people what is wrong, such as "It is -5, but must be 0 or more."; null for a sound value.</summary>
    protected internal abstract string? FindSlip(object value);

    public sealed override JsonConverter CreateConverter(Type typeToConvert) =>
        (JsonConverter)Activator.CreateInstance(
            typeof(Converter<>).MakeGenericType(Nullable.GetUnderlyingType(typeToConvert) ?? typeToConvert), this)!;

    private sealed class Converter<T>(ValueRuleAttribute rule) : JsonConverter<T> where T : struct
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var value = ((JsonConverter<T>)options.GetConverter(typeof(T))).Read(ref reader, typeof(T), options);
            return rule.FindSlip(value) is { } slip ? throw new JsonException(slip) : value;
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <summary>The least number that makes sense, and the most: "[From(0, to: 4)]".</summary>
public class FromAttribute(double least, double to = double.MaxValue) : ValueRuleAttribute
{
    protected internal sealed override string? FindSlip(object value)
    {
        var number = Convert.ToDouble(value, CultureInfo.InvariantCulture);
        // A float of 0.01 is a little less than 0.01.
        var (from, until) = value is float ? ((float)least, (float)to) : (least, to);
        if (number >= from && number <= until)
            return null;

        return to == double.MaxValue
            ? string.Create(CultureInfo.InvariantCulture, $"It is {value}, but must be {least} or more.")
            : string.Create(CultureInfo.InvariantCulture, $"It is {value}, but must be from {least} to {to}.");
    }
}
