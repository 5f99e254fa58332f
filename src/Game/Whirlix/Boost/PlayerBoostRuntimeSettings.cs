namespace Kestrun.Whirlix;

/// <summary>One boost, as the player's upgrades make it.</summary>
public readonly record struct PlayerBoostRuntimeSettings(float SpeedBonusKmh, float DurationSeconds)
{
    public bool IsValid => SpeedBonusKmh > 0 && DurationSeconds > 0;
}
