/*
 * Lays out the parts of the boost UI in fixed states, to be compared side by side. Build places
 * them from top to bottom: cards, boost buttons, income blocks with an indicator, and list rows.
 * The local functions take what differs between the samples and hold the sizes they share. Each
 * state is set once, and no later step here updates it.
 */
using Boosters;
using Engine.UI;
using Game.Economy;
using Game.Idle;
using Game.UI;
using Game.Upgrades;
using UI.Boost;

namespace Game.Debug.Gallery;

/// <summary>Everything about boosts in each of its states: the booster for sale, the button of a run, more income, and rows of their list.</summary>
internal static class BoostsPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddTitle("BOOSTS");
        // The first two cards differ only in canPay, which sets an affordable price beside the
        // same one out of reach.
        AddCard(150, "", "UNLOCK", Price.InDiamonds(1, canPay: true));
        AddCard(410, "", "UNLOCK", Price.InDiamonds(1, canPay: false));
        AddCard(670, "LV 3", "UPGRADE", Price.InDiamonds(2, canPay: true));
        AddCard(930, "LV 10", "UPGRADE", Price.Maximum);
        AddButton(200, canFire: true, remaining: null);
        // Not ready in two ways: with 0.6 remaining, and below with null, which Show takes as a
        // case apart from any fraction.
        AddButton(540, canFire: false, remaining: 0.6f);
        AddButton(880, canFire: false, remaining: null);
        AddIncome(200, "+1h", remaining: null, canWatch: true);
        AddIncome(540, "48min 20s", remaining: 0.7f, canWatch: false);
        var total = BoostIndicator.Add(page);
        total.Rect.Around(880, 940, 116, 64);
        total.Show(20);
        // The times span 1 h 24 min, 12 min 30 s, 9 s and the largest TimeSpan, to try the row
        // with each size of text. Rows are 154 apart.
        AddRow(1154, BoostType.ProfitX2, TimeSpan.FromMinutes(84), 2);
        AddRow(1308, BoostType.ProfitX5, TimeSpan.FromSeconds(750), 5);
        AddRow(1462, BoostType.IncomeBoost, TimeSpan.FromSeconds(9), 2);
        AddRow(1616, BoostType.ForeverX2, TimeSpan.MaxValue, 2);

        void AddCard(float x, string level, string caption, Price price)
        {
            var card = BoosterCard.Add(page, caption);
            card.Rect.Around(x, 330, 160, 204);
            (card.Level, card.Caption.Text, card.Price) = (level, caption, price);
        }

        void AddButton(float x, bool canFire, float? remaining)
        {
            var button = BoostButton.Add(page, "Boost");
            button.Rect.Around(x, 650, 212, 212);
            button.Caption.Text = words.Boost;
            button.Show(canFire, remaining);
        }

        void AddIncome(float x, string time, float? remaining, bool canWatch)
        {
            var block = IncomeBoostBlock.Add(page);
            block.Rect.Around(x, 930, 160, 160);
            block.Show("x2", time, remaining, canWatch);
        }

        void AddRow(float y, BoostType type, TimeSpan remaining, float factor)
        {
            // The BoostItem is made just to read the name that belongs to the type.
            var row = BoostElementUI.Add(page, "income", new BoostItem(type).BoostName);
            row.Rect.Around(540, y + 30, 812, BoostElementUI.Height);
            row.Show(remaining, factor);
        }
    }
}
