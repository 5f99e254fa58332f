using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine.Content;

/// <summary>
/// Reads a record from a JSON file of the content folder. What the file leaves out keeps the record's default; a field that
/// the record doesn't know is an error, since it is nearly always a typing mistake.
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
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FindKinds } },
        Converters =
        {
            new JsonStringEnumConverter(allowIntegerValues: false),
            new ColorConverter(),
            new CurveConverter(),
            new VectorConverter<Vector2>(2, static n => new Vector2(n)),
            new VectorConverter<Vector3>(3, static n => new Vector3(n)),
            new VectorConverter<Vector4>(4, static n => new Vector4(n)),
            new VectorConverter<FloatRange>(2, static n => new FloatRange(n[0], n[1])),
        },
    };

    public static T Read<T>(ContentFile file) where T : class => (T)Read(file, typeof(T));

    internal static object Read(ContentFile file, Type type)
    {
        try
        {
            ReadOnlySpan<byte> text = file.ReadAll();
            // Some editors begin a file with this mark, which is no JSON.
            if (text.StartsWith(Encoding.UTF8.Preamble))
                text = text[Encoding.UTF8.Preamble.Length..];

            return JsonSerializer.Deserialize(text, type, Options) ?? throw new JsonException("It holds nothing.");
        }
        catch (JsonException exception)
        {
            var place = exception.LineNumber is { } line ? $"{file.Name}({line + 1})" : file.Name;
            var field = exception.Path is { Length: > 2 } path ? $" at '{path[2..]}'" : "";
            throw new ContentException($"{place}{field}: {exception.Message}", exception);
        }
        catch (NotSupportedException exception)
        {
            // A record of several kinds that names none. The message tells the place.
            throw new ContentException($"{file.Name}: {exception.Message}", exception);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ContentException($"{file.Name}: {exception.Message}", exception);
        }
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
}
