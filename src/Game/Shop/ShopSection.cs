/*
 * Shows one section of the shop as a title with rows of cards below it. Add makes the title and
 * the component, still without cards; Offer then decides which items are on sale, replaces the old
 * cards and fits the section's height to the new rows. Until Offer has brought an item, IsEmpty is
 * true and ShopScreen keeps the section hidden. Each card gets its picture and size in Offer and
 * its selling components in Sell.
 */
using Boosters;
using Engine.Content;
using Engine.UI;
using Game.Economy;
using Game.UI;
using UI.Animation.Currency;

namespace IAP.Shop;

/// <summary>A title, and below it what the section sells.</summary>
public sealed class ShopSection : UiComponent
{
    private const float Gap = 26;
    private const float TitleHeight = 77;
    private const int MostInRow = 3;

    private SceneObject? cards;
    /// <summary>
    /// What Offer showed last. It starts empty, so a first offer of nothing returns early and
    /// leaves the title alone.
    /// </summary>
    private IReadOnlyList<ShopItemSO> shown = [];

    public required ShopSectionType Type { get; init; }

    /// <summary>
    /// Lets ShopScreen hide the section while energy isn't active.
    /// </summary>
    public required bool SellsOnlyEnergy { get; init; }

    /// <summary>All that it ever sells.</summary>
    public required IReadOnlyList<ShopItemSO> Items { get; init; }

    public bool IsEmpty => shown.Count == 0;

    private ShopCardColor Color { get; init; }

    /// <param name="list">A column as wide as the cards.</param>
    public static ShopSection Add(UiRect list, ShopSectionSO content)
    {
        var rect = list.NewChild(content.Title);
        // As high as the title only; Offer adds the rows.
        rect.Size = list.Size with { Y = TitleHeight };
        var title = rect.AddText("Title", "", Theme.Display(60));
        (title.Alignment, title.SmallestSize) = (new Vector2(0, 0.5f), 30);
        title.Rect.At(8, 0, list.Size.X - 16, 70);
        title.Says(content.Title, isUpperCase: true);
        // The check of Count is needed because All is true for an empty list. The flag looks at
        // the first reward of all configured items, even those that FindSound leaves out of Items.
        return rect.Object.Add(new ShopSection
        {
            Type = content.Type,
            SellsOnlyEnergy = content.Items.Count > 0 && content.Items.All(static item => item.Reward.FirstRewardType == RewardType.Energy),
            Items = FindSound(rect.World, content.Items),
            Color = content.Color,
        });
    }

    /// <summary>Sells only these, without a gap for the others.</summary>
    public void Offer(IReadOnlyList<ShopItemSO> items)
    {
        // The same items in the same order keep their cards; another order builds them anew.
        if (items.SequenceEqual(shown))
            return;

        // The list is kept, not copied. A caller must pass a new list for a new offer, since a
        // changed old one would be compared with itself.
        shown = items;
        cards?.Destroy();
        var (width, y) = (Rect.Size.X, TitleHeight);
        var place = Rect.NewChild("Cards").Fill();
        cards = place.Object;
        // So that no card wakes before it is complete.
        cards.IsActiveSelf = false;
        foreach (var row in Rows(items))
        {
            // The gaps lie only between cards: at a width of 1000, three cards get (1000 - 2 * 26)
            // / 3 = 316 each.
            var cardWidth = (width - ((row.Length - 1) * Gap)) / row.Length;
            for (var i = 0; i < row.Length; i++)
            {
                var tone = ToneOf(Color);
                // A card alone in its row takes the wide form, whose height differs. The step to
                // the next row below must make the same choice.
                var card = row.Length == 1
                    ? ShopCard.AddWide(place, row[i].Reward, tone, cardWidth)
                    : ShopCard.Add(place, row[i].Reward, tone, cardWidth, pictureSize: row[i].IsDaily ? 216 : 250);
                card.Rect.At(i * (cardWidth + Gap), y, card.Rect.Size.X, card.Rect.Size.Y);
                Sell(card, row[i]);
            }

            y += (row.Length == 1 ? ShopCard.WideHeight : ShopCard.Height) + Gap;
        }

        // Each row has added a gap after itself, so the last one comes off again.
        Rect.Size = new Vector2(width, y - Gap);
        cards.IsActiveSelf = true;
    }

    /// <summary>Nobody shall pay for a boost that can't start.</summary>
    private static List<ShopItemSO> FindSound(GameWorld world, IReadOnlyList<ShopItemSO> items)
    {
        var boosts = world.Settings<TimedBoostsSO>();
        // Keeps the order of the settings.
        var sound = items.Where(item => boosts.CanStart(item.Reward)).ToList();
        foreach (var item in items.Except(sound))
            GameLog.Error($"The shop leaves out '{item.Reward.AnalyticParameterName}': settings/TimedBoosts must list its boost as one that ends.");

        return sound;
    }

    /// <summary>As few rows as possible, and none much shorter than the others.</summary>
    private static IEnumerable<ShopItemSO[]> Rows(IReadOnlyList<ShopItemSO> items)
    {
        // Rounds up, so 4 items need (4 + 2) / 3 = 2 rows. The chunk size rounds up too: 4 items
        // become 2 and 2 instead of 3 and 1, 5 become 3 and 2, and 7 become 3, 3 and 1. No items
        // give no rows, which must be caught before the division.
        var rows = (items.Count + MostInRow - 1) / MostInRow;
        return rows == 0 ? [] : items.Chunk((items.Count + rows - 1) / rows);
    }

    private static void Sell(ShopCard card, ShopItemSO item)
    {
        var reward = item.Reward;
        // Made first, because the component that sells the item needs it. It starts from the
        // card's picture and follows only the first reward.
        var fly = card.Object.Add(new CurrencyFlyActionHandler
        {
            CurrencyType = reward.FirstRewardType,
            BoostType = reward.FirstReward?.BoostType ?? default,
            ScreenType = ScreenType.Shop,
            Source = card.Picture.Rect,
        });
        if (item.IsDaily)
            card.Object.Add(new ShopDailyItem { Place = card, Item = item, Fly = fly });
        else
            card.Object.Add(new ShopNonIAPItem { Place = card, Reward = reward, Fly = fly });

        // Only a first reward whose type runs out gets this addition.
        if (reward.FirstReward is { } first && RewardTimes.Ends(first.RewardType))
            ShopNonIAPProfitItem.Add(card.Rect, first);
    }

    /// <summary>
    /// Colours without a case of their own become blue.
    /// </summary>
    private static Tone ToneOf(ShopCardColor color) => color switch
    {
        ShopCardColor.Red => Tone.Red,
        ShopCardColor.Purple => Tone.Purple,
        ShopCardColor.Yellow => Tone.Yellow,
        _ => Tone.Blue,
    };
}
