using Engine.Graphics;
using RemoteConfig;
using Utilities;

namespace Game.World.Lighting;

/// <summary>Decides how far one sees in a landscape and where haze lies: by its own settings, the quality and the test of a clearer view.</summary>
public static class ViewDistanceResolver
{
    /// <summary>Of the clearer view, in metres.</summary>
    private const float ClearViewEnd = 600;

    private const float ClearFogStart = 500;

    /// <summary>The haze hides 99 % after so many times its length.</summary>
    private const float HazeClosesAfter = 2.77f;

    /// <summary>Whether the player's variant of "cameraClippingAb" has the clearer view.</summary>
    public static bool SeesFar(this IRemoteConfig remote) => remote.GetString("cameraClippingAb") == "CAMERACLIPPING_A";

    /// <param name="air">What is drawn. Only its distances change.</param>
    public static void Resolve(RenderSettings air, EnvironmentLighting lighting, QualityBand band, bool seesFar)
    {
        var view = lighting.ViewDistance.FarClipScaleFor(band);
        var haze = lighting.ViewDistance.AlsoScaleFog ? view : 1;
        (air.ViewDistance, air.ViewEnd) = (view, seesFar ? ClearViewEnd : null);
        var (start, length) = seesFar ? (ClearFogStart, (ClearViewEnd - ClearFogStart) / HazeClosesAfter) : (lighting.FogStart, lighting.FogLength);
        (air.FogStart, air.FogLength, air.FogDensity) = (start * haze, length * haze, lighting.FogDensity / haze);
        (air.FogMode, air.FogCap) = seesFar ? (FogMode.Haze, 1) : (lighting.FogMode, lighting.FogCap);
        // What the view costs is saved on plants.
        air.CornerLight = seesFar;
    }
}
