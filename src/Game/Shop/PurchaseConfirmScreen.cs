using Engine.UI;
using Game.Economy;
using Game.UI;
using IAP;

namespace UI.Screens;

/// <summary>Asks for the diamonds before something is bought, and lets it fly from its place in the shop to its counter.</summary>
public sealed class PurchaseConfirmScreen : Component, IScreenInitializable
{
    /// <summary>Null once it is bought, since the popup takes a moment to fade.</summary>
    private IAPReward? offered;

    [Inject]
    public IPurchaseContext Context { get; set; } = null!;

    [Inject]
    public RewardSales Sales { get; set; } = null!;

    [Inject]
    public IRewardScaler Scaler { get; set; } = null!;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    /// <summary>Behind the picture of coins, and of what brings more of them.</summary>
    public required UICoinRainEffect CoinRain { get; init; }

    public required RewardPicture Picture { get; init; }

    public required IconNumber Quantity { get; init; }

    public required PriceTag Tag { get; init; }

    public required QLButton Purchase { get; init; }

    public void Initialize()
    {
        offered = Context.CurrentReward;
        foreach (var part in (UiComponent[])[Picture, Quantity, Purchase])
            part.Object.IsActiveSelf = offered is not null;

        if (offered is null)
        {
            GameLog.Error("[PurchaseConfirmScreen] Product is null");
            return;
        }

        Picture.Show(offered);
        CoinRain.Object.IsActiveSelf = offered.FirstRewardType is RewardType.Money or RewardType.AutoCoinX3;
        Quantity.Icon.Object.IsActiveSelf = offered.FirstRewardType == RewardType.Money;
        Quantity.Show(Scaler.LabelOf(offered));
        ShowPrice();
    }

    protected override void OnCreated()
    {
        Purchase.Clicked += ConfirmPurchase;
        Purchase.Obstacle = Tag.Rect;
    }

    protected override void OnEnabled() => Wallet.Gold.Changed += ShowPrice;

    protected override void OnDisabled() => Wallet.Gold.Changed -= ShowPrice;

    private void ShowPrice()
    {
        if (offered is null)
            return;

        Purchase.Interactable = Sales.CanPay(offered);
        Tag.Show(Price.InDiamonds(offered.Price, Purchase.Interactable));
    }

    private void ConfirmPurchase()
    {
        if (offered is not { } reward)
            return;

        var amount = Scaler.AmountOf(reward);
        if (!Sales.TryBuy(reward, Context.Placement.ToString()))
            return;

        offered = null;
        GameEvents.CloseScreen.Raise(ScreenType.PurchaseConfirm);
        Context.CurrencyFlyHandler.OrNull()?.Celebrate(amount);
    }
}
