namespace Kestrun.Whirlix;

/// <summary>Knows what the player's booster upgrades are worth on this level.</summary>
public interface IPlayerBoostProvider
{
    /// <param name="evenIfLocked">Answers with the first level's boost when none was bought, for developers.</param>
    PlayerBoostRuntimeSettings? GetBoost(bool evenIfLocked);
}
