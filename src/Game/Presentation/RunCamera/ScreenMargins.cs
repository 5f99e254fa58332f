using Engine.Graphics;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Lets the camera follow more closely the farther the whirlix slides out of the middle of the picture.</summary>
internal sealed class ScreenMargins(Camera camera, WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>Fractions of the picture, from its middle, within which the camera takes its time.</summary>
    private const float CalmWidth = 0.3f;
    private const float CalmHeight = 0.01f;
    private const float CalmHeightOfLanding = 0.12f;

    /// <summary>This much farther out, the camera follows as closely as it can.</summary>
    private const float Span = 0.25f;

    /// <summary>A slow whirlix has no way to look ahead to, so the camera turns to it sooner.</summary>
    private const float CalmWidthWhenSlow = 0.04f;
    private const float SpanWhenSlow = 0.18f;

    private const float BlendSeconds = 0.4f;

    private Damped horizontal;
    private Damped vertical;
    private Damped recentring;

    public void Update(Vector3 target, ChaseMood mood, float delta)
    {
        var place = camera.WorldToViewport(target);
        var isAhead = place.Z > 0;
        var side = isAhead && handling.EnableHorizontalScreenBounds ? Overshoot(place.X, CalmWidth, Span) : 0;
        var calmHeight = Numbers.Lerp(CalmHeight, CalmHeightOfLanding, mood.Landing.Weight);
        var height = isAhead && handling.EnableVerticalScreenBounds ? Overshoot(place.Y, calmHeight, Span) : 0;
        var slowSide = isAhead && mood.IsSlow ? Overshoot(place.X, CalmWidthWhenSlow, SpanWhenSlow) : 0;
        horizontal.Follow(MathF.Max(side, mood.StopAlignment), BlendSeconds, delta);
        vertical.Follow(height, BlendSeconds, delta);
        recentring.Follow(slowSide, BlendSeconds, delta);
    }

    public Vector3 Tighten(Vector3 smoothTimes)
    {
        var closest = handling.MarginBreakoutPositionDamping * handling.ResponseFactor;
        return new Vector3(
            Numbers.Lerp(smoothTimes.X, closest.X, horizontal.Value),
            Numbers.Lerp(smoothTimes.Y, closest.Y, vertical.Value),
            Numbers.Lerp(smoothTimes.Z, closest.Z, horizontal.Value));
    }

    /// <param name="smoothTimes">Of pitch, yaw and roll.</param>
    public Vector3 TightenTurn(Vector3 smoothTimes) => smoothTimes with
    {
        Y = Numbers.Lerp(smoothTimes.Y, handling.MarginBreakoutPositionDamping.X * handling.ResponseFactor, Numbers.Clamp01(recentring.Value)),
    };

    public void Reset()
    {
        recentring.Set(0);
        horizontal.Set(0);
        vertical.Set(0);
    }

    private static float Overshoot(float place, float calm, float span) => Numbers.Clamp01((MathF.Abs(place - 0.5f) - calm) / span);
}
