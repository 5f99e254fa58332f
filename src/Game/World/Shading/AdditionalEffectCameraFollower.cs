using Engine.Graphics;

namespace Environment;

/// <summary>As <see cref="EffectCameraSettings"/>, under names of its own.</summary>
public sealed record AdditionalEffectCameraSettings : EffectCameraSettings
{
    public AdditionalEffectCameraSettings() =>
        (GlobalTexName, GlobalOrthoName) = ("_GlobalEffectRTAdditional", "_OrthographicCamSizeAdditional");
}

/// <summary>Films what the player has before his eyes: it goes ahead of his camera when that looks down steeply.</summary>
public sealed class AdditionalEffectCameraFollower(EffectCameraSettings settings) : EffectCamera(settings, "_PositionAdd")
{
    /// <summary>From straight down. Up to here it stays above the camera.</summary>
    private const float StraightBelowDegrees = 35;

    /// <summary>So much of the picture stays behind the camera.</summary>
    private const float BehindMetres = 20;

    protected override Vector3 Middle
    {
        get
        {
            if (RenderScene.Of(World).MainCamera?.Transform is not { } seen)
                return Transform.Position;

            var fromBelow = Vectors.AngleBetween(-Vector3.UnitY, seen.Forward) - StraightBelowDegrees;
            var share = Numbers.Clamp01(fromBelow * 3 / StraightBelowDegrees);
            return seen.Position + (seen.Forward.Planar().NormalizedOrZero() * (MathF.Max(0, Size - BehindMetres) * share));
        }
    }
}
