/*
 * Shows a grid of goods that can be bought, under the counters that receive them. AddGoods makes
 * one bundle for each entry and uses it for the picture, the label and the purchase. A press adds
 * diamonds, puts the bundle into the purchase context and opens the confirmation. Belongings shows
 * in a line of text what has no counter. GalleryParts.StartScreens has to run before the container
 * is used.
 */
using Autofac;
using Engine.UI;
using Game.Economy;
using Game.UI;
using IAP;
using Managers.Installer;
using SpinnerChest;
using SpinnerEnergySystem;
using UI.Animation.Currency;
using UI.Boost;

namespace Game.Debug.Gallery;

/// <summary>Buys each kind of reward, and shows where it arrives. The gallery's diamonds are its own.</summary>
internal static class RewardsPage
{
    /// <summary>
    /// In diamonds, and the same for all goods. A press adds just this amount.
    /// </summary>
    private const double Price = 10;

    /// <summary>
    /// Type, quantity and picture of each offer. The place in the table decides the place on the
    /// page.
    /// </summary>
    private static readonly (RewardType Type, double Quantity, string Picture)[] Goods =
    [
        (RewardType.Money, 1, "coin-pile"), (RewardType.Gold, 12, "diamonds"),
        (RewardType.Energy, 15, "energy-few"), (RewardType.AutoCoinX3, 2, "coin"),
        (RewardType.X2Timer, 60, "income"), (RewardType.X5Timer, 10, "income"),
        (RewardType.Wrench, 2, "wrench"), (RewardType.UpgradeCurrency, 25, "bolt"),
        (RewardType.ChestCommon, 1, "chest"), (RewardType.ChestRare, 1, "chest"),
        (RewardType.ChestEpic, 1, "chest"), (RewardType.ChestLegendary, 1, "chest"),
        (RewardType.ChestMythic, 1, "chest"),
    ];

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartScreens(page.World);
        new Balances(page).Follow(ScreenType.Idle);
        new SmallBalances(page).Follow(ScreenType.Idle);
        page.Object.Add(new IdleScreenEnergyHud { Pill = EnergyPill.Add(page) });
        BoostIndicator.Add(page).Rect.Around(620, 220, 116, 64);
        page.AddTitle("REWARDS", y: 360);
        page.Object.Add(new Belongings { Text = page.AddText("Times", "", Theme.Text(44)) }).Text.Rect.Around(540, 470, 1000, 60);
        // Four to a row: entry 5 goes to x = 170 + 246 = 416 and y = 650 + 290 = 940.
        for (var i = 0; i < Goods.Length; i++)
            AddGoods(page, 170 + (i % 4 * 246), 650 + (i / 4 * 290), Goods[i]);
    }

    private static void AddGoods(UiRect page, float x, float y, (RewardType Type, double Quantity, string Picture) goods)
    {
        var bundle = new IAPReward
        {
            ItemSprite = goods.Picture, Price = Price, Rewards = [new IAPRewardMap { RewardType = goods.Type, Quantity = goods.Quantity }],
        };
        var services = ManagerInstaller.MainContainer!;
        var block = Block.Add(page, goods.Type.ToString(), Tone.Blue);
        block.Rect.Around(x, y, 230, 270);
        var picture = RewardPicture.Add(block.Face, 115, 100, 170);
        picture.Show(bundle);
        // The label comes from the scaler and not from the quantity in the table, so the two may
        // differ. SmallestSize lets a long one shrink to 30.
        var amount = block.Face.AddText("Amount", services.Resolve<IRewardScaler>().LabelOf(bundle), Theme.Text(48));
        amount.SmallestSize = 30;
        amount.Rect.Around(115, 212, 210, 70);
        // What flies to the counters sets out from this picture. The handler travels with the
        // purchase context, so each good has its own.
        var fly = block.Object.Add(new CurrencyFlyActionHandler { CurrencyType = goods.Type, ScreenType = ScreenType.Idle, Source = picture.Rect });
        block.AddControl<QLButton>().Clicked += () =>
        {
            // The price is added before the purchase, so that it can be paid however often one
            // buys.
            services.Resolve<CurrencyWallet>().Diamonds.Add(Price);
            // The event names only the screen. What is bought, and where it flies from, travels in
            // this context, so it has to be filled before the event is raised.
            var context = services.Resolve<IPurchaseContext>();
            (context.Placement, context.CurrentReward, context.CurrencyFlyHandler) = (IAPPlacementType.shop, bundle, fly);
            GameEvents.OpenScreen.Raise(ScreenType.PurchaseConfirm);
        };
    }

    /// <summary>What no counter shows.</summary>
    private sealed class Belongings : Component, IFrameUpdate
    {
        /// <summary>
        /// The container fills this and Chests, while Text comes from whoever creates the
        /// component.
        /// </summary>
        [Inject]
        public IAutoCoinX3Service Triple { get; set; } = null!;

        [Inject]
        public SpinnerChestManager Chests { get; set; } = null!;

        public required Label Text { get; init; }

        /// <summary>
        /// Written anew each frame, as the remaining time runs on and chests are added by
        /// purchases.
        /// </summary>
        public void FrameUpdate() =>
            Text.Text = $"x3 coins {GameUtility.FormatClock(Triple.RemainingTime)}, chests {string.Join(' ', Chests.Chests)}";
    }
}
