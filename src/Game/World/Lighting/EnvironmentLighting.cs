using Engine.Content;
using Engine.Graphics;

namespace Game.World.Lighting;

/// <summary>Sun, sky and air of a landscape at an hour of the day. The defaults are a sunny meadow.</summary>
[SettingsFile("Lighting/*")]
public sealed record EnvironmentLighting
{
    public Color SunColor { get; init; } = Color.FromHex("FFEFC9");

    public float SunIntensity { get; init; } = 1.12f;

    /// <summary>Where the sun stands, seen along the course: positive to the right.</summary>
    public float SunAzimuthDegrees { get; init; } = -146;

    public float SunHeightDegrees { get; init; } = 52;

    public Color SkyTop { get; init; } = Color.FromHex("1E7BEA");

    public Color SkyMiddle { get; init; } = Color.FromHex("55B4FA");

    /// <summary>Just above the horizon, which itself has the colour of the fog.</summary>
    public Color SkyLow { get; init; } = Color.FromHex("BDEBFF");

    public Color AmbientSky { get; init; } = Color.FromHex("9FC9FF");

    public Color AmbientSide { get; init; } = Color.FromHex("A9C4E4");

    public Color AmbientGround { get; init; } = Color.FromHex("7FA46A");

    public float AmbientIntensity { get; init; } = 0.56f;

    /// <summary>The light that grazes the edges of things.</summary>
    public Color RimColor { get; init; } = Color.FromHex("DDF3FF");

    public Color FogColor { get; init; } = Color.FromHex("BFE9FB");

    public float FogStart { get; init; } = 30;

    public float FogLength { get; init; } = 190;

    /// <summary>The most that haze can hide.</summary>
    public float FogCap { get; init; } = 0.93f;

    public RenderSettings ToRenderSettings() => new()
    {
        SkyTop = SkyTop,
        SkyMiddle = SkyMiddle,
        SkyLow = SkyLow,
        AmbientSky = AmbientSky,
        AmbientSide = AmbientSide,
        AmbientGround = AmbientGround,
        AmbientIntensity = AmbientIntensity,
        RimColor = RimColor,
        FogColor = FogColor,
        FogStart = FogStart,
        FogLength = FogLength,
        FogCap = FogCap,
    };
}
