/*
 * Swings between 5 and -5 degrees, each finished tween starting its opposite, until disabling
 * kills it.
 */
using Engine.Motion;

namespace SpinnerEnergySystem;

/// <summary>Rocks an icon gently from side to side.</summary>
public sealed class SpinnerEnergyIconWobble : Component
{
    private const float Degrees = 5;
    private const float Seconds = 0.75f;

    private Tween? swing;

    protected override void OnEnabled() => Swing(Degrees);

    protected override void OnDisabled()
    {
        swing?.Kill();
        Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>
    /// The first swing covers 5 degrees, later ones 10 in the same time.
    /// </summary>
    private void Swing(float degrees) => swing = Transform.RotateLocalTo(Rotations.FromEuler(0, 0, degrees), Seconds)
        .WithEase(Ease.InOutSine).Unscaled().OnComplete(() => Swing(-degrees));
}
