namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// How a device gets its new parts in full view. The view, the name and the moment in which the device swells have their fixed places;
/// what happens in between is up to the catalogue.
/// </summary>
public sealed class MilestoneScene(
    GameWorld world,
    UpgradePresentationCatalogSO catalog,
    UpgradeFeedbackStepRegistry steps,
    PresentationStage stage,
    UpgradePresentationCameraDirector view)
{
    private static readonly UpgradeFeedbackStepKind[] ImpactSteps =
        [UpgradeFeedbackStepKind.MilestoneScalePunch, UpgradeFeedbackStepKind.PartParticle];
    private static readonly UpgradeFeedbackStepKind[] OutroSteps =
        [UpgradeFeedbackStepKind.CameraReturn, UpgradeFeedbackStepKind.PartNameOverlayHide];

    private static readonly UpgradeFeedbackStepKind[] StepsWithFixedPlace =
        [UpgradeFeedbackStepKind.CameraFocus, .. ImpactSteps, UpgradeFeedbackStepKind.PartNameOverlay, .. OutroSteps];

    /// <summary>Never fails: the device wears its parts also when they can't be shown.</summary>
    public async Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        try
        {
            await Task.WhenAll(
                stage.SetAsync(upgrade.DeviceKind, cancellation),
                steps.PlayInTurnAsync([UpgradeFeedbackStepKind.CameraFocus], upgrade, cancellation));
            await steps.PlayInTurnAsync(catalog.MilestoneSteps.Where(static step => !StepsWithFixedPlace.Contains(step)), upgrade, cancellation);
            await steps.PlayTogetherAsync(ImpactSteps.Intersect(catalog.MilestoneSteps), upgrade, cancellation);
            await steps.PlayInTurnAsync([UpgradeFeedbackStepKind.PartNameOverlay], upgrade, cancellation);
            await Task.WhenAll(
                stage.BringBackAsync(upgrade.DeviceKind, cancellation),
                steps.PlayTogetherAsync(OutroSteps, upgrade, cancellation));
        }
        catch (Exception exception) when (exception is OperationCanceledException or MissingObjectException)
        {
            // A pull or another level has ended it.
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, "[Upgrades] A new part can't be shown; the device just wears it.");
        }
        finally
        {
            Clear();
        }
    }

    /// <summary>Devices, view and name are as if nothing had been shown.</summary>
    public void Clear()
    {
        stage.Clear();
        view.ResetToIdleImmediately();
        world.FindFirst<UpgradePartNameOverlayPresenter>()?.ResetToHidden();
    }
}
