/*
 * Keeps the price on a card up to date and opens the confirmation popup when the card is pressed.
 * Each frame compares what the player can pay and still has with what was last shown, and touches
 * the card on a difference. The sale itself happens in the popup, which reads the reward from the
 * shared context.
 */
using Game.Economy;
using Game.UI;
using Scriptables;
using UI.Animation.Currency;

namespace IAP.Shop;

/// <summary>Sells for diamonds what its card shows, after a popup has asked for them.</summary>
public sealed class ShopNonIAPItem : Component, IFrameUpdate
{
    /// <summary>
    /// Null after enabling, which makes the next FrameUpdate set the price whatever the state.
    /// </summary>
    private (bool CanPay, bool HasEnough)? shown;

    /// <summary>Null for what changes something.</summary>
    private Price? whileUseless;

    [Inject]
    public IPurchaseContext Context { get; set; } = null!;

    [Inject]
    public RewardSales Sales { get; set; } = null!;

    [Inject]
    public RewardTimes Times { get; set; } = null!;

    [Inject]
    public UpgradeSales Upgrades { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    public required IPriced Place { get; init; }

    public required IAPReward Reward { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    public void FrameUpdate()
    {
        // Where boost times add up, HasEnough stays false and the boost can be bought again.
        var now = (CanPay: Sales.CanPay(Reward), HasEnough: !Settings.BoostTimesAddUp && Reward.FirstReward is { } first && Times.HasEnough(first));
        if (now == shown)
            return;

        shown = now;
        // A reason why the reward is useless goes before ownership, and ownership before the price
        // in diamonds.
        Place.Price = whileUseless ?? (now.HasEnough ? Price.Owned : Price.InDiamonds(Reward.Price, now.CanPay));
        // A press there pays nothing yet.
        Place.Button.IsPrecious = false;
    }

    protected override void OnCreated() => Place.Button.Clicked += Ask;

    protected override void OnEnabled()
    {
        // Nobody upgrades while the shop is open.
        (shown, whileUseless) = (null, PriceWhileUseless());
        FrameUpdate();
    }

    private Price? PriceWhileUseless() =>
        Reward.IsMoneyReward && Upgrades.IsSoldOut ? Price.Maximum
        : Reward.FirstReward is { } first && Times.MultipliesNothing(first) ? Price.Unavailable(Reward.Price)
        : null;

    private void Ask()
    {
        (Context.Placement, Context.CurrentReward, Context.CurrencyFlyHandler) = (IAPPlacementType.shop, Reward, Fly);
        GameEvents.OpenScreen.Raise(ScreenType.PurchaseConfirm);
    }
}
