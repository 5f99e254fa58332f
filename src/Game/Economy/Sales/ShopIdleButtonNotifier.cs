using Boosters;
using Game.Economy;
using Scriptables;

namespace IAP.Shop;

/// <summary>Marks the way to the shop while something there costs nothing today.</summary>
public sealed class ShopIdleButtonNotifier : Component, IFrameUpdate
{
    private (int Second, ScreenType Popup) shown;

    [Inject]
    public ShopSO Shop { get; set; } = null!;

    [Inject]
    public ShopDailyStore Taken { get; set; } = null!;

    [Inject]
    public FeatureDataSO Features { get; set; } = null!;

    [Inject]
    public TimedBoostsSO Boosts { get; set; } = null!;

    [Inject]
    public RewardFactory Rewards { get; set; } = null!;

    public required SceneObject Mark { get; init; }

    private (int Second, ScreenType Popup) Now => ((int)World.Clock.UnscaledTime, GameEvents.CurrentPopup);

    /// <summary>The day may end while the screen stands.</summary>
    public void FrameUpdate()
    {
        if (Now != shown)
            CheckShopNotifyState();
    }

    protected override void OnEnabled() => CheckShopNotifyState();

    private void CheckShopNotifyState()
    {
        shown = Now;
        // Popups with balances of their own cover these, but not what sticks out of them.
        Mark.IsActiveSelf = shown.Popup == ScreenType.None && Shop.Sections.SelectMany(static section => section.Items).Any(IsFree);
    }

    /// <summary>What the shop leaves out can't be taken, and would keep the mark for ever.</summary>
    private bool IsFree(ShopItemSO item) =>
        item.IsDaily && item.FreeADay > Taken.Of(item.Daily).ClaimedFreeCount
        && Features.IsFeatureUnlocked(item.Feature) && Boosts.CanStart(item.Reward) && Rewards.Create(item.Reward.FirstRewardType).IsOfUse;
}
