using Game.Economy;
using Game.UI;
using UI.Animation.Currency;

namespace IAP.Shop;

/// <summary>Sells for diamonds what its card shows, after a popup has asked for them.</summary>
public sealed class ShopNonIAPItem : Component
{
    [Inject]
    public IPurchaseContext Context { get; set; } = null!;

    [Inject]
    public RewardSales Sales { get; set; } = null!;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    public required IPriced Place { get; init; }

    public required IAPReward Reward { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    protected override void OnCreated() => Place.Button.Clicked += Ask;

    protected override void OnEnabled()
    {
        Wallet.Gold.Changed += ShowPrice;
        ShowPrice();
    }

    protected override void OnDisabled() => Wallet.Gold.Changed -= ShowPrice;

    private void ShowPrice() => Place.Price = Price.InDiamonds(Reward.Price, Sales.CanPay(Reward));

    private void Ask()
    {
        (Context.Placement, Context.CurrentReward, Context.CurrencyFlyHandler) = (IAPPlacementType.shop, Reward, Fly);
        GameEvents.OpenScreen.Raise(ScreenType.PurchaseConfirm);
    }
}
