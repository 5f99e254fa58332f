using Engine.Content;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>The devices of levels that name none of their own, and what they wear there.</summary>
[SettingsFile("WhirlixSettings/ActiveDeviceSettings", IsOptional = true)]
public sealed record UpgradeableActiveDeviceSettingsSO
{
    public string SpinnerContainerKey { get; init; } = WhirlixSpawnRequest.StandardWhirlix.ContainerKey;

    public string SpinnerAssetKey { get; init; } = WhirlixSpawnRequest.StandardWhirlix.AssetKey;

    public string LauncherContainerKey { get; init; } = WhirlixSpawnRequest.StandardLauncher.ContainerKey;

    public string LauncherAssetKey { get; init; } = WhirlixSpawnRequest.StandardLauncher.AssetKey;

    /// <summary>Settings path, like the next; empty for the game's standard one.</summary>
    public string SpinnerPartsProfile { get; init; } = "";

    public string LauncherPartsProfile { get; init; } = "";
}
