using Engine.Content;
using Engine.Graphics;

namespace Game.World.Lighting;

/// <summary>Gives the scene a sun, a sky and air for as long as what they belong to stands.</summary>
public sealed class EnvironmentLightingApplier(EnvironmentLighting lighting) : Component
{
    private StandingAirs airs = null!;

    /// <summary>Of several that stand the one with the highest is seen, and of equals the last.</summary>
    public int Priority { get; init; }

    /// <summary>What is drawn while this one is seen.</summary>
    public RenderSettings Air { get; } = lighting.ToRenderSettings();

    /// <summary>Lets the colours go over into those of another light: 0 is its own, 1 the other.</summary>
    public void Blend(EnvironmentLighting other, float share)
    {
        Air.SkyTop = Color.Lerp(lighting.SkyTop, other.SkyTop, share);
        Air.SkyMiddle = Color.Lerp(lighting.SkyMiddle, other.SkyMiddle, share);
        Air.SkyLow = Color.Lerp(lighting.SkyLow, other.SkyLow, share);
        Air.AmbientSky = Color.Lerp(lighting.AmbientSky, other.AmbientSky, share);
        Air.AmbientSide = Color.Lerp(lighting.AmbientSide, other.AmbientSide, share);
        Air.AmbientGround = Color.Lerp(lighting.AmbientGround, other.AmbientGround, share);
        Air.AmbientIntensity = Numbers.Lerp(lighting.AmbientIntensity, other.AmbientIntensity, share);
        Air.RimColor = Color.Lerp(lighting.RimColor, other.RimColor, share);
        Air.FogColor = Color.Lerp(lighting.FogColor, other.FogColor, share);
        Air.Sun!.Color = Color.Lerp(lighting.SunColor, other.SunColor, share);
        Air.Sun.Intensity = Numbers.Lerp(lighting.SunIntensity, other.SunIntensity, share);
    }

    protected override void OnCreated()
    {
        airs = StandingAirs.Of(World);
        if (lighting.SkyMaterial is { } sky)
            Air.SkyMaterial = World.Get<ContentStore>().LoadOptional<Material>(sky, "The sky has the colours of the file.");

        if (lighting.CustomReflection is { } picture)
            Air.CustomReflection = World.Get<ContentStore>().LoadOptional<Texture2D>(picture, "Things mirror the colours of the sky.");

        Transform.Rotation = lighting.ToSunRotation();
        Air.Sun = Object.Add(new Light
        {
            Color = lighting.SunColor,
            Intensity = lighting.SunIntensity,
            Shadows = lighting.Shadows,
            ShadowStrength = Numbers.Clamp01(lighting.ShadowStrength),
            UsesColorTemperature = lighting.SunTemperature is not null,
            ColorTemperature = lighting.SunTemperature ?? 0,
        });
    }

    protected override void OnEnabled() => airs.Add(this);

    protected override void OnDisabled() => airs.Remove(this);
}
