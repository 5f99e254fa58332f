using Engine.UI;
using Game.UI;
using IAP;
using IAP.Shop;

namespace Game.Debug.Gallery;

/// <summary>Cards of the shop with every kind of price. They sell nothing.</summary>
internal static class ShopPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartServices(page.World);
        page.AddTitle("SHOP", y: 70);
        var gift = Reward(RewardType.Gold, 10, "diamonds");
        Place(ShopCard.AddWide(page, gift, Tone.Red, width: 1000), 40, 140, Price.Free);
        Place(ShopCard.AddWide(page, gift, Tone.Red, width: 1000), 40, 484, Price.Advert(3));
        AddCard(0, 828, Reward(RewardType.Energy, 5, "energy"), Tone.Blue, Price.Advert(2));
        AddCard(1, 828, Reward(RewardType.Energy, 15, "energy-few"), Tone.Blue, Price.Later(new TimeSpan(15, 42, 0)));
        AddCard(2, 828, Reward(RewardType.Energy, 30, "energy-many"), Tone.Blue, Price.NoAdvertYet);
        AddCard(0, 1300, Reward(RewardType.Money, 1, "coin-pile"), Tone.Purple, Price.InDiamonds(50, canPay: true));
        AddCard(1, 1300, Reward(RewardType.AutoCoinX3, 24, "coin"), Tone.Purple, Price.InDiamonds(4500, canPay: false));
        AddCard(2, 1300, Reward(RewardType.X2Timer, 60, "income"), Tone.Yellow, Price.Owned);

        void AddCard(int column, float y, IAPReward reward, Tone tone, Price price) =>
            Place(ShopCard.Add(page, reward, tone, width: 316, pictureSize: 250), 40 + (column * 342), y, price);
    }

    private static IAPReward Reward(RewardType type, double quantity, string picture) =>
        new() { ItemSprite = picture, Rewards = [new IAPRewardMap { RewardType = type, Quantity = quantity }] };

    private static void Place(ShopCard card, float x, float y, Price price)
    {
        card.Rect.At(x, y, card.Rect.Size.X, card.Rect.Size.Y);
        card.Price = price;
    }
}
