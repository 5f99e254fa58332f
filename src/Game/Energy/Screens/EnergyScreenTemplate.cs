/*
 * Builds the energy popup: a meter at the top and below it a row for each shop item that gives
 * energy. Daily items are run by a ShopDailyItem, the others by a PackSeller, and each row has its
 * own handler that lets the reward fly from its picture. SpinnerEnergyScreenController hides the
 * daily rows at first and shows them once an advert is ready at an opening.
 */
using Engine.Content;
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using Game.UI;
using IAP;
using IAP.Shop;
using UI.Animation.Currency;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <summary>How much energy there is, and packs of more.</summary>
[UIAsset("UIAssets-UI-Assets", "EnergyScreen")]
public sealed class EnergyScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.EnergyScreen;

    protected override string Title => "Energy/Title";

    /// <summary>
    /// Holds until the screen controller fits the panel to its active rows: 370, plus a row's
    /// height and a gap of 20 for each.
    /// </summary>
    protected override float Height => 1000;

    protected override bool IsMadeOfSettings => true;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        root.Add(new SpinnerEnergyPanelController { Meter = EnergyMeter.Add(frame.Panel), Title = frame.Title, Screen = Type });
        var rows = frame.Panel.NewChild<VerticalLayout>("Packs");
        rows.Spacing = SpinnerEnergyScreenController.RowGap;
        rows.Rect.At(40, 348, 820, 610);
        List<PackRow> forAdverts = [];
        foreach (var item in root.World.Settings<ShopSO>().ItemsThatGive(RewardType.Energy))
        {
            var row = AddRow(rows.Rect, item.Reward, iconSize: item.IsDaily ? 184 : 214);
            var fly = AddFly(row, item.Reward);
            if (item.IsDaily)
            {
                row.Object.Add(new ShopDailyItem { Place = row, Item = item, Fly = fly });
                forAdverts.Add(row);
            }
            else
            {
                row.Object.Add(new PackSeller { Row = row, Reward = item.Reward, Fly = fly, SoldOn = "energyPopup" });
            }
        }

        // Comes after the loop, when the list of daily rows is complete.
        root.Add(new SpinnerEnergyScreenController { Panel = frame.Panel, Packs = rows.Rect, ForAdverts = forAdverts });
    }

    private static PackRow AddRow(UiRect rows, IAPReward pack, float iconSize) =>
        PackRow.Add(rows, pack.ItemSprite, pack.QuantityText, iconSize);

    private static CurrencyFlyActionHandler AddFly(PackRow row, IAPReward pack) => row.Object.Add(new CurrencyFlyActionHandler
    {
        CurrencyType = pack.FirstRewardType, ScreenType = ScreenType.EnergyScreen, Source = row.Picture.Rect,
    });
}
