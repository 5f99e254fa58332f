using Engine.Content;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>How upgrades are shown on their devices.</summary>
[SettingsFile("WhirlixSettings/UpgradePresentationCatalog")]
public sealed record UpgradePresentationCatalogSO
{
    /// <summary>With every upgrade the device swells for a moment.</summary>
    public float PunchPeakScale { get; init; } = 1.04f;

    public float PunchUpSeconds { get; init; } = 0.08f;

    public float PunchDownSeconds { get; init; } = 0.1f;
}
