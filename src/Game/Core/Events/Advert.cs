namespace Game.Core;

/// <summary>What adverts are shown for, named as the analytics know them.</summary>
public enum Advert
{
    // Between two screens
    whirlix_run_end_inter,
    whirlix_level_complete_inter,

    // Asked for by the player
    rwIdleIncomex2,
    rwBtn3UpgLauncher,
    rwBtn3UpgSpinner,
    rwBtn3UpgIncome,
    rwOutOfFuel,
    rwKeepPlyFuel,
    rwShopGold,
    rwShopCarChest,
    rwShopDriverChest,
    rwShopDiamond,
    rwShopEnergy,
    rwStopTripleIt,
    rwStopTripleItMulti,
    rwStopTripleItX6,
    rwChestTripleIt,
}
