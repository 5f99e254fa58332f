/*
 * Turns the upgrade events of two sales sources into analytics, from construction until Dispose. A
 * step from UpgradeSales gives a purchase report if it cost diamonds, then an event for the
 * upgrade itself, and one more if it was a present. A booster upgrade takes a shorter path, with a
 * purchase report and a single event.
 */
using BrenvicV3;
using Game.Economy;
using Game.Services;
using QuarletSDK.ParameterSystem;

namespace Game.Upgrades;

/// <summary>Reports every upgrade that players get, and what they pay in diamonds.</summary>
public sealed class UpgradeAnalyticsListener : IDisposable
{
    /// <summary>Where all of them are for sale.</summary>
    private const string Screen = "idleUpgrade";

    private readonly UpgradeSales sales;
    private readonly BoosterSales booster;
    private readonly PurchaseReports purchases;
    private readonly GenericParameter<string> upgrade;
    private readonly GenericParameter<int> newLevel;

    /// <param name="upgrade">Travels with the report, as does <paramref name="newLevel"/>.</param>
    public UpgradeAnalyticsListener(
        UpgradeSales sales,
        BoosterSales booster,
        PurchaseReports purchases,
        [Inject("threeButtonUpgradeName")] GenericParameter<string> upgrade,
        [Inject("threeButtonUpgradeNewLevel")] GenericParameter<int> newLevel)
    {
        (this.sales, this.booster, this.purchases, this.upgrade, this.newLevel) = (sales, booster, purchases, upgrade, newLevel);
        sales.Upgraded += Report;
        booster.Upgraded += ReportBooster;
    }

    public void Dispose()
    {
        sales.Upgraded -= Report;
        booster.Upgraded -= ReportBooster;
    }

    private static (string Name, string Product) NamesOf(ThreeButtonUpgradeType type) => type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => ("launcher", "threeButtonDiamondLauncher"),
        ThreeButtonUpgradeType.SPINNER => ("spinner", "threeButtonDiamondSpinner"),
        ThreeButtonUpgradeType.INCOME => ("income", "threeButtonDiamondIncome"),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such upgrade."),
    };

    private void Report(UpgradeStep step)
    {
        // An unknown type throws here, before anything has been reported, so a new upgrade type
        // needs its names in NamesOf first.
        var (name, product) = NamesOf(step.Type);
        if (step.Diamonds > 0)
            purchases.Report(product, Screen, step.Diamonds);

        (upgrade.Value, newLevel.Value) = (name, step.NewLevel);
        // Name and level must be set before this call, or the event would go out with those of the
        // previous upgrade. A spinner step to level 3 sends "spinner" and 3.
        BrenvicAPI.TrackEvent("btn3Upg");
        if (step.IsPresent)
            BrenvicAPI.TrackEvent("btn3UpgRw");
    }

    private void ReportBooster(int diamonds)
    {
        purchases.Report("boosterUpgradeDiamond", Screen, diamonds);
        BrenvicAPI.TrackEvent("boosterUpg");
    }
}
