namespace Engine.Graphics;

/// <summary>The occasions on which a material is drawn, each with its own variant of the shader.</summary>
internal enum ShaderPass
{
    Lit,
    LitWithoutShadows,

    /// <summary>On the way from one level of detail to the next.</summary>
    LitDissolving,
    ShadowMap,

    /// <summary>Before the subject of the camera, and so mixed with what is behind it.</summary>
    LitFading,

    /// <summary>The same without colour, for depth: then only the foremost surface of what fades is seen.</summary>
    DepthOfFading,
}

internal readonly record struct MaterialProgram(ShaderProgram? Program, int KeywordVersion, int PipelineVersion);

/// <summary>Finds the shader variant for a material. A broken shader is reported once, and what uses it stays undrawn.</summary>
internal sealed class MaterialPrograms
{
    private readonly ShaderLibrary shaders;
    private readonly List<string> pipeline = [];
    private readonly List<string> scratch = [];
    private readonly HashSet<string> reported = [];
    private int version = 1;

    public MaterialPrograms(ShaderLibrary shaders) => this.shaders = shaders;

    /// <summary>Whether any shader so far wants to know what is behind it.</summary>
    public bool ReadDepth { get; private set; }

    /// <summary>Switches that all lit shaders share, made from the settings of the frame.</summary>
    public void SetPipeline(string keyword, bool on)
    {
        if (pipeline.Contains(keyword) == on)
            return;

        version++;
        if (on)
            pipeline.Add(keyword);
        else
            pipeline.Remove(keyword);
    }

    public ShaderProgram? Get(Material material, ShaderPass pass)
    {
        ref var known = ref material.Programs[(int)pass];
        if (known.PipelineVersion != version || known.KeywordVersion != material.KeywordVersion)
            known = new MaterialProgram(Compile(material, pass), material.KeywordVersion, version);

        return known.Program;
    }

    private ShaderProgram? Compile(Material material, ShaderPass pass)
    {
        scratch.Clear();
        scratch.AddRange(material.Keywords);
        if (pass == ShaderPass.ShadowMap)
            scratch.Add("SHADOW_PASS");
        else if (pass == ShaderPass.LitDissolving)
            scratch.AddRange([.. pipeline, "DISSOLVING"]);
        else if (pass is ShaderPass.LitFading or ShaderPass.DepthOfFading)
            scratch.AddRange([.. pipeline, "FADING"]);
        else
            scratch.AddRange(pipeline.Where(keyword => pass == ShaderPass.Lit || !keyword.Contains("SHADOW")));

        scratch.Sort(StringComparer.Ordinal);
        try
        {
            var program = shaders.Get(material.Shader, scratch.ToArray());
            ReadDepth |= program.ReadsTexture(DepthCopy.Texture);
            return program;
        }
        catch (GraphicsException failure)
        {
            if (reported.Add(material.Shader))
                Log.Error($"Material '{material.Name}' can't be drawn.", failure);

            return null;
        }
    }
}
