/*
 * Shows the HUD of a chest with a reward view and plays the reveal on demand. Services start first
 * and rewarded adverts are set to pay at once; then each button runs Open, which takes the HUD
 * through opening to reward before the flow begins.
 */
using Engine.UI;
using Managers.Ads;
using SpinnerChest.Idle;
using UI.Rewards;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What stands around a chest, and a reward of several. Adverts pay at once here.</summary>
internal static class ChestPage
{
    private const double Coins = 1250;

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartServices(page.World);
        AdService.AutoRewarded = true;
        var hud = new ChestHud(page);
        hud.Coins.Amount.Text = "12.4K";
        var reward = ChestRewardView.Add(page.NewChild("Reward of chests").Around(540, 900, 700, 240));
        reward.SetCount(3);
        page.AddPlayButton(940, "OPEN", () => Open(boost: 1));
        page.AddPlayButton(140, "BOOST", () => Open(boost: 3));
        hud.ShowClosed();

        Task Open(double boost)
        {
            hud.ShowOpening();
            hud.ShowReward();
            var flow = new RewardRevealFlow(new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()), hud.Claim, hud.X3);
            var coins = new RewardRevealStep(hud.Amount, Coins, boost * Coins);
            // A boost of 3 gives the step 1250 and 3750 and offers no tripling; a boost of 1 gives
            // 1250 twice and passes the X3 state and its button.
            return boost > 1
                ? flow.Play([coins], page.DestroyToken)
                : flow.Play([coins], new RewardX3State { BaseAmount = Coins }, hud.TripleIt, page.DestroyToken);
        }
    }
}
