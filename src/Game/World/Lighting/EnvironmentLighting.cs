using Engine.Content;
using Engine.Graphics;
using Environment;

namespace Game.World.Lighting;

/// <summary>Sun, sky and air of a landscape at an hour of the day. The defaults are a sunny meadow.</summary>
[SettingsFile("Lighting/*")]
public sealed record EnvironmentLighting
{
    public Color SunColor { get; init; } = Color.FromHex("FFEFC9");

    public float SunIntensity { get; init; } = 1.12f;

    /// <summary>Tints the colour like a lamp of so many kelvin: 3000 is the glow of an evening, 6570 white, 12000 a cold noon.</summary>
    public float? SunTemperature { get; init; }

    public LightShadows Shadows { get; init; } = LightShadows.Soft;

    /// <summary>How much of the sun's light its shadows take away, 0 to 1.</summary>
    public float ShadowStrength { get; init; } = 1;

    /// <summary>Where the sun stands, seen along the course: positive to the right.</summary>
    public float SunAzimuthDegrees { get; init; } = -146;

    public float SunHeightDegrees { get; init; } = 52;

    /// <summary>A material of content/materials that is painted in place of the colours below. Things still mirror those.</summary>
    public string? SkyMaterial { get; init; }

    /// <summary>
    /// A picture of content/textures that glossy things mirror in place of those colours: a panorama, twice as wide as high, with the way
    /// along the course in its middle.
    /// </summary>
    public string? CustomReflection { get; init; }

    public Color SkyTop { get; init; } = Color.FromHex("1E7BEA");

    public Color SkyMiddle { get; init; } = Color.FromHex("55B4FA");

    /// <summary>Just above the horizon, which itself has the colour of the fog.</summary>
    public Color SkyLow { get; init; } = Color.FromHex("BDEBFF");

    public AmbientMode AmbientMode { get; init; } = AmbientMode.ThreeColors;

    public Color AmbientSky { get; init; } = Color.FromHex("9FC9FF");

    public Color AmbientSide { get; init; } = Color.FromHex("A9C4E4");

    public Color AmbientGround { get; init; } = Color.FromHex("7FA46A");

    public float AmbientIntensity { get; init; } = 0.56f;

    /// <summary>How strongly glossy things mirror the sky.</summary>
    public float ReflectionIntensity { get; init; } = 1;

    /// <summary>The light that grazes the edges of things.</summary>
    public Color RimColor { get; init; } = Color.FromHex("DDF3FF");

    public Color FogColor { get; init; } = Color.FromHex("BFE9FB");

    public FogMode FogMode { get; init; } = FogMode.Haze;

    /// <summary>For the exponential modes, which know no start and length.</summary>
    public float FogDensity { get; init; } = 0.01f;

    public float FogStart { get; init; } = 30;

    public float FogLength { get; init; } = 190;

    /// <summary>The most that haze can hide.</summary>
    public float FogCap { get; init; } = 0.93f;

    public LevelViewDistanceQualitySettingsSO ViewDistance { get; init; } = new();

    public Quaternion ToSunRotation() => Rotations.FromEuler(SunHeightDegrees, SunAzimuthDegrees + 180, 0);

    /// <summary>What is left of the colour of level ground in a shadow.</summary>
    public Color ToShade()
    {
        var sky = AmbientSky.ToLinear() * AmbientIntensity;
        var sun = SunColor.ToLinear() * (SunIntensity * MathF.Sin(float.DegreesToRadians(SunHeightDegrees)));
        return Color.FromLinear((sky + (sun * (1 - ShadowStrength))) / (sky + sun));
    }

    public RenderSettings ToRenderSettings() => new()
    {
        SkyTop = SkyTop,
        SkyMiddle = SkyMiddle,
        SkyLow = SkyLow,
        AmbientMode = AmbientMode,
        AmbientSky = AmbientSky,
        AmbientSide = AmbientSide,
        AmbientGround = AmbientGround,
        AmbientIntensity = AmbientIntensity,
        ReflectionIntensity = ReflectionIntensity,
        RimColor = RimColor,
        FogColor = FogColor,
        FogMode = FogMode,
        FogDensity = FogDensity,
        FogStart = FogStart,
        FogLength = FogLength,
        FogCap = FogCap,
    };
}
