using Autofac;
using Managers.Installer;

namespace Game.Economy;

/// <summary>All prices in diamonds that rise with each purchase.</summary>
public static class UpgradeCounters
{
    /// <summary>Lets them start again from 1.</summary>
    public static void ResetAll()
    {
        ManagerInstaller.MainContainer?.ResolveOptional<ThreeButtonDiamondCounter>()?.ResetAll();
        ManagerInstaller.MainContainer?.ResolveOptional<BoosterUpgradeCounter>()?.Reset();
    }
}
