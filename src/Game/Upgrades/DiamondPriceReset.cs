using Game.Economy;
using Kestrun.Whirlix;

namespace Game.Upgrades;

/// <summary>After a run, prices in diamonds start again from 1.</summary>
public sealed class DiamondPriceReset : IDisposable
{
    private readonly CurrentWhirlix whirlix = CurrentWhirlix.Instance;
    private bool hasRun;

    public DiamondPriceReset() => whirlix.PhaseChanged += Follow;

    public void Dispose() => whirlix.PhaseChanged -= Follow;

    private void Follow(WhirlixPhase phase)
    {
        hasRun |= phase == WhirlixPhase.Spinning;
        // Taking aim and turning back is no run.
        if (phase != WhirlixPhase.Upgrade || !hasRun)
            return;

        hasRun = false;
        UpgradeCounters.ResetAll();
    }
}
