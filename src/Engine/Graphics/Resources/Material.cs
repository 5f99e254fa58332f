namespace Engine.Graphics;

/// <summary>How a surface is drawn: a shader, the values it reads, and how its pixels meet those already there.</summary>
public sealed class Material
{
    private readonly List<string> keywords = [];

    /// <param name="shader">Name of a file in the shader folder, without its ending.</param>
    public Material(string shader, string? name = null)
    {
        Shader = shader;
        Name = name ?? shader;
    }

    public string Name { get; set; }

    public string Shader { get; }

    public ShaderValues Values { get; } = new();

    /// <summary>Lower is drawn earlier; from <see cref="RenderQueue.Transparent"/> on, things are sorted from far to near.</summary>
    public int Queue { get; set; } = RenderQueue.Geometry;

    public BlendMode Blend { get; set; } = BlendMode.Opaque;

    public CullMode Cull { get; set; } = CullMode.Back;

    public bool DepthWrite { get; set; } = true;

    public bool DepthTest { get; set; } = true;

    /// <summary>Switches that choose a variant of the shader, each defined as 1 when it is compiled.</summary>
    public IReadOnlyList<string> Keywords => keywords;

    internal int KeywordVersion { get; private set; }

    public bool Has(ShaderProperty property) => Values.Has(property);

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

    public Material Set(ShaderProperty property, Texture? value)
    {
        Values.Set(property, value);
        return this;
    }

    public void SetKeyword(string keyword, bool on)
    {
        if (keywords.Contains(keyword) == on)
            return;

        if (on)
            keywords.Add(keyword);
        else
            keywords.Remove(keyword);

        // One order, so that equal sets find the same compiled variant.
        keywords.Sort(StringComparer.Ordinal);
        KeywordVersion++;
    }

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    /// <summary>Makes it see-through: blended, drawn late and without writing depth.</summary>
    public Material MakeTransparent(BlendMode blend = BlendMode.Alpha)
    {
        Blend = blend;
        Queue = RenderQueue.Transparent;
        DepthWrite = false;
        return this;
    }

    /// <summary>An independent copy; textures are shared.</summary>
    public Material Copy(string? name = null)
    {
        var copy = new Material(Shader, name ?? Name)
        {
            Queue = Queue, Blend = Blend, Cull = Cull, DepthWrite = DepthWrite, DepthTest = DepthTest,
        };
        copy.Values.CopyFrom(Values);
        foreach (var keyword in keywords)
            copy.SetKeyword(keyword, true);

        return copy;
    }
}

/// <summary>The usual places in the order of drawing; any number between them is fine too.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;

    /// <summary>After everything solid, where hidden sky pixels cost nothing.</summary>
    public const int Sky = 2900;

    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
