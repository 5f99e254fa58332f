namespace Engine.Graphics;

public enum AmbientMode
{
    /// <summary>Taken from the colours of the sky.</summary>
    Sky,

    /// <summary>One colour each from above, from the side and from below.</summary>
    ThreeColors,

    /// <summary>The same from everywhere.</summary>
    Flat,
}

public enum FogMode
{
    /// <summary>Clear up to the start, then a haze that thickens over <see cref="RenderSettings.FogLength"/>, up to its cap.</summary>
    Haze,

    /// <summary>Evenly from start to start plus length.</summary>
    Linear,

    /// <summary>By density alone.</summary>
    Exponential,

    /// <summary>By density alone, later and then faster.</summary>
    ExponentialSquared,
}

/// <summary>The air and light of a level. The defaults are a sunny meadow.</summary>
public sealed class RenderSettings
{
    /// <summary>Replaces the gradient; drawn on a box around the camera.</summary>
    public Material? SkyMaterial { get; set; }

    /// <summary>From 34 degrees above the horizon.</summary>
    public Color SkyTop { get; set; } = Color.FromHex("1E7BEA");

    /// <summary>At 12 degrees.</summary>
    public Color SkyMiddle { get; set; } = Color.FromHex("55B4FA");

    /// <summary>At 3 degrees; the horizon itself has the colour of the fog.</summary>
    public Color SkyLow { get; set; } = Color.FromHex("BDEBFF");

    /// <summary>The light that counts as the sun; without one it is the brightest.</summary>
    public Light? Sun { get; set; }

    public AmbientMode AmbientMode { get; set; } = AmbientMode.ThreeColors;

    public Color AmbientSky { get; set; } = Color.FromHex("9FC9FF");

    public Color AmbientSide { get; set; } = Color.FromHex("A9C4E4");

    public Color AmbientGround { get; set; } = Color.FromHex("7FA46A");

    public float AmbientIntensity { get; set; } = 0.56f;

    /// <summary>A panorama that glossy things mirror in place of the sky's colours. Its middle is the way along z.</summary>
    public Texture? CustomReflection { get; set; }

    /// <summary>How strongly glossy things mirror the sky.</summary>
    public float ReflectionIntensity { get; set; } = 1;

    /// <summary>The light that grazes the edges of things.</summary>
    public Color RimColor { get; set; } = Color.FromHex("DDF3FF");

    public bool Fog { get; set; } = true;

    public Color FogColor { get; set; } = Color.FromHex("BFE9FB");

    public FogMode FogMode { get; set; } = FogMode.Haze;

    /// <summary>For the two modes that go by density alone.</summary>
    public float FogDensity { get; set; } = 0.01f;

    /// <summary>In metres.</summary>
    public float FogStart { get; set; } = 30;

    /// <summary>In metres.</summary>
    public float FogLength { get; set; } = 190;

    /// <summary>The most that haze can hide.</summary>
    public float FogCap { get; set; } = 0.93f;

    /// <summary>In metres: what cameras see in place of their own <see cref="Camera.Far"/>.</summary>
    public float? ViewEnd { get; set; }

    /// <summary>Factor on how far cameras see; the fog stays where it is. See <see cref="Camera.ViewEnd"/>.</summary>
    public float ViewDistance { get; set; } = 1;

    /// <summary>Does what <see cref="PipelineSettings.CornerLight"/> does, at every quality: where much land is in view.</summary>
    public bool CornerLight { get; set; }
}
