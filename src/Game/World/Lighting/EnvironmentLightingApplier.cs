using Engine.Graphics;

namespace Game.World.Lighting;

/// <summary>Gives the scene a level's sun, sky and air for as long as the level stands.</summary>
public sealed class EnvironmentLightingApplier(EnvironmentLighting lighting) : Component
{
    private readonly RenderSettings settings = lighting.ToRenderSettings();
    private RenderSettings? before;

    protected override void OnCreated()
    {
        Transform.Rotation = Rotations.FromEuler(lighting.SunHeightDegrees, lighting.SunAzimuthDegrees + 180, 0);
        settings.Sun = Object.Add(new Light { Color = lighting.SunColor, Intensity = lighting.SunIntensity });
    }

    protected override void OnEnabled()
    {
        var scene = RenderScene.Of(World);
        (before, scene.Settings) = (scene.Settings, settings);
    }

    protected override void OnDisabled()
    {
        var scene = RenderScene.Of(World);
        if (scene.Settings == settings)
            scene.Settings = before!;
    }
}
