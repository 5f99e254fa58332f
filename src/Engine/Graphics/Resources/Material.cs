namespace Engine.Graphics;

/// <summary>How a surface is drawn: a shader, the values it reads, and how its pixels meet those already there.</summary>
public sealed class Material
{
    /// <summary>Draws everything solid.</summary>
    public const string StandardShader = "standard";

    private static int lastSortId;

    private readonly List<string> keywords = [];

    /// <param name="shader">Name of a file in the shader folder, without its ending.</param>
    public Material(string shader, string? name = null)
    {
        Shader = shader;
        Name = name ?? shader;
    }

    public string Name { get; set; }

    public string Shader { get; }

    /// <summary>Lower is drawn earlier; from <see cref="RenderQueue.Transparent"/> on, things are sorted from far to near.</summary>
    public int Queue { get; set; } = RenderQueue.Geometry;

    public BlendMode Blend { get; set; } = BlendMode.Opaque;

    public CullMode Cull { get; set; } = CullMode.Back;

    public bool DepthWrite { get; set; } = true;

    public bool DepthTest { get; set; } = true;

    /// <summary>False for parts of a mesh whose shadow the rest of it casts anyway, such as leaves on a crown.</summary>
    public bool CastsShadows { get; set; } = true;

    /// <summary>Whether the shadow is that of the mesh itself, so that it doesn't matter which surfaces the mesh has.</summary>
    internal bool ThrowsWholeShadow => CastsShadows && Shader == StandardShader && IsSolid && !keywords.Contains("CUTOUT");

    /// <summary>Neither seen through nor from behind.</summary>
    internal bool IsSolid => Cull == CullMode.Back && DepthWrite;

    /// <summary>Whether it can fade where it would hide the subject of a camera.</summary>
    internal bool CanFade => Shader == StandardShader && Blend == BlendMode.Opaque;

    /// <summary>Switches that choose a variant of the shader, each defined as 1 when it is compiled.</summary>
    public IReadOnlyList<string> Keywords => keywords;

    internal ShaderValues Values { get; } = new();

    internal int KeywordVersion { get; private set; }

    /// <summary>The compiled variants, kept here so that drawing needs no look-up.</summary>
    internal MaterialProgram[] Programs { get; } = new MaterialProgram[6];

    /// <summary>The <see cref="KeywordVersion"/> for which its shader is ready, or will be soon.</summary>
    internal int AnnouncedVersion { get; set; } = -1;

    /// <summary>Ever the same for one material; draws are sorted by it.</summary>
    internal int SortId { get; } = Interlocked.Increment(ref lastSortId);

    public float GetFloat(ShaderProperty property, float otherwise = 0) => Values.GetFloat(property, otherwise);

    public Color GetColor(ShaderProperty property) => Values.GetColor(property);

    public Texture? GetTexture(ShaderProperty property) => Values.GetTexture(property);

    public Material Set(ShaderProperty property, float value)
    {
        Values.Set(property, value);
        return this;
    }

    public Material Set(ShaderProperty property, Vector4 value)
    {
        Values.Set(property, value);
        return this;
    }

    public Material Set(ShaderProperty property, Color value)
    {
        Values.Set(property, value);
        return this;
    }

    /// <summary>Also defines "HAS" and the name, as in HAS_BaseMap, so that a shader reads only pictures that are there.</summary>
    public Material Set(ShaderProperty property, Texture? value)
    {
        Values.Set(property, value);
        return SetKeyword("HAS" + property.Name, value is not null);
    }

    public Material Set(ShaderProperty property, ShaderBuffer? value)
    {
        Values.Set(property, value);
        return this;
    }

    public Material SetKeyword(string keyword, bool on = true)
    {
        if (keywords.Contains(keyword) == on)
            return this;

        if (on)
            keywords.Add(keyword);
        else
            keywords.Remove(keyword);

        // One order, so that equal sets find the same compiled variant.
        keywords.Sort(StringComparer.Ordinal);
        KeywordVersion++;
        return this;
    }

    /// <summary>Makes it see-through: blended, drawn late and without writing depth.</summary>
    public Material MakeTransparent(BlendMode blend = BlendMode.Alpha)
    {
        Blend = blend;
        Queue = RenderQueue.Transparent;
        DepthWrite = false;
        return this;
    }

    /// <summary>An independent copy; textures are shared.</summary>
    /// <param name="shader">Draws it in place of the material's own.</param>
    public Material Copy(string? name = null, string? shader = null)
    {
        var copy = new Material(shader ?? Shader, name ?? Name)
        {
            Queue = Queue, Blend = Blend, Cull = Cull, DepthWrite = DepthWrite, DepthTest = DepthTest,
            CastsShadows = CastsShadows,
        };
        copy.Values.CopyFrom(Values);
        foreach (var keyword in keywords)
            copy.SetKeyword(keyword);

        return copy;
    }
}

/// <summary>The usual places in the order of drawing; any number between them is fine too.</summary>
public static class RenderQueue
{
    public const int Geometry = 2000;

    /// <summary>After everything solid, where hidden sky pixels cost nothing.</summary>
    public const int Sky = 2900;

    public const int Transparent = 3000;

    /// <summary>What stands between a camera and its subject, and so before nearly everything.</summary>
    internal const int Fading = 8190;
}
