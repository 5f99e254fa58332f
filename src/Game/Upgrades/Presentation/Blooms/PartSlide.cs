/*
 * Changes parts without a bloom; MilestonePartApplier falls back on it when the device has no
 * bloom settings or no plan. ShowAsync empties the removed slots, fills the added ones, then waits
 * until their parts have slid in and thrown sparks.
 */
using Engine.Motion;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The plain way: old parts shrink away one after another, then all new ones slide into their slots together.</summary>
internal sealed class PartSlide(UpgradePresentationContext upgrade, UpgradePresentationCatalogSO catalog) : PartChange(upgrade)
{
    protected override async Task ShowAsync()
    {
        foreach (var slot in Upgrade.ChangeSet.RemovedSlots)
        {
            if (FindPart(slot) is not { } part)
                continue;

            await Play(part.Model.ScaleTo(0, catalog.RemoveDuration).WithEase(Ease.InBack));
            TakeOff(part);
        }

        // Of those that share a slot only the last stays.
        foreach (var slot in Upgrade.ChangeSet.AddedSlots)
            PutOn(slot);

        // Parts that stay on the device are filtered out and don't move.
        await Task.WhenAll([.. Parts.Where(part => Upgrade.ChangeSet.AddedSlots.Contains(part.SlotIndex)).Select(SlideIn)]);
    }

    protected override void Finish(CancellationToken token)
    {
        // Without a focus part the base's ending is left out.
        if (Upgrade.FocusPart is not null)
            base.Finish(token);
    }

    private Task SlideIn(ShownPart part)
    {
        var offset = Upgrade.Profile.Slots[part.SlotIndex].SnapInLocalOffset;
        // Zero in the profile stands for no offset of its own. The catalogue's default then starts
        // the part 0.15 above its rest and -0.1 along Z.
        part.Model.LocalPosition = part.Rest + (offset == Vector3.Zero ? catalog.DefaultSnapInLocalOffset : offset);
        part.Model.LocalScale = Vector3.One;
        return Task.WhenAll(
            Play(part.Model.MoveLocalTo(part.Rest, catalog.SnapInDuration).WithEase(Ease.OutBack)),
            ThrowSparks(part));
    }

    private async Task ThrowSparks(ShownPart part)
    {
        // With the other timing PartParticleStep throws them.
        if (catalog.MilestoneParticleTiming != MilestoneParticleTiming.OnPartPlaced)
            return;

        // Counted from the start of the slide: 0.45 s with a lead of 0.2 s would burst after 0.25
        // s.
        await Pause(catalog.SnapInDuration - catalog.OnPartPlacedParticleLeadSeconds);
        Burst(part.WorldPlace(part.Rest), part.Model.Rotation, part.SlotIndex);
    }
}
