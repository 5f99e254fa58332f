using Engine.UI;
using SpinnerChest.Idle;
using UI.Rewards;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What stands around a chest, and a reward of several.</summary>
internal static class ChestPage
{
    private const double Coins = 1250;

    public static void Build(UiRect page, GalleryWords words)
    {
        var hud = new ChestHud(page);
        hud.Coins.Amount.Text = "12.4K";
        var reward = ChestRewardView.Add(page.NewChild("Reward of chests").Around(540, 900, 700, 240));
        reward.SetCount(3);
        page.AddPlayButton(940, "OPEN", Open);
        hud.ShowClosed();

        Task Open()
        {
            hud.ShowOpening();
            hud.ShowReward();
            var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings());
            return new RewardRevealFlow(rows, hud.Claim, hud.X3).Play([new RewardRevealStep(hud.Amount, Coins, 3 * Coins)], page.DestroyToken);
        }
    }
}
