using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization.Metadata;

namespace Engine.Content;

/// <summary>
/// A field as older files have it. What such a file says there, and only that, goes to where it stands today. A value that it also has in its
/// present place gives way, unless the older field only writes out the default or an empty list.
/// </summary>
/// <param name="name">As the file writes it.</param>
/// <param name="place">
/// Properties from the record on: <c>nameof(Goals), nameof(LevelGoals.Metres)</c>.
/// </param>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FormerFieldAttribute(string name, params string[] place) : Attribute
{
    public string Name { get; } = name;

    public IReadOnlyList<string> Place { get; } = place;

    /// <summary>With it older files leave the field open, so that what stands in its present place holds.</summary>
    public object? Unset { get; init; }
}

/// <summary>A field that is true in files which have moved all that. What they still have under former names is out of date.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FormerFieldsMovedAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

internal static class FormerFields
{
    /// <summary>What the files of records that are being read say under former names.</summary>
    private static readonly ConditionalWeakTable<object, Findings> Found = [];

    /// <summary>Lets files of a record have its former fields.</summary>
    public static void Accept(JsonTypeInfo info)
    {
        var fields = info.Type.GetCustomAttributes<FormerFieldAttribute>().ToList();
        if (fields.Count == 0)
            return;

        foreach (var field in fields)
            info.Properties.Add(Describe(info, field));

        if (info.Type.GetCustomAttribute<FormerFieldsMovedAttribute>() is { } mark)
        {
            var moved = info.CreateJsonPropertyInfo(typeof(bool), mark.Name);
            moved.Set = static (record, isMoved) => Found.GetOrCreateValue(record).AreMoved = (bool)isMoved!;
            info.Properties.Add(moved);
        }

        var next = info.OnDeserialized;
        info.OnDeserialized = record =>
        {
            if (Found.TryGetValue(record, out var findings))
                findings.MoveInto(record);

            Found.Remove(record);
            next?.Invoke(record);
        };
    }

    private static JsonPropertyInfo Describe(JsonTypeInfo info, FormerFieldAttribute field)
    {
        var (place, type) = (new List<PropertyInfo>(), info.Type);
        foreach (var name in field.Place)
        {
            place.Add(type.GetProperty(name) ?? throw new InvalidOperationException($"{type.Name} has no {name}, where '{field.Name}' should go."));
            type = place[^1].PropertyType;
        }

        var usual = place.Aggregate(Activator.CreateInstance(info.Type), static (part, next) => next.CanRead ? next.GetValue(part) : null);

        var former = info.CreateJsonPropertyInfo(type, field.Name);
        former.CustomConverter = place[^1].GetCustomAttribute<ValueRuleAttribute>()?.CreateConverter(type);
        former.Set = (record, value) =>
        {
            if (!Equals(value, field.Unset) && !Equals(value, usual) && value is not ICollection { Count: 0 })
                Found.GetOrCreateValue(record).Values.Add((place, value));
        };
        return former;
    }

    private sealed class Findings
    {
        public List<(IReadOnlyList<PropertyInfo> Place, object? Value)> Values { get; } = [];

        public bool AreMoved { get; set; }

        /// <summary>Once the record is whole, since a part of it may come later in the file.</summary>
        public void MoveInto(object record)
        {
            foreach (var (place, value) in AreMoved ? [] : Values)
                place[^1].SetValue(place.SkipLast(1).Aggregate(record, static (part, next) => next.GetValue(part)!), value);
        }
    }
}
