using Engine.Content;
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using Game.UI;
using IAP;
using IAP.Shop;
using SpinnerEnergySystem.Configs;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <summary>How much energy there is, and packs of more.</summary>
[UIAsset("UIAssets-UI-Assets", "EnergyScreen")]
public sealed class EnergyScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.EnergyScreen;

    protected override string Title => "Energy/Title";

    protected override float Height => 1000;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        root.Add(new SpinnerEnergyPanelController { Meter = EnergyMeter.Add(frame.Panel), Title = frame.Title, Screen = Type });
        var rows = frame.Panel.NewChild<VerticalLayout>("Packs");
        rows.Spacing = SpinnerEnergyScreenController.RowGap;
        rows.Rect.At(40, 348, 820, 610);
        var packs = root.World.Get<SettingsStore>().Get<EnergyPacksSO>();
        var daily = AddRow(rows.Rect, packs.DailyPack, iconSize: 184);
        var advert = daily.Object.Add(new AdvertPackSeller
        {
            Row = daily,
            Reward = packs.DailyPack,
            Screen = Type,
            Item = ShopDailyItemType.Energy,
            TimesADay = packs.DailyRewardedCount,
            Advert = new AdvertOffer("rwShopEnergy"),
        });
        foreach (var pack in packs.Packs)
        {
            var row = AddRow(rows.Rect, pack);
            row.Object.Add(new PackSeller { Row = row, Reward = pack, Screen = Type, SoldOn = "energyPopup" });
        }

        root.Add(new SpinnerEnergyScreenController { Panel = frame.Panel, Packs = rows.Rect, Advert = advert });
    }

    private static PackRow AddRow(UiRect rows, IAPReward pack, float iconSize = 214) =>
        PackRow.Add(rows, pack.ItemSprite, GameUtility.RewardAmountLabel(pack.FirstRewardType, pack.GetQuantity()), iconSize);
}
