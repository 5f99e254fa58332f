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

    protected override void OnCreated()
    {
        airs = StandingAirs.Of(World);
        if (lighting.SkyMaterial is { } sky)
            Air.SkyMaterial = World.Get<ContentStore>().LoadOptional<Material>(sky, "The sky has the colours of the file.");

        Transform.Rotation = Rotations.FromEuler(lighting.SunHeightDegrees, lighting.SunAzimuthDegrees + 180, 0);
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
