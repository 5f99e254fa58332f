/*
 * Steps for the camera and for the name of the new part. MilestoneScene plays the focus first, the
 * name after the impact, and the camera's return together with the hiding of the name. The name
 * step leaves its label visible, so the hide step or the scene's Clear has to follow.
 */
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

public sealed class CameraFocusStep(UpgradePresentationCameraDirector view) : UpgradeFeedbackStep(UpgradeFeedbackStepKind.CameraFocus)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation) =>
        view.FocusOnSlotAsync(upgrade, cancellation);
}

public sealed class CameraReturnStep(UpgradePresentationCameraDirector view) : UpgradeFeedbackStep(UpgradeFeedbackStepKind.CameraReturn)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation) => view.ReturnToIdleFramingAsync(cancellation);
}

/// <summary>Names the new part, and leaves time to read that.</summary>
public sealed class PartNameOverlayStep(GameWorld world, IUpgradePartDisplayNames names, UpgradePresentationCatalogSO catalog)
    : UpgradeFeedbackStep(UpgradeFeedbackStepKind.PartNameOverlay)
{
    public override async Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        // With no name or no label there is neither sound nor wait, and the scene goes straight on
        // to its end.
        if (names.GetDisplayName(upgrade) is not { Length: > 0 } name || world.FindFirst<UpgradePartNameOverlayPresenter>() is not { } label)
            return;

        SoundService.Play(SoundPresetId.PartName);
        await label.FadeInAsync(name, cancellation);
        // Keeps the scene from its outro while the name is read. If cancelled here, the hide step
        // isn't reached and Clear hides the label.
        await world.Tasks.Delay(catalog.NameOverlayDuration, ClockKind.Game, cancellation);
    }
}

public sealed class PartNameOverlayHideStep(GameWorld world) : UpgradeFeedbackStep(UpgradeFeedbackStepKind.PartNameOverlayHide)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation) =>
        world.FindFirst<UpgradePartNameOverlayPresenter>()?.FadeOutAsync(cancellation) ?? Task.CompletedTask;
}
