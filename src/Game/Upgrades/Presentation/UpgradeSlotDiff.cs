using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>What changes on a device between two upgrade levels, as indices of profile rows in ascending order.</summary>
public sealed record UpgradeSlotChangeSet(IReadOnlyList<int> AddedSlots, IReadOnlyList<int> RemovedSlots)
{
    /// <summary>The new part that counts most: the last one. -1 when there is none.</summary>
    public int FocusSlotIndex => AddedSlots.Count > 0 ? AddedSlots[^1] : -1;

    public bool HasChanges => AddedSlots.Count + RemovedSlots.Count > 0;
}

public static class UpgradeSlotDiff
{
    public static UpgradeSlotChangeSet Compute(UpgradeablePartsProfileSO profile, int previousLevel, int newLevel)
    {
        var (before, after) = (profile.SelectActiveSlots(previousLevel), profile.SelectActiveSlots(newLevel));
        return new UpgradeSlotChangeSet([.. after.Except(before)], [.. before.Except(after)]);
    }
}
