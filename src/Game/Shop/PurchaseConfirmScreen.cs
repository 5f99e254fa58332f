/*
 * Shows the reward that the shop left in the purchase context and sells it when the button is
 * pressed. Initialize copies the reward and fills the popup; from then on a change of the diamonds
 * refreshes the price alone. A successful purchase clears the copy, closes the popup and hands the
 * amount to the fly handler of the context.
 */
using Engine.Localization;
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
    public RewardTimes Times { get; set; } = null!;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    /// <summary>Behind the picture of coins, and of what brings more of them.</summary>
    public required UICoinRainEffect CoinRain { get; init; }

    public required RewardPicture Picture { get; init; }

    public required IconNumber Quantity { get; init; }

    /// <summary>In place of the quantity for what multiplies coins: which ones, and how long.</summary>
    public required Label Effect { get; init; }

    public required PriceTag Tag { get; init; }

    public required QLButton Purchase { get; init; }

    public void Initialize()
    {
        offered = Context.CurrentReward;
        // Without a reward the popup stays open but empty, and with no button to press. The parts
        // are switched on again here when the next one comes.
        foreach (var part in (UiComponent[])[Picture, Quantity, Effect, Purchase])
            part.Object.IsActiveSelf = offered is not null;

        if (offered is null)
        {
            GameLog.Error("[PurchaseConfirmScreen] Product is null");
            return;
        }

        Picture.Show(offered);
        var (type, amount) = (offered.FirstRewardType, Scaler.LabelOf(offered));
        var multiplies = RewardTimes.Ends(type);
        CoinRain.Object.IsActiveSelf = offered.IsMoneyReward || multiplies;
        Quantity.Icon.Object.IsActiveSelf = offered.IsMoneyReward;
        // Quantity and Effect lie in the same place, so one of them gets an empty text. A boost
        // shows its factor and time, anything else its amount.
        Quantity.Show(multiplies ? "" : amount);
        Effect.Text = multiplies ? Describe(offered.FirstReward!, amount) : "";
        ShowPrice();
    }

    protected override void OnCreated()
    {
        Purchase.Clicked += ConfirmPurchase;
        // The price tag lies on the button, which has to know of it as an obstacle.
        Purchase.Obstacle = Tag.Rect;
    }

    protected override void OnEnabled() => Wallet.Diamonds.Changed += ShowPrice;

    protected override void OnDisabled() => Wallet.Diamonds.Changed -= ShowPrice;

    private string Describe(IAPRewardMap reward, string time) => World.Get<Texts>().Get(
        reward.RewardType == RewardType.AutoCoinX3 ? "Shop/RunAndChestCoins" : "Shop/RunCoins",
        ("Factor", GameUtility.FormatMultiplier(Times.FactorOf(reward))),
        ("Time", time));

    private void ShowPrice()
    {
        // The diamonds may change while nothing is offered, as after a purchase while the popup
        // fades.
        if (offered is null)
            return;

        var price = Price.InDiamonds(offered.Price, Sales.CanPay(offered));
        Purchase.Ask(price);
        Tag.Show(price);
    }

    private void ConfirmPurchase()
    {
        if (offered is not { } reward)
            return;

        // Taken before the sale, so what flies is the amount as it stood when the player agreed.
        var amount = Scaler.AmountOf(reward);
        // A sale that fails leaves the offer and the popup as they are, so the player can press
        // again.
        if (!Sales.TryBuy(reward, Context.Placement.ToString()))
            return;

        // Cleared before the popup closes: a second press during the fade finds nothing to buy.
        offered = null;
        GameEvents.CloseScreen.Raise(ScreenType.PurchaseConfirm);
        Context.CurrencyFlyHandler.OrNull()?.Celebrate(amount);
    }
}
