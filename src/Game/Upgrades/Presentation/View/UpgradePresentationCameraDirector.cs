using Engine.Cameras;
using Engine.Motion;
using Engine.Platform;
using Engine.UI;
using Game.Presentation;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Leads the view to a device whose upgrade is shown, and home again.</summary>
public sealed class UpgradePresentationCameraDirector(
    GameWorld world, UpgradePresentationCameraProfileSO profile, UpgradePresentationCatalogSO catalog)
{
    /// <summary>The view is still on its way when the scene begins: it swings into the leap of the device instead of waiting for it.</summary>
    private const float FlightOverlap = 1.3f;

    /// <summary>Then it creeps up to this share of its distance, so that it never stands still. No scene takes so many seconds.</summary>
    private const float Closest = 0.92f;
    private const float CreepSeconds = 4;

    /// <summary>From this width to height on, a window leaves so much room at the sides that a device may fill its height.</summary>
    private const float WideWindow = 1;

    private Tween? flight;

    /// <summary>The view sets off for home, and takes so many seconds. What made room for the scene may come back with it.</summary>
    public event Action<float>? Returning;

    /// <summary>A focus was begun, and the view is not home yet.</summary>
    public bool IsFocused { get; private set; }

    private WhirlixIdleCameraController? Cameras => world.FindFirst<WhirlixIdleCameraController>();

    /// <summary>
    /// Follows the device rather than its new part: parts sit at all heights, and fly about while it is open, but each milestone should fill
    /// the picture alike.
    /// </summary>
    public async Task FocusOnSlotAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (Cameras is not { } cameras || upgrade.FeedbackTarget is not { } device)
            return;

        IsFocused = true;
        flight?.Kill();
        cameras.FocusPriorities = (profile.FocusCameraActivePriority, profile.FocusCameraStandbyPriority);
        cameras.FocusUpgradeCameraOn(device);
        var (framing, follow) = (FitToWindow(profile.GetFraming(upgrade.DeviceKind), upgrade), cameras.FocusCamera.Object.Require<CameraFollow>());
        var glide = Glide(cameras.FocusCamera, framing);
        var seconds = catalog.CameraFocusDuration;
        if (seconds <= 0)
        {
            glide(1);
            return;
        }

        var tweens = world.Get<Tweens>();
        flight = tweens.Sequence().LinkedTo(cameras)
            .Append(tweens.Value(0, 1, seconds * FlightOverlap, glide).WithEase(Ease.InOutQuad))
            .Append(tweens.Value(1, Closest, CreepSeconds, share => follow.Offset = framing.FollowOffset * share).WithEase(Ease.InOutSine));
        await world.Tasks.Delay(seconds, ClockKind.Game, cancellation);
    }

    public async Task ReturnToIdleFramingAsync(CancellationToken cancellation)
    {
        if (!IsFocused)
            return;

        try
        {
            var seconds = catalog.CameraReturnDuration;
            Returning?.Invoke(seconds);
            if (Cameras is { } cameras)
                await cameras.BlendToAuthoredUpgradePoseAsync(seconds, catalog.CameraReturnEase, cancellation);
        }
        finally
        {
            // The next upgrade may have led it away meanwhile.
            IsFocused = Cameras is { UpgradeFocusActive: true };
        }
    }

    /// <summary>Cuts home, if the view is not there.</summary>
    public void ResetToIdleImmediately()
    {
        flight?.Kill();
        if (IsFocused)
            Cameras?.EndUpgradeFocus();

        IsFocused = false;
    }

    /// <summary>From what the camera shows now (0) to a framing (1).</summary>
    private Action<float> Glide(VirtualCamera camera, PresentationCameraFramingSettings framing)
    {
        var (follow, composer) = (camera.Object.Require<CameraFollow>(), camera.Object.Require<CameraComposer>());
        var (offset, lookAt, lens) = (follow.Offset, composer.TargetOffset, camera.Lens);
        return share =>
        {
            follow.Offset = Vector3.Lerp(offset, framing.FollowOffset, share);
            composer.TargetOffset = Vector3.Lerp(lookAt, framing.ComposerTargetOffset, share);
            camera.Lens = lens with { FieldOfView = Numbers.Lerp(lens.FieldOfView, framing.FieldOfView, share) };
        };
    }

    /// <summary>
    /// A window narrower than the canvas would cut off the sides; it sees more above and below instead. In a wider one the view comes closer.
    /// </summary>
    private PresentationCameraFramingSettings FitToWindow(PresentationCameraFramingSettings upright, UpgradePresentationContext upgrade)
    {
        const float Canvas = CanvasSpace.Width / CanvasSpace.Height;
        var window = world.Get<Screen>().Size;
        var shape = window.X / window.Y;
        if (shape <= Canvas)
            return upright with { FieldOfView = WidthKeeper.FieldOfView(upright.FieldOfView, window) };

        var parts = upgrade.Profile.SelectActiveSlots(upgrade.NewLevel).DistinctBy(index => upgrade.Profile.Slots[index].Slot).Count();
        if (upright.Wide.FirstOrDefault(framing => parts <= framing.MostParts) is not { } wide)
            return upright;

        var share = Numbers.Clamp01((shape - Canvas) / (WideWindow - Canvas));
        return upright with
        {
            FieldOfView = Numbers.Lerp(upright.FieldOfView, wide.FieldOfView, share),
            ComposerTargetOffset = Vector3.Lerp(upright.ComposerTargetOffset, wide.ComposerTargetOffset, share),
        };
    }
}
