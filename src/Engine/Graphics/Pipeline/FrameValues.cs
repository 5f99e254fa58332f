using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>What is the same for every draw of a camera. Matches the block "Frame" of frame.glsl member by member.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal struct FrameValues
{
    public Matrix4x4 ViewProjection;
    public Vector4 CameraPosition;
    public Vector4 ToSun;
    public Vector4 SunColor;
    public Vector4 AmbientUp;
    public Vector4 AmbientSide;
    public Vector4 AmbientDown;
    public Vector4 SkyTop;
    public Vector4 SkyMiddle;
    public Vector4 SkyLow;
    public Vector4 MirrorGround;
    public Vector4 RimColor;
    public Vector4 FogColor;
    public Vector4 Fog;
    public Vector4 CascadeEnds;
    public Vector4 ShadowFade;
    public Vector4 ShadowTexels;
    public Vector4 TargetSize;
    public Vector4 Clip;
    public Vector4 Subject;
    public Matrix4x4 ShadowMatrix;
    public ShadowSteps ShadowScales;
    public ShadowSteps ShadowOffsets;

    /// <summary>Turns the colours of the settings into amounts of light.</summary>
    public void SetAir(RenderSettings settings, PipelineSettings pipeline)
    {
        var distance = pipeline.ViewDistance;
        SkyTop = settings.SkyTop.ToLinear();
        SkyMiddle = settings.SkyMiddle.ToLinear();
        SkyLow = settings.SkyLow.ToLinear();
        RimColor = settings.RimColor.ToLinear();
        FogColor = settings.FogColor.ToLinear() with { W = settings.Fog ? settings.FogCap : 0 };
        Fog = new Vector4(
            settings.FogStart * distance, 1 / MathF.Max(settings.FogLength * distance, 0.01f),
            settings.FogDensity / distance, (float)settings.FogMode);
        SetAmbient(settings);
        MirrorGround.W = settings.ReflectionIntensity * pipeline.Reflections;
    }

    /// <summary>Without a light the scene is lit by the sky alone.</summary>
    public void SetSun(Light? sun)
    {
        ToSun = sun is null ? Vector4.UnitY : new Vector4(-sun.Transform.Forward, sun.ShadowStrength);
        SunColor = sun is null ? default : sun.LinearColor;
    }

    private void SetAmbient(RenderSettings settings)
    {
        var fromSky = settings.AmbientMode == AmbientMode.Sky;
        var sky = fromSky ? SkyMiddle : settings.AmbientSky.ToLinear();
        var side = fromSky ? SkyLow : settings.AmbientSide.ToLinear();
        var ground = fromSky ? SkyLow * 0.5f : settings.AmbientGround.ToLinear();
        MirrorGround = ground;
        if (settings.AmbientMode == AmbientMode.Flat)
        {
            AmbientUp = AmbientSide = AmbientDown = sky * settings.AmbientIntensity;
            return;
        }

        // A surface sees half of all directions, so even one that faces up gets some light from the side.
        AmbientUp = ((sky * 0.89f) + (side * 0.11f)) * settings.AmbientIntensity;
        AmbientSide = (sky + side + ground) * (settings.AmbientIntensity / 3);
        AmbientDown = ((ground * 0.93f) + (side * 0.07f)) * settings.AmbientIntensity;
    }
}

/// <summary>What leads from a place in the first shadow map to the same place in each of them.</summary>
[InlineArray(4)]
internal struct ShadowSteps
{
    private Vector4 first;
}
