/*
 * Turns a material's content file into a Material in two steps. The JSON is first read into a
 * record, whose initial values stand in for fields the file leaves out; Read then carries these
 * over to a new Material, and fetches textures by key from the content store.
 */
using Engine.Graphics;

namespace Engine.Content;

/// <summary>A material as its file tells it: a shader and the values that differ from the shader's own.</summary>
internal sealed record MaterialFile
{
    public string Shader { get; init; } = Material.StandardShader;

    public IReadOnlyList<string> Keywords { get; init; } = [];

    public IReadOnlyDictionary<string, float> Numbers { get; init; } = new Dictionary<string, float>();

    public IReadOnlyDictionary<string, Color> Colors { get; init; } = new Dictionary<string, Color>();

    /// <summary>Keys of textures.</summary>
    public IReadOnlyDictionary<string, string> Textures { get; init; } = new Dictionary<string, string>();

    public CullMode Cull { get; init; } = CullMode.Back;

    /// <summary>See <see cref="RenderQueue"/>.</summary>
    public int Queue { get; init; } = RenderQueue.Geometry;

    public bool Transparent { get; init; }

    public bool CastsShadows { get; init; } = true;

    public static Material Read(ContentFile file, ContentStore content)
    {
        var source = ContentJson.Read<MaterialFile>(file);
        // The name loses folder and ending, so "a/Wood.json" and "b/Wood.json" both give "Wood".
        var material = new Material(source.Shader, Path.GetFileNameWithoutExtension(file.Name))
        {
            Queue = source.Queue,
            Cull = source.Cull,
            CastsShadows = source.CastsShadows,
        };
        // Comes after the initializer, so that whatever it sets wins over the values assigned
        // there.
        if (source.Transparent)
            material.MakeTransparent();

        // A file can only switch keywords on; it has no way to turn one off.
        foreach (var keyword in source.Keywords)
            material.SetKeyword(keyword, true);

        foreach (var (name, value) in source.Numbers)
            material.Set(name, value);

        foreach (var (name, value) in source.Colors)
            material.Set(name, value);

        // A texture that throws on loading ends the whole read, and no material is returned.
        foreach (var (name, key) in source.Textures)
            material.Set(name, content.Load<Texture2D>(key));

        return material;
    }
}
