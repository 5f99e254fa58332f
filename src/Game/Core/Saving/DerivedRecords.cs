using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Game.Core;

/// <summary>Has records from which others derive read and written by <see cref="DerivedRecords{T}"/>.</summary>
internal sealed class DerivedRecordsResolver : DefaultJsonTypeInfoResolver
{
    public override JsonTypeInfo GetTypeInfo(Type type, JsonSerializerOptions options)
    {
        var own = base.GetTypeInfo(type, options);
        // Nearly all records are sealed. The others are worth a look at all types of the game.
        if (own.Kind != JsonTypeInfoKind.Object || type.IsSealed)
            return own;

        var derived = type.Assembly.GetTypes()
            .Where(other => other != type && type.IsAssignableFrom(other) && other.IsDefined(typeof(SavedRecordAttribute)))
            .ToDictionary(static other => other, static other => other.GetCustomAttribute<SavedRecordAttribute>()!);
        return derived.Count == 0
            ? own
            : ((IDerivedRecords)Activator.CreateInstance(typeof(DerivedRecords<>).MakeGenericType(type), own, derived)!).Describe(options);
    }
}

internal interface IDerivedRecords
{
    JsonTypeInfo Describe(JsonSerializerOptions options);
}

/// <summary>Reads and writes each record as what it is, where only a type is known from which it derives.</summary>
/// <param name="own">How records are written that are no more than a <typeparamref name="T"/>.</param>
/// <param name="derived">All others that there are.</param>
internal sealed class DerivedRecords<T>(JsonTypeInfo own, Dictionary<Type, SavedRecordAttribute> derived) : JsonConverter<T>, IDerivedRecords
    where T : class
{
    public JsonTypeInfo Describe(JsonSerializerOptions options) => JsonMetadataServices.CreateValueInfo<T>(options, this);

    public override T? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var name = FindName(reader);
        var type = derived.FirstOrDefault(entry => entry.Value.IsCalled(name)).Key;
        if (type is null && typeof(T).IsAbstract)
            throw new JsonException($"A '{name}' can't be read as a {typeof(T).Name}.");

        return (T?)JsonSerializer.Deserialize(ref reader, type is null ? own : options.GetTypeInfo(type));
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        var type = value.GetType();
        if (type != typeof(T) && !derived.ContainsKey(type))
            throw new NotSupportedException($"{type.Name} can't be saved as a {typeof(T).Name}: it needs a [SavedRecord] of its own.");

        JsonSerializer.Serialize(writer, value, type == typeof(T) ? own : options.GetTypeInfo(type));
    }

    /// <summary>It always comes first.</summary>
    private static string? FindName(Utf8JsonReader ahead) =>
        ahead.Read() && ahead.TokenType == JsonTokenType.PropertyName && ahead.ValueTextEquals(SavedRecordFormat.NameProperty)
        && ahead.Read() && ahead.TokenType == JsonTokenType.String
            ? ahead.GetString()
            : null;
}
