using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Game.Core;

/// <summary>
/// Names a record in the player's data. The name stays when the class is renamed or moved. One that derives from another record needs a name
/// of its own, and comes back as what it was, also from a list of the others.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class SavedRecordAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>What an earlier version called it; still read, never written.</summary>
    public string? FormerName { get; init; }

    internal bool IsCalled(string? stored) => stored is not null && (stored == Name || stored == FormerName);
}

/// <summary>
/// How records become text: JSON in which every record of ours carries its name as "$type". The reader's own type decides
/// what is built, and a stored name only chooses among the records that derive from it; so damaged or foreign text can't create anything else.
/// </summary>
internal static class SavedRecordFormat
{
    public const string NameProperty = "$type";

    private static readonly JsonSerializerOptions Options = new()
    {
        // Vectors have nothing else.
        IncludeFields = true,
        // No record of ours holds null where its reader expects none, so a text that does is damaged.
        RespectNullableAnnotations = true,
        TypeInfoResolver = new DerivedRecordsResolver { Modifiers = { AddName, RefuseNullInLists } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    private static void AddName(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object || info.Type.GetCustomAttribute<SavedRecordAttribute>() is not { } saved)
            return;

        var name = info.CreateJsonPropertyInfo(typeof(string), NameProperty);
        name.Get = _ => saved.Name;
        name.Set = (_, stored) =>
        {
            if (!saved.IsCalled(stored as string))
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
