using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine.Content;

/// <summary>
/// Reads a record from a JSON file of the content folder. What the file leaves out keeps the record's default; a field that
/// the record doesn't know is an error, since it is nearly always a typing mistake. So is a value that breaks a <see cref="ValueRuleAttribute"/>,
/// and a gap in a list.
/// </summary>
public static class ContentJson
{
    // Types are looked up at run time: generated code would put zeros in place of the defaults of init-only properties,
    // and it would take longer to start.
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        AllowDuplicateProperties = false,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowOutOfOrderMetadataProperties = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FindKinds, RefuseGaps, PassOverUnusedFields, FormerFields.Accept } },
        Converters =
        {
            new FiniteConverter(),
            new NameConverterFactory(),
            new ColorConverter(),
            new CurveConverter(),
            new FormatConverter(),
            new VectorConverter<Vector2>(2, static n => new Vector2(n)),
            new VectorConverter<Vector3>(3, static n => new Vector3(n)),
            new VectorConverter<Vector4>(4, static n => new Vector4(n)),
            new VectorConverter<FloatRange>(2, static n => new FloatRange(n[0], n[1])),
        },
    };

    public static T Read<T>(ContentFile file) where T : class => Read<T>(file, ReadText(file));

    /// <param name="text">Of that file, which may lie elsewhere.</param>
    public static T Read<T>(ContentFile file, byte[] text) where T : class => (T)Read(file, text, typeof(T));

    /// <summary>The name of a file for messages, with the line of a field such as "rows[2].every": "levels/Level_1.json(31)".</summary>
    public static string PlaceOf(ContentFile file, string field) => PlaceOf(file, FindLine(ReadText(file), field));

    /// <summary>What the file says now, for <see cref="Read(ContentFile, byte[], Type)"/>.</summary>
    internal static byte[] ReadText(ContentFile file)
    {
        try
        {
            return file.ReadAll();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ContentException($"{file.Name}: {exception.Message}", exception);
        }
    }

    /// <param name="text">Of that file.</param>
    internal static object Read(ContentFile file, byte[] text, Type type)
    {
        try
        {
            return JsonSerializer.Deserialize(WithoutMark(text), type, Options) ?? throw new JsonException("It holds nothing.");
        }
        catch (GapException gap)
        {
            throw new ContentException($"{PlaceOf(file, FindLine(text, gap.Field))} at '{gap.Field}': {gap.Message}", gap);
        }
        catch (JsonException exception)
        {
            var place = exception.LineNumber is { } line ? PlaceOf(file, line) : file.Name;
            var field = exception.Path is { Length: > 2 } path ? $" at '{path[2..]}'" : "";
            throw new ContentException($"{place}{field}: {InPlainWords(exception.Message)}", exception);
        }
        catch (NotSupportedException exception)
        {
            // A record of several kinds that names none. The message tells the place.
            throw new ContentException($"{file.Name}: {exception.Message}", exception);
        }
    }

    /// <summary>
    /// Puts into a record what its file says now and didn't say before. What no file can say stays, and so does what the game has changed since.
    /// </summary>
    internal static void Update(object record, object before, object after)
    {
        foreach (var property in Options.GetTypeInfo(record.GetType()).Properties)
        {
            if (property is not { Get: { } get, Set: { } set })
                continue;

            var (old, changed) = (get(before), get(after));
            if (Equals(old, changed))
                continue;

            // Whoever holds a part of the record sees its new values too.
            if (IsPart(changed) && changed.GetType() == old?.GetType() && get(record) is { } part && part.GetType() == changed.GetType())
                Update(part, old, changed);
            else
                set(record, changed);
        }
    }

    /// <summary>Designers know no types, and the place is told already.</summary>
    private static string InPlainWords(string message)
    {
        const string conversion = "The JSON value could not be converted to ";
        // It would go on with the path, and with lines that are counted from 0 on.
        message = message.Split(" Path: ")[0];
        if (message.Contains("could not be mapped to any .NET member"))
            return "There is no such field.";

        if (message.Contains("doesn't allow setting null values"))
            return "There is nothing.";

        if (!message.StartsWith(conversion, StringComparison.Ordinal))
            return message;

        if (message.Contains("List`1["))
            return "A list in brackets belongs here.";

        // What may be left out is a "System.Nullable`1[System.Single]".
        return message[conversion.Length..].Split('[')[^1].Trim('.', ']') switch
        {
            "System.Single" or "System.Double" => "A number belongs here, such as 0.5.",
            "System.Int32" => "A whole number belongs here.",
            "System.Boolean" => "true or false belongs here.",
            "System.String" => "A text in quotes belongs here.",
            _ => "Something else belongs here.",
        };
    }

    private static bool IsPart([NotNullWhen(true)] object? value) =>
        value is not null && !value.GetType().IsValueType && Options.GetTypeInfo(value.GetType()).Kind == JsonTypeInfoKind.Object;

    private static string PlaceOf(ContentFile file, long line) => $"{file.Name}({line + 1})";

    /// <summary>Some editors begin a file with a mark that is no JSON.</summary>
    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> text) =>
        text.StartsWith(Encoding.UTF8.Preamble) ? text[Encoding.UTF8.Preamble.Length..] : text;

    /// <summary>The line of a field, from 0 on; of what holds it, where the file leaves it out.</summary>
    private static long FindLine(ReadOnlySpan<byte> text, string field)
    {
        text = WithoutMark(text);
        var reader = new Utf8JsonReader(text, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        reader.Read();
        var start = reader.TokenStartIndex;
        foreach (var step in field.Split('.', '['))
        {
            if (!(step.EndsWith(']')
                ? StepToEntry(ref reader, int.Parse(step[..^1], CultureInfo.InvariantCulture))
                : StepToProperty(ref reader, step)))
                break;

            start = reader.TokenStartIndex;
        }

        return text[..(int)start].Count((byte)'\n');
    }

    private static bool StepToEntry(ref Utf8JsonReader reader, int index)
    {
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray && index-- > 0)
            reader.Skip();

        return reader.TokenType != JsonTokenType.EndArray;
    }

    private static bool StepToProperty(ref Utf8JsonReader reader, string name)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var isFound = reader.ValueTextEquals(name);
            reader.Read();
            if (isFound)
                return true;

            reader.Skip();
        }

        return false;
    }

    private static void PassOverUnusedFields(JsonTypeInfo info)
    {
        foreach (var name in info.Type.GetCustomAttribute<UnusedFieldsAttribute>()?.Names ?? [])
        {
            var field = info.CreateJsonPropertyInfo(typeof(JsonElement), name);
            field.Set = static (_, _) => { };
            info.Properties.Add(field);
        }
    }

    /// <summary>An entry that is null would only be found by whoever uses it.</summary>
    private static void RefuseGaps(JsonTypeInfo info)
    {
        if (info.ElementType is { IsValueType: false })
            info.OnDeserialized = CheckEntries;
    }

    private static void CheckEntries(object list)
    {
        var gap = list switch
        {
            IDictionary all => all.Keys.Cast<object>().Where(key => all[key] is null).Select(static key => $".{key}").FirstOrDefault(),
            IList all when all.IndexOf(null) is >= 0 and var index => $"[{index}]",
            _ => null,
        };
        if (gap is not null)
            throw new GapException(gap);
    }

    /// <summary>
    /// The kinds of a record with <see cref="JsonPolymorphicAttribute"/> are all records that derive from it in its assembly, under
    /// their names in camelCase.
    /// </summary>
    private static void FindKinds(JsonTypeInfo info)
    {
        if (info.PolymorphismOptions is not { } options)
            return;

        foreach (var kind in info.Type.Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(info.Type)))
            options.DerivedTypes.Add(new JsonDerivedType(kind, JsonNamingPolicy.CamelCase.ConvertName(kind.Name)));
    }

    /// <param name="entry">As it follows the name of its list: "[2]", or ".grass" in a dictionary.</param>
    private sealed class GapException(string entry) : JsonException("There is nothing.")
    {
        /// <summary>It is found when the list is complete, so the path leads to another entry.</summary>
        public string Field => Path![2..Path!.LastIndexOf(entry[0])] + entry;
    }
}
