using Engine.Cameras;
using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Leads the view to a device whose upgrade is shown, and home again.</summary>
public sealed class UpgradePresentationCameraDirector(
    GameWorld world, UpgradePresentationCatalogSO catalog, UpgradePresentationCameraProfileSO profile)
{
    /// <summary>A focus was begun, and the view is not home yet.</summary>
    public bool IsFocused { get; private set; }

    private WhirlixIdleCameraController? Cameras => world.FindFirst<WhirlixIdleCameraController>();

    public async Task FocusOnSlotAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (Cameras is not { } cameras || TargetOf(upgrade) is not { } target)
            return;

        IsFocused = true;
        cameras.FocusUpgradeCameraOn(target);
        var camera = cameras.FocusCamera;
        var (follow, composer) = (camera.Object.Require<CameraFollow>(), camera.Object.Require<CameraComposer>());
        var framing = profile.GetFraming(upgrade.DeviceKind);
        var tweens = world.Get<Tweens>();
        await Task.WhenAll(
            Glide(tweens.Value(() => follow.Offset, offset => follow.Offset = offset, framing.FollowOffset, catalog.CameraFocusDuration)),
            Glide(tweens.Value(
                () => composer.TargetOffset, offset => composer.TargetOffset = offset, framing.ComposerTargetOffset, catalog.CameraFocusDuration)),
            Glide(tweens.Value(
                () => camera.Lens.FieldOfView,
                degrees => camera.Lens = camera.Lens with { FieldOfView = degrees },
                framing.FieldOfView,
                catalog.CameraFocusDuration)));

        Task Glide(Tween tween) => tween.WithEase(Ease.InOutQuad).LinkedTo(camera).WaitForEnd(cancellation);
    }

    public async Task ReturnToIdleFramingAsync(CancellationToken cancellation)
    {
        if (!IsFocused)
            return;

        try
        {
            if (Cameras is { } cameras)
                await cameras.BlendToAuthoredUpgradePoseAsync(catalog.CameraReturnDuration, catalog.CameraReturnEase, cancellation);
        }
        finally
        {
            IsFocused = false;
        }
    }

    /// <summary>Cuts home, if the view is not there.</summary>
    public void ResetToIdleImmediately()
    {
        if (IsFocused)
            Cameras?.EndUpgradeFocus();

        IsFocused = false;
    }

    /// <summary>On the whirlix the new part; the launcher is seen as a whole.</summary>
    private static Transform? TargetOf(UpgradePresentationContext upgrade) =>
        upgrade.DeviceKind == UpgradeableDeviceKind.Spinner ? upgrade.FocusSlotAnchor ?? upgrade.DeviceRoot : upgrade.DeviceRoot;
}
