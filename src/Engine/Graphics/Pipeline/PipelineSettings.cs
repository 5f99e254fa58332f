namespace Engine.Graphics;

/// <summary>How much work a picture may cost. Changes count from the next frame on.</summary>
public sealed record PipelineSettings
{
    /// <summary>Pixels drawn by pixels shown, along each side; 0.1 to 2.</summary>
    public float RenderScale { get; set; } = 1;

    /// <summary>A second factor on <see cref="RenderScale"/> for whoever adapts it to the load.</summary>
    public float DynamicResolutionScale { get; set; } = 1;

    /// <summary>Samples a pixel for smooth edges: 1, 2, 4 or 8.</summary>
    public int Msaa { get; set; } = 4;

    /// <summary>Smooths edges in the finished picture where there is one sample a pixel: a little blurred, but cheap everywhere.</summary>
    public bool SmoothEdges { get; set; } = true;

    /// <summary>Lets transparent things read the distance of what is behind them, see depth.glsl. Costs nothing until one does.</summary>
    public bool DepthTexture { get; set; } = true;

    /// <summary>
    /// Computes the light of dull things at their corners instead of for every pixel. Saves much where the processor draws, and
    /// wants corners a few metres apart near the camera.
    /// </summary>
    public bool CornerLight { get; set; }

    /// <summary>
    /// Without them only <see cref="ShadowCasting.ShadowsOnly"/> and <see cref="ShadowCasting.StandIn"/> cast, which costs next to nothing.
    /// The map covers no more than that then, so it may be small.
    /// </summary>
    public bool MainLightShadows { get; set; } = true;

    /// <summary>Metres ahead of the camera.</summary>
    public float ShadowDistance { get; set; } = 45;

    public bool HasShadows => MainLightShadows && ShadowDistance > 0;

    /// <summary>How many there are indeed.</summary>
    internal int UsedShadowCascades => MainLightShadows ? ShadowCascades switch { <= 1 => 1, 2 => 2, _ => 4 } : 1;

    /// <summary>Pixels along a side of the shadow map, 128 to 8192.</summary>
    public int ShadowMapSize { get; set; } = 2048;

    /// <summary>1, 2 or 4 maps that share the distance, the near ones finer.</summary>
    public int ShadowCascades { get; set; } = 1;

    /// <summary>Things cast shadows in a coarser level of detail than they are shown in. Maps with large pixels don't tell.</summary>
    public bool CoarseShadows { get; set; }

    /// <summary>The last part of the distance, over which shadows fade out.</summary>
    public float CascadeBorder { get; set; } = 0.2f;

    public bool SoftShadows { get; set; } = true;

    /// <summary>Factor on <see cref="RenderSettings.ReflectionIntensity"/>.</summary>
    public float Reflections { get; set; } = 1;

    /// <summary>Glossy things mirror the picture that a level may have for that. The colours of its sky are cheaper.</summary>
    public bool CustomReflections { get; set; } = true;

    /// <summary>Halves the size of textures with smaller versions this many times, 0 to 3.</summary>
    public int TextureMipLimit { get; set; }

    /// <summary>Above 1, finer levels of detail last farther.</summary>
    public float LodBias { get; set; } = 1;

    /// <summary>The finest level of detail that may be shown.</summary>
    public int MaximumLodLevel { get; set; }

    public GrassDetail Grass { get; set; } = new();

    /// <summary>Levels of detail dissolve into each other instead of changing at once.</summary>
    public bool LodCrossFade { get; set; }

    /// <summary>
    /// Share of the distance that cameras see, 0 to 1. The haze thickens that much sooner, so that it hides where the world ends.
    /// </summary>
    public float ViewDistance { get; set; } = 1;

    /// <summary>Share of the particles that effects make, 0 to 1.</summary>
    public float Particles { get; set; } = 1;
}
