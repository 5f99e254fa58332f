using Game.Economy;
using Kestrun.Whirlix;
using Managers.Ads;

namespace Game.Interruptions;

/// <summary>Tells when the launcher waits and nothing else wants the player's attention: the time for a tutorial or a message.</summary>
public sealed class IdlePause(UpgradeSales upgrades)
{
    public bool IsNow => GameEvents.IsIdleScreenFree && !GameEvents.IsTransitionShowing && !AdService.IsShowing && !upgrades.IsLocked
        && CurrentWhirlix.Instance.Phase == WhirlixPhase.Upgrade;
}
