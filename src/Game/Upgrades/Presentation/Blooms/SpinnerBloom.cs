using Engine.Graphics;
using Engine.Motion;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The whirlix leaps up and turns, and its parts spring apart along its axis. New ones come from the side.</summary>
internal sealed class SpinnerBloom(UpgradePresentationContext upgrade, SpinnerBloomPresentationSettings settings, CancellationToken cancellation)
    : Bloom(upgrade, upgrade.FeedbackTarget!, settings, cancellation)
{
    private const float EnterShare = 0.55f;

    private readonly Vector3 tiltAxis = settings.AssemblyTiltAxis.NormalizedOrZero() is var axis && axis != Vector3.Zero ? axis : Vector3.UnitX;

    protected override SoundPresetId RiseSound => SoundPresetId.WhirlixLeap;

    protected override SoundPresetId SlamSound => SoundPresetId.WhirlixSlam;

    /// <summary>Along which the parts stand, in the world.</summary>
    private Vector3 StackAxis =>
        Vector3.Transform(Vector3.UnitY, (Pivot.Parent?.Rotation ?? Quaternion.Identity) * Turned(0, settings.AssemblyTiltDegrees));

    private float BeatSeconds => MathF.Max(settings.ScaledDuration(settings.SwapDuration), 0.05f);

    /// <summary>To the right of the picture, and across the stack.</summary>
    private Vector3 Aside
    {
        get
        {
            var right = RenderScene.Of(World).MainCamera?.Transform.Right ?? Vector3.UnitX;
            return (right - (StackAxis * Vector3.Dot(right, StackAxis))).NormalizedOrZero() * MathF.Max(settings.SwapExitLateral, 0);
        }
    }

    protected override Task Rise()
    {
        var (lift, spin, tilt) = (
            settings.ScaledDuration(settings.IntroLiftDuration),
            settings.ScaledDuration(settings.IntroSpinDuration),
            settings.ScaledDuration(settings.IntroTiltDuration));
        var seconds = MathF.Max(spin, tilt);
        // The parts don't wait for the end of the turn.
        Start(World.Get<Tweens>().Value(0, seconds, seconds, time => Pivot.LocalRotation = Turned(
            settings.IntroSpinRevolutions * 360 * Fraction(time, spin), settings.AssemblyTiltDegrees * Fraction(time, tilt))).WithEase(Ease.Linear));
        return Task.WhenAll(Lift(lift), Pause(settings.IntroTiltDuration));
    }

    /// <summary>In the order in which they sit on the whirlix, around the middle of them all.</summary>
    protected override void PlaceOpenParts()
    {
        var axis = StackAxis;
        Parts.Sort((one, other) => Height(one).CompareTo(Height(other)));
        var gap = settings.VerticalSpread + (Parts.Count > 1 ? settings.ScatterRadius / (Parts.Count - 1) : 0);
        for (var i = 0; i < Parts.Count; i++)
            Parts[i].Open = Parts[i].Offset(Parts[i].Rest, axis * gap * (i - ((Parts.Count - 1) / 2f)));

        float Height(BloomPart part) => Vector3.Dot(part.WorldPlace(part.Rest), axis);
    }

    protected override Vector3 EntryOf(BloomPart part) => part.Offset(part.Open, Aside);

    protected override Task Leave(BloomPart part) => Task.WhenAll(
        Play(part.Model.MoveLocalTo(EntryOf(part), BeatSeconds * (1 - EnterShare)).WithEase(settings.SwapEase)),
        Play(part.Model.ScaleTo(0, settings.ScaledDuration(settings.PartScaleOutDuration)).WithEase(settings.PartScaleOutEase)));

    protected override Task Enter(BloomPart part)
    {
        part.Model.LocalPosition = EntryOf(part);
        return Task.WhenAll(
            Play(part.Model.MoveLocalTo(part.Open, BeatSeconds * EnterShare).WithEase(Ease.OutBack)),
            Play(part.Model.ScaleTo(1, settings.ScaledDuration(settings.PartScaleInDuration)).WithEase(settings.PartScaleInEase)));
    }

    private static float Fraction(float time, float seconds) => seconds > 0 ? Easing.At(Ease.OutCubic, Numbers.Clamp01(time / seconds)) : 0;

    private Quaternion Turned(float spinDegrees, float tiltDegrees) =>
        HomeRotation * Rotations.AngleAxis(spinDegrees, Vector3.UnitY) * Rotations.AngleAxis(tiltDegrees, tiltAxis);
}
