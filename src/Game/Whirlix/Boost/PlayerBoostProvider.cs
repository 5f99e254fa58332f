using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>The boost that the player has bought on this level, by the designers' table.</summary>
/// <param name="bought">0 before the first purchase.</param>
public sealed class PlayerBoostProvider(LevelSettingsSO levels, [Inject("BoosterUpgradeLevel")] GenericParameter<int> bought) : IPlayerBoostProvider
{
    public PlayerBoostRuntimeSettings? GetBoost(bool evenIfLocked) =>
        levels.TryGetBoosterSettings(Math.Max(bought.Value, evenIfLocked ? 1 : 0), out var row)
            ? new PlayerBoostRuntimeSettings(row.Power, row.Duration)
            : null;
}
