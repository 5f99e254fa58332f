using Engine.Localization;
using Localization;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Names the part that an upgrade brings.</summary>
public interface IUpgradePartDisplayNames
{
    /// <summary>In the player's language; empty when the upgrade brings none.</summary>
    string GetDisplayName(UpgradePresentationContext upgrade);
}

public sealed class UpgradePartDisplayNames(Texts texts) : IUpgradePartDisplayNames
{
    public string GetDisplayName(UpgradePresentationContext upgrade)
    {
        if (upgrade.FocusPart is not { } part)
            return "";

        var level = upgrade.Profile.GetSlotUnlockLevel(upgrade.ChangeSet.FocusSlotIndex);
        return texts.Find($"Upgradeable/{upgrade.DeviceKind}{upgrade.Profile.Id}_{level}")?.ToUpperLocalized() ?? HumanizePartName(part.Part);
    }

    /// <summary>For parts that nobody has named yet: "whirlix/Spinner_Sun_Blade" is a Sun Blade.</summary>
    public static string HumanizePartName(string model) =>
        model[(model.LastIndexOf('/') + 1)..].Replace('_', ' ').Replace("Launcher ", "").Replace("Spinner ", "");
}
