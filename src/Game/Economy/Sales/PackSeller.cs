using Game.UI;
using IAP;
using UI.Animation.Currency;

namespace Game.Economy;

/// <summary>Sells a reward on its row for diamonds, and lets it fly to the counter of the screen.</summary>
public sealed class PackSeller : Component
{
    /// <summary>The energy or the coins are on their way by then, so whoever clicks again wants more of them.</summary>
    internal const double DoubleClickSeconds = 0.5;

    private double nextSale;

    [Inject]
    public RewardSales Sales { get; set; } = null!;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    public required PackRow Row { get; init; }

    public required IAPReward Reward { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    /// <summary>The screen in reports of purchases.</summary>
    public required string SoldOn { get; init; }

    protected override void OnCreated() => Row.Button.Clicked += Buy;

    protected override void OnEnabled()
    {
        Wallet.Diamonds.Changed += ShowPrice;
        ShowPrice();
    }

    protected override void OnDisabled() => Wallet.Diamonds.Changed -= ShowPrice;

    private void ShowPrice() => Row.Price = Price.InDiamonds(Reward.Price, Sales.CanPay(Reward));

    private void Buy()
    {
        var now = World.Clock.UnscaledTime;
        if (now < nextSale || !Sales.TryBuy(Reward, SoldOn))
            return;

        nextSale = now + DoubleClickSeconds;
        Fly.Celebrate(Reward.GetQuantity());
    }
}
