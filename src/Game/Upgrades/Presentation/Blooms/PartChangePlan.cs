using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>How a milestone is shown: one part takes the place of another, or new ones come one after another.</summary>
/// <param name="OutgoingSlotIndex">-1 when nothing leaves.</param>
/// <param name="IncomingSlotIndices">The one that ends the scene comes first.</param>
internal sealed record PartChangePlan(int OutgoingSlotIndex, IReadOnlyList<int> IncomingSlotIndices)
{
    public int FocusSlotIndex => IncomingSlotIndices[0];

    /// <summary>Null when parts only leave.</summary>
    public static PartChangePlan? Of(UpgradePresentationContext upgrade)
    {
        var change = upgrade.ChangeSet;
        if (FindSwap(upgrade.Profile.Slots, change) is { } swap)
            return new PartChangePlan(swap.Outgoing, [swap.Incoming]);

        var focus = change.FocusSlotIndex;
        return focus < 0 ? null : new PartChangePlan(-1, [focus, .. change.AddedSlots.Where(slot => slot != focus)]);
    }

    private static (int Outgoing, int Incoming)? FindSwap(IReadOnlyList<UpgradeablePartSlotEntry> slots, UpgradeSlotChangeSet change)
    {
        foreach (var outgoing in change.RemovedSlots)
        {
            foreach (var incoming in change.AddedSlots)
            {
                if (slots[outgoing].ExclusiveGroup is { Length: > 0 } group && slots[incoming].ExclusiveGroup == group)
                    return (outgoing, incoming);
            }
        }

        return null;
    }
}
