using Engine.UI;
using Managers.Ads;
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
        GalleryParts.StartServices(page.World);
        AdService.AutoRewarded = true;
        var hud = new ChestHud(page);
        hud.Coins.Amount.Text = "12.4K";
        var reward = ChestRewardView.Add(page.NewChild("Reward of chests").Around(540, 900, 700, 240));
        reward.SetCount(3);
        var flow = new RewardRevealFlow(new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()), hud.Claim);
        var coins = new RewardRevealStep(hud.Amount, Coins, Coins);
        var x3 = new RewardX3State();
        hud.TripleIt.Granted += offer => flow.PlayTripleIt([coins], x3, offer, page.DestroyToken).Forget("The coins of an advert");
        page.AddPlayButton(940, "OPEN", Open);
        hud.ShowClosed();

        async Task Open()
        {
            x3 = new RewardX3State { BaseAmount = Coins };
            hud.TripleIt.HideOffers();
            hud.ShowOpening();
            hud.ShowReward();
            await flow.Play([coins], page.DestroyToken);
            hud.TripleIt.ShowFor(x3);
        }
    }
}
