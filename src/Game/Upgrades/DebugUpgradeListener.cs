using Game.Economy;
using Scriptables;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Buys upgrades for test tools, and in test mode tells them what the next ones cost.</summary>
public sealed class DebugUpgradeListener : IDisposable
{
    private static readonly (TestUpgradeTypes Test, ThreeButtonUpgradeType Type)[] Upgrades =
    [
        (TestUpgradeTypes.Sling, ThreeButtonUpgradeType.LAUNCHER),
        (TestUpgradeTypes.TopSpeed, ThreeButtonUpgradeType.SPINNER),
        (TestUpgradeTypes.Acceleration, ThreeButtonUpgradeType.INCOME),
    ];

    private readonly UpgradeSales sales;
    private readonly GameSetttingsSO settings;

    public DebugUpgradeListener(UpgradeSales sales, GameSetttingsSO settings)
    {
        (this.sales, this.settings) = (sales, settings);
        GameEvents.DebugUpgradeRequested += Buy;
        sales.Changed += TellPrices;
    }

    public static ThreeButtonUpgradeType TypeOf(TestUpgradeTypes upgrade) => Upgrades.First(row => row.Test == upgrade).Type;

    public void Dispose()
    {
        GameEvents.DebugUpgradeRequested -= Buy;
        sales.Changed -= TellPrices;
    }

    private void Buy(TestUpgradeTypes wanted) => sales.TryBuy(TypeOf(wanted));

    private void TellPrices()
    {
        if (!settings.IsTestMode)
            return;

        foreach (var (test, type) in Upgrades)
            GameEvents.DebugUpgradeApplied.Raise(test, sales.PriceOf(type));
    }
}
