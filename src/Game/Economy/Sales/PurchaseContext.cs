using UI.Animation.Currency;

namespace IAP;

/// <summary>Where a purchase begins, as the analytics name it.</summary>
public enum IAPPlacementType { none, shop }

/// <summary>What the player is about to buy. Whoever sells it writes it here and opens the popup that asks for the diamonds.</summary>
public interface IPurchaseContext
{
    IAPPlacementType Placement { get; set; }

    IAPReward? CurrentReward { get; set; }

    /// <summary>Lets the player see it arrive, from its place in the shop.</summary>
    CurrencyFlyActionHandler? CurrencyFlyHandler { get; set; }
}

public sealed class PurchaseContext : IPurchaseContext
{
    public IAPPlacementType Placement { get; set; }

    public IAPReward? CurrentReward { get; set; }

    public CurrencyFlyActionHandler? CurrencyFlyHandler { get; set; }
}
