using BrenvicV3;
using Game.Economy;
using QuarletSDK.ParameterSystem;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Reports every upgrade that players get, and what they pay in diamonds.</summary>
public sealed class UpgradeAnalyticsListener : IDisposable
{
    private readonly UpgradeSales sales;
    private readonly UpgradeAnalyticsValues values;

    public UpgradeAnalyticsListener(UpgradeSales sales, UpgradeAnalyticsValues values)
    {
        (this.sales, this.values) = (sales, values);
        sales.Upgraded += Report;
    }

    public void Dispose() => sales.Upgraded -= Report;

    private static (string Name, string Product) NamesOf(ThreeButtonUpgradeType type) => type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => ("launcher", "threeButtonDiamondLauncher"),
        ThreeButtonUpgradeType.SPINNER => ("spinner", "threeButtonDiamondSpinner"),
        ThreeButtonUpgradeType.INCOME => ("income", "threeButtonDiamondIncome"),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such upgrade."),
    };

    private void Report(UpgradeStep step)
    {
        var (name, product) = NamesOf(step.Type);
        if (step.Diamonds > 0)
        {
            (values.Product.Value, values.Screen.Value) = (product, "idleUpgrade");
            (values.Currency.Value, values.Spent.Value) = ("gold", step.Diamonds);
            BrenvicAPI.TrackEvent("transComp");
        }

        (values.Upgrade.Value, values.NewLevel.Value) = (name, step.NewLevel);
        BrenvicAPI.TrackEvent("btn3Upg");
    }
}

/// <summary>What travels with the reports.</summary>
public sealed record UpgradeAnalyticsValues(
    GenericParameter<string> Upgrade,
    GenericParameter<int> NewLevel,
    GenericParameter<string> Product,
    GenericParameter<string> Screen,
    GenericParameter<string> Currency,
    GenericParameter<float> Spent);
