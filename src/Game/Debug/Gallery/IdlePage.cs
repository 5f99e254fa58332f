/*
 * Fills the idle display with fixed sample values, so that its counters, badges, prices and boosts
 * can be seen without reading any game state. The three upgrade cards get theirs through
 * UpgradesPage.Show.
 */
using Engine.UI;
using Game.Idle;
using Game.UI;
using SpinnerEnergySystem;

namespace Game.Debug.Gallery;

internal static class IdlePage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var hud = new IdleHud(page);
        (hud.Balances.Coins.Amount.Text, hud.Balances.Diamonds.Amount.Text) = ("12.4K", "85");
        // 754 seconds are 12 minutes and 34 seconds. With 24 of 30 the energy isn't full, so there
        // is a next unit to wait for.
        hud.Energy.Show(new EnergyStatus(IsActive: true, 24, 30, SecondsToNext: 754));
        hud.Balances.Coins.HasMore = hud.Balances.Diamonds.HasMore = true;
        (hud.Level.Text, hud.Best.Text, hud.Hint.Text) = (words.Level, words.Best, words.Hint);
        hud.Power.Text = "36";
        (hud.SmallBalances.Wrenches.Amount.Text, hud.SmallBalances.Upgrades.Amount.Text) = ("12", "340");
        (hud.Quests.Badge, hud.Chest.Badge) = ("2", "!");
        (hud.Quests.Caption!.Text, hud.Chest.Caption!.Text, hud.Booster.Caption.Text) = (words.Quests, words.Open, words.Boost);
        hud.Booster.Price = Price.InDiamonds(1, canPay: true);
        hud.IncomeBoost.Show("x2", "+1h", remaining: null, canWatch: true);
        hud.BoostTotal.Show(20);
        UpgradesPage.Show(hud.Upgrades.Launcher, words.Launcher, 7, "12.4\n24 km/h", "350");
        UpgradesPage.Show(hud.Upgrades.Whirlix, words.Whirlix, 9, "64 km/h\nDrag 0.012", "480");
        // The only one of the three with canPay off, so both looks stand side by side.
        UpgradesPage.Show(hud.Upgrades.Income, words.Income, 6, "x1.5", "15.2K", canPay: false);
    }
}
