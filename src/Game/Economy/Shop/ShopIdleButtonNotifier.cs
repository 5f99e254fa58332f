namespace IAP.Shop;

/// <summary>Marks the way to the shop while something there costs nothing today.</summary>
public sealed class ShopIdleButtonNotifier : Component, IFrameUpdate
{
    private int shownSecond;

    [Inject]
    public ShopSO Shop { get; set; } = null!;

    [Inject]
    public ShopDailyStore Taken { get; set; } = null!;

    public required SceneObject Mark { get; init; }

    /// <summary>The day may end while the screen stands.</summary>
    public void FrameUpdate()
    {
        if ((int)World.Clock.UnscaledTime != shownSecond)
            CheckShopNotifyState();
    }

    protected override void OnEnabled() => CheckShopNotifyState();

    private void CheckShopNotifyState()
    {
        shownSecond = (int)World.Clock.UnscaledTime;
        Mark.IsActiveSelf = Shop.Sections.SelectMany(static section => section.Items)
            .Any(item => item.FreeADay > Taken.Of(item.Daily).ClaimedFreeCount);
    }
}
