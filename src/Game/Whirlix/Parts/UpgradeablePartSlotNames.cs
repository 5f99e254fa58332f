namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Where a whirlix wears its parts.</summary>
public enum SpinnerPartSlotKind
{
    Pin,
    Base,
    Core,
    Disk,
    Walls,
    Blades,
    Wing1,
    BitChip,
    Wing2,
    Wing3,
    Wing4,
    Booster,
}

/// <summary>The same for a launcher.</summary>
public enum LauncherPartSlotKind
{
    Bot,
    Pin,
    Front,
    Left,
    Right,
    Rear,
    Top,
    Pin1,
    Pin2,
    Pin3,
    Pin4,
    Pin5,
    Pin6,
    Pin7,
    Base,
}

/// <summary>Which slots the devices have, and how these are called in their models.</summary>
public static class UpgradeablePartSlotNames
{
    private const string Prefix = "Slot_";

    public static IReadOnlyList<SpinnerPartSlotKind> SpinnerSlotOrder { get; } = Enum.GetValues<SpinnerPartSlotKind>();

    /// <summary>From the ground up.</summary>
    public static IReadOnlyList<LauncherPartSlotKind> LauncherSlotOrder { get; } =
        [LauncherPartSlotKind.Base, LauncherPartSlotKind.Pin, .. Enum.GetValues<LauncherPartSlotKind>().Where(static slot => !IsCoreSlot(slot))];

    public static int GetSlotCount(UpgradeableDeviceKind device) =>
        device == UpgradeableDeviceKind.Launcher ? LauncherSlotOrder.Count : SpinnerSlotOrder.Count;

    /// <summary>No device is whole without these.</summary>
    public static bool IsCoreSlot(SpinnerPartSlotKind slot) => slot is SpinnerPartSlotKind.Pin or SpinnerPartSlotKind.Base;

    /// <inheritdoc cref="IsCoreSlot(SpinnerPartSlotKind)"/>
    public static bool IsCoreSlot(LauncherPartSlotKind slot) => slot is LauncherPartSlotKind.Pin or LauncherPartSlotKind.Base;

    /// <param name="slot">As profiles name it.</param>
    public static string ToSlotObjectName(string slot) => Prefix + slot;

    public static string ToSlotObjectName(SpinnerPartSlotKind slot) => ToSlotObjectName($"{slot}");

    public static string ToSlotObjectName(LauncherPartSlotKind slot) => ToSlotObjectName($"{slot}");

    /// <summary>False for objects that are no slot.</summary>
    public static bool TryParseSlotObjectName(string name, out string slot)
    {
        slot = name.StartsWith(Prefix, StringComparison.Ordinal) ? name[Prefix.Length..] : "";
        return slot.Length > 0;
    }
}
