namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The device takes on its new parts.</summary>
public sealed class PartSnapInStep(MilestonePartApplier parts) : UpgradeFeedbackStep(UpgradeFeedbackStepKind.PartSnapIn)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation) =>
        parts.ApplyMilestoneAsync(upgrade, cancellation);
}

/// <summary>Sparks at the new part, unless they have flown already when it arrived.</summary>
public sealed class PartParticleStep(GameWorld world, UpgradePresentationCatalogSO catalog)
    : UpgradeFeedbackStep(UpgradeFeedbackStepKind.PartParticle)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (catalog.MilestoneParticleTiming == MilestoneParticleTiming.WithScalePunch && upgrade.FocusSlotAnchor is { } slot)
            world.FindFirst<MilestoneParticleSpawner>()?.SpawnAt(slot.Position, slot.Rotation, upgrade.FocusPart!);

        return Task.CompletedTask;
    }
}
