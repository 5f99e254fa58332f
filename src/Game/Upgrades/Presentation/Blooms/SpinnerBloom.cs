using Engine.Graphics;
using Engine.Motion;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The whirlix leaps up and turns, and its parts spring apart along its axis. New ones come from the side.</summary>
internal sealed class SpinnerBloom(UpgradePresentationContext upgrade, PartChangePlan plan, SpinnerBloomPresentationSettings settings)
    : Bloom(upgrade, plan, settings)
{
    /// <summary>Between a part and the next.</summary>
    private const float Clearance = 0.1f;

    /// <summary>How far a part comes nearer for each metre that it goes aside.</summary>
    private const float TowardsViewer = 0.7f;

    private readonly Vector3 tiltAxis = settings.AssemblyTiltAxis.NormalizedOrZero() is var axis && axis != Vector3.Zero ? axis : Vector3.UnitX;

    protected override SoundPresetId RiseSound => SoundPresetId.WhirlixLeap;

    protected override SoundPresetId SlamSound => SoundPresetId.WhirlixSlam;

    /// <summary>Along which the parts stand, in the world.</summary>
    private Vector3 StackAxis =>
        Vector3.Transform(Vector3.UnitY, (Pivot.Parent?.Rotation ?? Quaternion.Identity) * Turned(0, settings.AssemblyTiltDegrees));

    /// <summary>To the right of the picture, and across the stack. It leads past the launcher's horn, between that and the viewer.</summary>
    private Vector3 Aside
    {
        get
        {
            var view = RenderScene.Of(World).MainCamera?.Transform;
            var way = view is null ? Vector3.UnitX : view.Right - (view.Forward * TowardsViewer);
            return (way - (StackAxis * Vector3.Dot(way, StackAxis))).NormalizedOrZero() * MathF.Max(settings.SwapExitLateral, 0);
        }
    }

    protected override Task Rise()
    {
        var (spin, tilt) = (settings.ScaledDuration(settings.IntroSpinDuration), settings.ScaledDuration(settings.IntroTiltDuration));
        var seconds = MathF.Max(spin, tilt);
        // The parts don't wait for the end of the turn.
        Start(Tweens.Value(0, seconds, seconds, time => Pivot.LocalRotation = Turned(
            settings.IntroSpinRevolutions * 360 * Fraction(time, spin), settings.AssemblyTiltDegrees * Fraction(time, tilt)))
            .WithEase(Ease.Linear).LinkedTo(Pivot.Object));
        return Task.WhenAll(Lift(), Pause(settings.AssemblyTiltDegrees == 0 ? 0 : tilt));
    }

    /// <summary>In the order in which they sit on the whirlix, around the middle of them all.</summary>
    protected override void PlaceOpenParts()
    {
        var axis = StackAxis;
        (ShownPart Part, float Height)[] stack =
        [
            .. from part in Parts
               let height = Vector3.Dot(part.WorldPlace(part.Rest), axis)
               orderby height, part.SlotIndex
               select (part, height),
        ];
        // A lone part only rises.
        var ways = new float[stack.Length];
        var gap = settings.VerticalSpread + (settings.ScatterRadius / Math.Max(stack.Length - 1, 1));
        for (var i = 1; i < stack.Length; i++)
        {
            // A ring around the hull would otherwise be caught on it when either moves aside.
            var (below, above) = (stack[i - 1], stack[i]);
            var overlap = below.Height + below.Part.Reach.Up - above.Height - above.Part.Reach.Down;
            ways[i] = ways[i - 1] + MathF.Max(gap, overlap + Clearance);
        }

        var middle = stack.Length > 1 ? ways[^1] / 2 : -settings.VerticalSpread;
        for (var i = 0; i < stack.Length; i++)
            stack[i].Part.Open = stack[i].Part.Offset(stack[i].Part.Rest, axis * (ways[i] - middle));
    }

    protected override Vector3 FindRoomFor(ShownPart incoming)
    {
        var axis = StackAxis;
        var others = Parts.Where(part => part != incoming).Select(part => Vector3.Dot(part.WorldPlace(part.Open), axis));
        var height = Vector3.Dot(incoming.WorldPlace(incoming.Rest), axis);
        return incoming.Offset(incoming.Rest, axis * (others.DefaultIfEmpty(height).Max() - height + MathF.Max(settings.VerticalSpread, 0)));
    }

    protected override Vector3 EntryOf(ShownPart part) => part.Offset(part.Open, Aside);

    protected override Task Leave(ShownPart part) => Task.WhenAll(
        Play(part.Model.MoveLocalTo(EntryOf(part), SwapSeconds * (1 - EnterShare)).WithEase(settings.SwapEase)),
        Play(part.Model.ScaleTo(0, settings.ScaledDuration(settings.PartScaleOutDuration)).WithEase(settings.PartScaleOutEase)));

    protected override Task Enter(ShownPart part)
    {
        part.Model.LocalPosition = EntryOf(part);
        return Task.WhenAll(
            Play(part.Model.MoveLocalTo(part.Open, SwapSeconds * EnterShare).WithEase(Ease.OutBack)),
            Play(part.Model.ScaleTo(1, settings.ScaledDuration(settings.PartScaleInDuration)).WithEase(settings.PartScaleInEase)));
    }

    /// <summary>The slam sets it spinning, so that the new part is seen from all sides.</summary>
    protected override void Finish(CancellationToken token)
    {
        base.Finish(token);
        var seconds = settings.ScaledDuration(settings.OutroSpinDuration);
        TurnOn(
            Tweens.Value(0, settings.OutroSpinRevolutions * 360, seconds, angle => Pivot.LocalRotation = Turned(angle, 0)).WithEase(Ease.OutQuad),
            token);
    }

    private static float Fraction(float time, float seconds) => seconds > 0 ? Easing.At(Ease.OutCubic, Numbers.Clamp01(time / seconds)) : 0;

    private Quaternion Turned(float spinDegrees, float tiltDegrees) =>
        Rotations.AngleAxis(spinDegrees, Vector3.UnitY) * Rotations.AngleAxis(tiltDegrees, tiltAxis);
}
