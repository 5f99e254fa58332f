using Engine.UI;
using Game.Idle;
using Game.UI;

namespace Game.Debug.Gallery;

internal static class IdlePage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        var hud = new IdleHud(page);
        (hud.Balances.Coins.Amount.Text, hud.Balances.Gems.Amount.Text, hud.Energy.Amount.Text) = ("12.4K", "85", "24/30");
        hud.Balances.Coins.HasMore = hud.Balances.Gems.HasMore = true;
        (hud.Level.Text, hud.Best.Text, hud.Hint.Text) = (words.Level, words.Best, words.Hint);
        (hud.Quests.Badge, hud.Chest.Badge) = ("2", "!");
        (hud.Quests.Caption!.Text, hud.Chest.Caption!.Text, hud.Boost.Caption!.Text) = (words.Quests, words.Open, words.Boost);
        Set(hud.Launcher, words.Launcher, 7, "350", 2, true);
        Set(hud.Whirlix, words.Whirlix, 9, "480", 4, true);
        Set(hud.Income, words.Income, 6, "15.2K", 1, false);
    }

    private static void Set(UpgradeCard card, string title, int level, string price, int steps, bool canPay)
    {
        (card.Title.Text, card.Level.Text, card.Price.Text) = (title, $"LV {level}", price);
        (card.Steps, card.CanPay) = (steps, canPay);
    }
}
