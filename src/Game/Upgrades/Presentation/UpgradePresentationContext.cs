using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

public enum UpgradePresentationKind
{
    /// <summary>The device wears what it wore before.</summary>
    Minor = 0,

    /// <summary>Parts come or go.</summary>
    MilestoneVisual = 1,
}

/// <summary>An upgrade of a device, for all who take part in showing it.</summary>
/// <param name="Shell">Null when the device is not in the world.</param>
public sealed record UpgradePresentationContext(
    UpgradeableDeviceKind DeviceKind, int PreviousLevel, int NewLevel, UpgradeablePartsProfileSO Profile, UpgradeableShellVisuals? Shell)
{
    public UpgradeSlotChangeSet ChangeSet { get; } = UpgradeSlotDiff.Compute(Profile, PreviousLevel, NewLevel);

    public UpgradePresentationKind Kind =>
        ChangeSet.HasChanges ? UpgradePresentationKind.MilestoneVisual : UpgradePresentationKind.Minor;

    /// <summary>The new part that is shown and named, if there is one.</summary>
    public UpgradeablePartSlotEntry? FocusPart => ChangeSet.FocusSlotIndex < 0 ? null : Profile.Slots[ChangeSet.FocusSlotIndex];

    public Transform? FocusSlotAnchor => FocusPart is { } part ? Shell.OrNull()?.FindSlot(part.Slot) : null;

    /// <summary>What shakes and swells: all that is seen of the device, and nothing that physics knows.</summary>
    public Transform? FeedbackTarget => Shell.OrNull() is { } shell ? FeedbackTargetOf(shell) : null;

    public static Transform? FeedbackTargetOf(UpgradeableDeviceKind device, GameWorld world) =>
        UpgradeableShellVisuals.Find(world, device) is { } shell ? FeedbackTargetOf(shell) : null;

    /// <summary>Null for upgrades without a device, which nobody shows.</summary>
    public static UpgradePresentationContext? Of(
        ThreeButtonUpgradeType type, int previousLevel, int newLevel, IUpgradeablePartsProfileProvider profiles, GameWorld world)
    {
        return type switch
        {
            ThreeButtonUpgradeType.LAUNCHER => Of(UpgradeableDeviceKind.Launcher, profiles.GetLauncherProfile()),
            ThreeButtonUpgradeType.SPINNER => Of(UpgradeableDeviceKind.Spinner, profiles.GetSpinnerProfile()),
            _ => null,
        };

        UpgradePresentationContext Of(UpgradeableDeviceKind device, UpgradeablePartsProfileSO profile)
        {
            // Whoever tests a level sees with each upgrade what that level brings.
            var tested = Math.Max(profile.TestUpgradeLevel, 0);
            var (from, to) = profile.TestUpgradeLevelActive ? (Math.Max(tested - 1, 0), tested) : (previousLevel, newLevel);
            return new UpgradePresentationContext(device, from, to, profile, UpgradeableShellVisuals.Find(world, device));
        }
    }

    private static Transform FeedbackTargetOf(UpgradeableShellVisuals shell) =>
        shell.DeviceKind == UpgradeableDeviceKind.Spinner && CurrentWhirlix.Instance.Controller is { } whirlix
            ? whirlix.GetMotionOffsetPivot()
            : shell.Transform;
}
