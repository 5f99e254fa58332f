using Boosters;
using Engine.Content;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Scriptables;
using UI.Animation.Currency;

namespace IAP.Shop;

/// <summary>A title, and below it what the section sells.</summary>
public sealed class ShopSection : UiComponent
{
    private const float Gap = 26;
    private const float TitleHeight = 77;
    private const int MostInRow = 3;

    public required ShopSectionType Type { get; init; }

    public required bool SellsOnlyEnergy { get; init; }

    /// <param name="list">A column as wide as the cards.</param>
    public static ShopSection Add(UiRect list, ShopSectionSO content)
    {
        var rect = list.NewChild(content.Title);
        var (width, y) = (list.Size.X, TitleHeight);
        var title = rect.AddText("Title", "", Theme.Display(60));
        (title.Alignment, title.SmallestSize) = (new Vector2(0, 0.5f), 30);
        title.Rect.At(8, 0, width - 16, 70);
        title.Says(content.Title, isUpperCase: true);
        List<(FeatureType, SceneObject)> cards = [];
        foreach (var row in Rows(FindSound(rect.World, content.Items)))
        {
            var cardWidth = (width - ((row.Length - 1) * Gap)) / row.Length;
            for (var i = 0; i < row.Length; i++)
            {
                var tone = ToneOf(content.Color);
                var card = row.Length == 1
                    ? ShopCard.AddWide(rect, row[i].Reward, tone, cardWidth)
                    : ShopCard.Add(rect, row[i].Reward, tone, cardWidth, pictureSize: row[i].IsDaily ? 216 : 250);
                card.Rect.At(i * (cardWidth + Gap), y, card.Rect.Size.X, card.Rect.Size.Y);
                Sell(card, row[i]);
                cards.Add((row[i].Feature, card.Object));
            }

            y += (row.Length == 1 ? ShopCard.WideHeight : ShopCard.Height) + Gap;
        }

        rect.Size = new Vector2(width, y - Gap);
        rect.Object.Add(new ShopFeatureItemVisibility { Items = cards });
        return rect.Object.Add(new ShopSection
        {
            Type = content.Type, SellsOnlyEnergy = content.Items.All(static item => item.Reward.FirstRewardType == RewardType.Energy),
        });
    }

    /// <summary>Nobody shall pay for a boost that can't start.</summary>
    private static List<ShopItemSO> FindSound(GameWorld world, IReadOnlyList<ShopItemSO> items)
    {
        var boosts = world.Settings<TimedBoostsSO>();
        var sound = items.Where(item => boosts.CanStart(item.Reward)).ToList();
        foreach (var item in items.Except(sound))
            GameLog.Error($"The shop leaves out '{item.Reward.AnalyticParameterName}': settings/TimedBoosts must list its boost as one that ends.");

        return sound;
    }

    /// <summary>As few rows as possible, and none much shorter than the others.</summary>
    private static IEnumerable<ShopItemSO[]> Rows(IReadOnlyList<ShopItemSO> items)
    {
        var rows = (items.Count + MostInRow - 1) / MostInRow;
        return rows == 0 ? [] : items.Chunk((items.Count + rows - 1) / rows);
    }

    private static void Sell(ShopCard card, ShopItemSO item)
    {
        var reward = item.Reward;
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

        if (reward.FirstReward is { } first && RewardTimes.Ends(first.RewardType))
            ShopNonIAPProfitItem.Add(card.Rect, first);
    }

    private static Tone ToneOf(ShopCardColor color) => color switch
    {
        ShopCardColor.Red => Tone.Red,
        ShopCardColor.Purple => Tone.Purple,
        ShopCardColor.Yellow => Tone.Yellow,
        _ => Tone.Blue,
    };
}
