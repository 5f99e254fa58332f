/*
 * Keeps the price of a daily item up to date and gives the item when its button is pressed.
 * FrameUpdate derives the price from the counts in the shared store, from whether an advert is
 * ready and from the time to midnight. Take reads the counts anew, then gives the item at once or
 * passes Give on as the callback of an advert. Give counts and rewards in one change, and the next
 * frame shows the new state.
 */
using Game.Economy;
using Game.UI;
using Managers.Ads;
using OstrandSDK;
using UI.Animation.Currency;

namespace IAP.Shop;

/// <summary>Gives something a few times a day: first for nothing, then for adverts. The day is that of the server.</summary>
public sealed class ShopDailyItem : Component, IFrameUpdate
{
    /// <summary>
    /// What the price was last made from; null makes the next FrameUpdate set it again.
    /// </summary>
    private (int Free, int Adverts, bool IsReady, int SecondsToReset)? shown;
    private double nextAdvert;

    [Inject]
    public RewardFactory Rewards { get; set; } = null!;

    [Inject]
    public ShopDailyStore Taken { get; set; } = null!;

    [Inject]
    public IRewardScaler Scaler { get; set; } = null!;

    public required IPriced Place { get; init; }

    public required ShopItemSO Item { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    /// <summary>The next one costs nothing, not even an advert.</summary>
    public bool IsFree => Left.Free > 0;

    /// <summary>How often it can still be had today.</summary>
    private (int Free, int Adverts) Left
    {
        get
        {
            var taken = Taken.Of(Item.Daily);
            // With 1 free and 3 adverts a day, 1 and 2 of them taken, this is (0, 1). Should more
            // be counted than the settings allow, it stays at 0.
            return (Math.Max(0, Item.FreeADay - taken.ClaimedFreeCount), Math.Max(0, Item.AdvertsADay - taken.ClaimedRewardedCount));
        }
    }

    public void FrameUpdate()
    {
        var (free, adverts) = Left;
        // Stays 0 while something is left, so that the price isn't remade every second; whole
        // seconds count once all is taken.
        var secondsToReset = free + adverts > 0 ? 0 : (int)Ostrand.GetTimeUntilMidnight().TotalSeconds;
        var now = (free, adverts, IsReady: AdService.IsRewardedReady(), secondsToReset);
        if (now == shown)
            return;

        shown = now;
        Place.Price = free > 0 ? Price.Free
            : adverts == 0 ? Price.Later(Ostrand.GetTimeUntilMidnight())
            : now.IsReady ? Price.Advert(adverts)
            : Price.NoAdvertYet;
    }

    protected override void OnCreated() => Place.Button.Clicked += Take;

    protected override void OnEnabled()
    {
        // The language may be another.
        shown = null;
        FrameUpdate();
    }

    /// <summary>
    /// Runs when an advert is asked for, so an item without an arm here throws at that press, not
    /// before.
    /// </summary>
    private static Advert AdvertOf(ShopDailyItemType item) => item switch
    {
        ShopDailyItemType.Gold => Advert.rwShopGold,
        ShopDailyItemType.CarChest => Advert.rwShopCarChest,
        ShopDailyItemType.DriverChest => Advert.rwShopDriverChest,
        ShopDailyItemType.Diamond => Advert.rwShopDiamond,
        ShopDailyItemType.Energy => Advert.rwShopEnergy,
        _ => throw new ArgumentOutOfRangeException(nameof(item), item, "It can't be had for an advert."),
    };

    private void Take()
    {
        var (free, adverts) = Left;
        if (free > 0)
        {
            // A double click wants no advert.
            nextAdvert = World.Clock.UnscaledTime + PackSeller.DoubleClickSeconds;
            Fly.Celebrate(Give(Taken.CountFree));
        }
        else if (adverts > 0 && World.Clock.UnscaledTime >= nextAdvert)
        {
            Fly.CelebrateAdvert(AdvertOf(Item.Daily), "shop", () => Give(Taken.CountRewarded)).Forget("A reward for an advert");
        }
    }

    /// <returns>How much it was.</returns>
    private double Give(Action<ShopDailyItemType> count)
    {
        var amount = Scaler.AmountOf(Item.Reward);
        using (SaveStore.ChangeTogether())
        {
            count(Item.Daily);
            Item.Reward.OnPurchaseComplete(Rewards);
        }

        // Comes after the using block, so that count and reward are both in what is written.
        SaveStore.WriteNow();
        return amount;
    }
}
