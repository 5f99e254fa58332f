/*
 * Offers one reward for adverts and shows on the row how many are left today. FrameUpdate compares
 * the present state with the last one shown and sets a new price when they differ. A click starts
 * Watch, which counts and gives the reward once the advert has been earned; the lower count then
 * reaches the row through FrameUpdate.
 */
using Game.UI;
using IAP;
using IAP.Shop;
using Managers.Ads;
using UI.Animation.Currency;

namespace Game.Economy;

/// <summary>Gives a reward on its row for an advert, a few times a day.</summary>
public sealed class AdvertPackSeller : Component, IFrameUpdate
{
    private (int Left, bool IsReady, int SecondsToReset)? shown;

    [Inject]
    public RewardFactory Rewards { get; set; } = null!;

    [Inject]
    public ShopDailyStore Taken { get; set; } = null!;

    public required PackRow Row { get; init; }

    public required IAPReward Reward { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    /// <summary>Under which it is counted, together with the same offer elsewhere.</summary>
    public required ShopDailyItemType Item { get; init; }

    public required int TimesADay { get; init; }

    public required string Advert { get; init; }

    /// <summary>
    /// Free claims of the same item don't lower it: 3 a day with 1 advert counted leaves 2.
    /// </summary>
    private int Left => Math.Max(0, TimesADay - Taken.Of(Item).ClaimedRewardedCount);

    public void FrameUpdate()
    {
        var left = Left;
        var now = (left, IsReady: AdService.IsRewardedReady(), left > 0 ? 0 : (int)ShopDailyStore.TimeUntilReset.TotalSeconds);
        if (now == shown)
            return;

        shown = now;
        Row.Price = left == 0 ? Price.Later(ShopDailyStore.TimeUntilReset)
            : now.IsReady ? Price.Advert(left, TimesADay)
            : Price.NoAdvertYet;
    }

    protected override void OnCreated() => Row.Button.Clicked += () => Watch().Forget("A reward for an advert");

    protected override void OnEnabled() => FrameUpdate();

    private async Task Watch()
    {
        // Without a turn left no advert starts, and one that earns nothing leaves count and reward
        // untouched.
        if (Left == 0 || !await AdService.ShowRewarded(Advert, "shop"))
            return;

        // Count and reward change together and are written before the celebration, which comes
        // last.
        SaveStore.ChangeTogether(() =>
        {
            Taken.CountRewarded(Item);
            Reward.OnPurchaseComplete(Rewards);
        });
        SaveStore.WriteNow();
        Fly.Celebrate(Reward.GetQuantity());
    }
}
