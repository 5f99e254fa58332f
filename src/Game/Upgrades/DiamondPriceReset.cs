using Game.Economy;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>After a run, prices in diamonds start again from 1.</summary>
public sealed class DiamondPriceReset : IDisposable
{
    private readonly ThreeButtonDiamondCounter upgrades;
    private readonly BoosterUpgradeCounter booster;
    private readonly CurrentWhirlix whirlix = CurrentWhirlix.Instance;

    public DiamondPriceReset(ThreeButtonDiamondCounter upgrades, BoosterUpgradeCounter booster)
    {
        (this.upgrades, this.booster) = (upgrades, booster);
        whirlix.RunReset += StartAgain;
    }

    public void Dispose() => whirlix.RunReset -= StartAgain;

    private void StartAgain()
    {
        upgrades.ResetAll();
        booster.Reset();
    }
}
