namespace Game.Economy;

/// <summary>Every wrench that an upgrade earns doubles its factor on the hub. The generator boost is worth all of them together.</summary>
public sealed class UpgradeFactors : IDisposable
{
    private const int MostDoublings = 30;

    private readonly UpgradeSales sales;

    public UpgradeFactors(UpgradeSales sales)
    {
        this.sales = sales;
        sales.Changed += Tell;
        Tell();
    }

    public static int At(int level, int levelsPerWrench) =>
        levelsPerWrench > 0 ? 1 << Math.Clamp(level / levelsPerWrench, 0, MostDoublings) : 1;

    public void Dispose() => sales.Changed -= Tell;

    private void Tell()
    {
        GameEvents.LauncherUpgradeFactor = FactorOf(ThreeButtonUpgradeType.LAUNCHER);
        GameEvents.WhirlixUpgradeFactor = FactorOf(ThreeButtonUpgradeType.SPINNER);
        GameEvents.IncomeUpgradeFactor = FactorOf(ThreeButtonUpgradeType.INCOME);
    }

    private int FactorOf(ThreeButtonUpgradeType type) => At(Math.Min(sales.LevelOf(type), sales.MaxLevel), sales.LevelsPerWrench);
}
