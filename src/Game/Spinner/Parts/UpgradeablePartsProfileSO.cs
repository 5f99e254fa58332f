using Engine.Content;

namespace Kestrun.Whirlix.UpgradeableParts;

public enum UpgradeableDeviceKind
{
    Spinner = 0,
    Launcher = 1,
}

/// <summary>A part of a device: which model sits in which slot, and from which upgrade on.</summary>
public sealed record UpgradeablePartSlotEntry
{
    /// <summary>The name of the slot's place in the shell, without "Slot_" before it.</summary>
    public required string Slot { get; init; }

    /// <summary>The model, as in "whirlix/Spinner_Steel_Pin".</summary>
    public required string Part { get; init; }

    public int UnlockLevel { get; init; }

    /// <summary>Of all parts that share a group, only the newest is worn.</summary>
    public string ExclusiveGroup { get; init; } = "";

    /// <summary>Where the part comes from when it slides into its slot, seen from there; zero for where all come from.</summary>
    public Vector3 SnapInLocalOffset { get; init; }

    /// <summary>The burst in which players get the part, as in "WhirlixSettings/Standard_MilestoneBurst"; empty for that of all parts.</summary>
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

    /// <summary>The indices of the rows whose parts the device wears at a level.</summary>
    public IReadOnlySet<int> SelectActiveSlots(int upgradeLevel)
    {
        var active = new SortedSet<int>();
        var newestOf = new Dictionary<string, int>();
        for (var index = 0; index < Slots.Count; index++)
        {
            if (Slots[index].UnlockLevel > upgradeLevel)
                continue;

            var group = Slots[index].ExclusiveGroup;
            if (group.Length == 0)
                active.Add(index);
            else if (!newestOf.TryGetValue(group, out var newest) || Slots[index].UnlockLevel >= Slots[newest].UnlockLevel)
                newestOf[group] = index;
        }

        active.UnionWith(newestOf.Values);
        return active;
    }
}
