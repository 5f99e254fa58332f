using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Game.Core;

/// <summary>Names a record in the player's data. The name stays when the class is renamed or moved.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SavedRecordAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>What an earlier version called it; still read, never written.</summary>
    public string? FormerName { get; init; }
}

/// <summary>
/// How records become text: JSON in which every record of ours carries its name as "$type". The reader's own type decides
/// what is built; a stored name only has to match it, so damaged or foreign text can't create anything else.
/// </summary>
internal static class SavedRecordFormat
{
    private static readonly JsonSerializerOptions Options = new()
    {
        // Vectors have nothing else.
        IncludeFields = true,
        // No record of ours holds null where its reader expects none, so a text that does is damaged.
        RespectNullableAnnotations = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { AddName, RefuseNullInLists } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    private static void AddName(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object || info.Type.GetCustomAttribute<SavedRecordAttribute>() is not { } saved)
            return;

        var name = info.CreateJsonPropertyInfo(typeof(string), "$type");
        name.Get = _ => saved.Name;
        name.Set = (_, stored) =>
        {
            if (stored as string != saved.Name && stored as string != saved.FormerName)
                throw new JsonException($"A '{stored}' can't be read as '{saved.Name}'.");
        };
        info.Properties.Insert(0, name);
    }

    private static void RefuseNullInLists(JsonTypeInfo info)
    {
        if (info is not { Kind: JsonTypeInfoKind.Enumerable, ElementType.IsValueType: false })
            return;

        info.OnDeserialized = static list =>
        {
            if (((IEnumerable)list).Cast<object?>().Contains(null))
                throw new JsonException("A list holds null.");
        };
    }
}
