using Engine.Content;

namespace Kestrun.Whirlix.UpgradeableParts;

public enum UpgradeableDeviceKind
{
    Spinner = 0,
    Launcher = 1,
}

/// <summary>How a row of a profile says when its part comes.</summary>
public enum UpgradeablePartSlotUnlockRule
{
    UnlockedAtStart = 0,

    /// <summary>At its own <see cref="UpgradeablePartSlotEntry.UnlockLevel"/>.</summary>
    UnlockAtLevel = 1,

    /// <summary>By its place in the list: after the first rows, one comes every few levels.</summary>
    MilestoneFromIndex = 2,
}

/// <summary>A part of a device: which model sits in which slot, and from which upgrade on.</summary>
public sealed record UpgradeablePartSlotEntry
{
    /// <summary>The name of the slot's place in the shell, without "Slot_" before it.</summary>
    public required string Slot { get; init; }

    /// <summary>The model, as in "whirlix/Spinner_Steel_Pin".</summary>
    public required string Part { get; init; }

    public UpgradeablePartSlotUnlockRule UnlockRule { get; init; } = UpgradeablePartSlotUnlockRule.UnlockAtLevel;

    /// <summary>For the rule <see cref="UpgradeablePartSlotUnlockRule.UnlockAtLevel"/>.</summary>
    public int UnlockLevel { get; init; }

    /// <summary>Of all parts that share a group, only the newest is worn. Blanks around its name don't count.</summary>
    public string ExclusiveGroup { get; init => field = value.Trim(); } = "";

    /// <summary>Where the part comes from when it slides into its slot, seen from there; zero for where all come from.</summary>
    public Vector3 SnapInLocalOffset { get; init; }

    /// <summary>The burst in which players get the part, as in "WhirlixSettings/Golden_MilestoneBurst"; empty for that of all parts.</summary>
    public string PresentationParticle { get; init; } = "";
}

/// <summary>What a device wears at each upgrade level. A row's place in the list is its slot index.</summary>
[SettingsFile("WhirlixSettings/*_UpgradeableParts")]
public sealed record UpgradeablePartsProfileSO
{
    public UpgradeableDeviceKind DeviceKind { get; init; }

    /// <summary>Tells profiles apart in the texts that name their parts.</summary>
    public int Id { get; init; }

    public IReadOnlyList<UpgradeablePartSlotEntry> Slots { get; init; } = [];

    /// <summary>Upgrade levels from one part to the next, for <see cref="UpgradeablePartSlotUnlockRule.MilestoneFromIndex"/>.</summary>
    public int UnlockInterval { get; init; } = 5;

    /// <summary>How many rows at the top of the list are worn from the start by that rule.</summary>
    public int StartUnlockedSlotCount { get; init; } = 2;

    /// <summary>Lets designers see the device at <see cref="TestUpgradeLevel"/>, whatever the player has bought.</summary>
    public bool TestUpgradeLevelActive { get; init; }

    public int TestUpgradeLevel { get; init; }

    /// <summary>The upgrade level that brings the part of a row; -1 when there is no such row.</summary>
    public int GetSlotUnlockLevel(int slotIndex)
    {
        if (slotIndex < 0 || slotIndex >= Slots.Count)
            return -1;

        return Slots[slotIndex].UnlockRule switch
        {
            UpgradeablePartSlotUnlockRule.UnlockedAtStart => 0,
            UpgradeablePartSlotUnlockRule.MilestoneFromIndex when slotIndex < StartUnlockedSlotCount => 0,
            UpgradeablePartSlotUnlockRule.MilestoneFromIndex =>
                (slotIndex - Math.Max(StartUnlockedSlotCount, 0)) * Math.Max(UnlockInterval, 1),
            _ => Slots[slotIndex].UnlockLevel,
        };
    }

    public bool IsSlotUnlockedAtLevel(int slotIndex, int upgradeLevel) =>
        slotIndex >= 0 && slotIndex < Slots.Count && upgradeLevel >= GetSlotUnlockLevel(slotIndex);

    /// <summary>Unlocked, and not replaced by a newer part of its group.</summary>
    public bool IsSlotActiveAtLevel(int slotIndex, int upgradeLevel) => SelectActiveSlots(upgradeLevel).Contains(slotIndex);

    /// <summary>The indices of the rows whose parts the device wears at a level.</summary>
    public IReadOnlySet<int> SelectActiveSlots(int upgradeLevel)
    {
        var active = new SortedSet<int>();
        var newestOf = new Dictionary<string, int>();
        for (var index = 0; index < Slots.Count; index++)
        {
            if (!IsSlotUnlockedAtLevel(index, upgradeLevel))
                continue;

            var group = Slots[index].ExclusiveGroup;
            if (group.Length == 0)
                active.Add(index);
            else if (!newestOf.TryGetValue(group, out var newest) || GetSlotUnlockLevel(index) >= GetSlotUnlockLevel(newest))
                newestOf[group] = index;
        }

        active.UnionWith(newestOf.Values);
        return active;
    }
}
