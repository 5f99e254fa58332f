using Engine.Haptics;
using Game.Economy;
using Game.UI;
using QL.Haptic;
using QL.Sound;

namespace Game.Upgrades;

/// <summary>
/// Takes a press on a block that sells upgrades while a new part is shown. The block stays down, the scene hurries, and right after it the player
/// has what they pressed for: once, however often that was.
/// </summary>
public sealed class AwaitedPurchase : Component, IFrameUpdate
{
    private Action? buy;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public void Await(Action purchase)
    {
        HapticService.PlayType(HapticType.Light);
        SoundService.Play(SoundPresetId.Button);
        Sales.Await();
        Hold(purchase);
    }

    public void FrameUpdate()
    {
        if (buy is not { } purchase || Sales.IsLocked)
            return;

        Hold(null);
        purchase();
    }

    protected override void OnEnabled()
    {
        GameEvents.ReloadLevelData += Forget;
        // The scene ended while the player was on another screen or in a run.
        if (!Sales.IsLocked)
            Forget();
    }

    protected override void OnDisabled() => GameEvents.ReloadLevelData -= Forget;

    private void Forget()
    {
        if (buy is not null)
            Hold(null);
    }

    private void Hold(Action? purchase)
    {
        buy = purchase;
        Object.Require<Block>().StaysDown = purchase is not null;
    }
}
