using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>The player has a boost that adds 36 km/h.</summary>
internal sealed class OneBoost(float seconds = 2) : IPlayerBoostProvider
{
    public PlayerBoostRuntimeSettings? GetBoost(bool evenIfLocked) => new(36, seconds);
}
