/*
 * Builds a page for the flight of currency icons from a popup to the balances behind it. Services
 * start first, since the wallet is resolved from their container. The balances and the handler of
 * each reward block are set to the same screen type, Idle, and a click asks the handler to fly the
 * reward and add it.
 */
using Autofac;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Managers.Installer;
using UI.Animation.Currency;

namespace Game.Debug.Gallery;

/// <summary>Buttons that let icons fly over a popup to the counters of this page. The gallery's money is its own.</summary>
internal static class CountersPage
{
    private static readonly (RewardType Type, string Icon, double Amount)[] Rewards =
    [
        (RewardType.Money, "coin", 340), (RewardType.Gold, "diamond", 3), (RewardType.Wrench, "wrench", 1), (RewardType.UpgradeCurrency, "bolt", 25),
    ];

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartServices(page.World);
        new Balances(page).Follow(ScreenType.Idle);
        new SmallBalances(page).Follow(ScreenType.Idle);
        var popup = page.NewChild<Canvas>("Popup");
        (popup.OverridesSorting, popup.SortingOrder) = (true, 5);
        popup.Rect.Fill();
        popup.Rect.AddPanel("Panel").Rect.Around(540, 1100, 900, 1100);
        for (var i = 0; i < Rewards.Length; i++)
            AddReward(popup.Rect, 310 + (i % 2 * 460), 850 + (i / 2 * 480), Rewards[i]);

        // Shows how ever larger numbers are written.
        var coins = ManagerInstaller.MainContainer!.Resolve<CurrencyWallet>().Coins;
        // Adds nine times the balance, so 50 becomes 500. From zero it adds 1, as nine times
        // nothing would never grow.
        page.AddButton("x10", 540, 1760).Clicked += () => coins.Add(Math.Max(1, 9 * coins.Balance));
    }

    private static void AddReward(UiRect popup, float x, float y, (RewardType Type, string Icon, double Amount) reward)
    {
        // Called for two blocks to a row: the reward at index 3 comes in at x = 770 and y = 1330.
        var block = Block.Add(popup, reward.Type.ToString(), Tone.Blue);
        block.Rect.Around(x, y, 360, 360);
        var icon = block.Face.AddIcon(reward.Icon);
        icon.Rect.Fill(60, 40, 60, 80);
        // CurrencyAmount is capped at 10, while RequestFly gets the full amount: 10 and 340 for
        // the coins.
        var fly = block.Object.Add(new CurrencyFlyActionHandler
        {
            CurrencyType = reward.Type,
            ScreenType = ScreenType.Idle,
            Source = icon.Rect,
            CurrencyAmount = (int)Math.Min(reward.Amount, 10),
        });
        block.AddControl<Button>().Clicked += () => fly.RequestFly(reward.Amount, addCurrency: true);
    }
}
