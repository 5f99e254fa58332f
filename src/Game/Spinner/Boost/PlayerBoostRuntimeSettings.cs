namespace Kestrun.Whirlix;

/// <summary>One boost, as the player's upgrades make it.</summary>
public readonly record struct PlayerBoostRuntimeSettings(
    int UpgradeLevel, float SpeedBonusKmh, float DurationSeconds, bool AllowExceedMaxSpeedCap)
{
    public bool IsValid => SpeedBonusKmh > 0 && DurationSeconds > 0;
}
