/*
 * Builds a card in one of two layouts and keeps its looks in step with its price. Add and AddWide
 * share Begin, AddAmount and AddPrice, which must run in that order before the card joins its
 * object, because OnEnabled and Price use the parts they create. Whoever sells the reward sets
 * Price from outside; picture and amount are refreshed whenever the card is enabled.
 */
using Engine.UI;
using Game.Economy;
using Game.UI;

namespace IAP.Shop;

/// <summary>Something for sale: its picture, how much one gets, and the price. The whole card is the button.</summary>
public sealed class ShopCard : UiComponent, IPriced
{
    public const float Height = 446;
    public const float WideHeight = 318;

    private static readonly Color StageColor = Color.White with { A = 0.24f };

    private Image plate = null!;
    private float plateRadius;
    private PriceTag tag = null!;
    private Label amount = null!;

    [Inject]
    public IRewardScaler Scaler { get; set; } = null!;

    public IAPReward Reward { get; private init; } = null!;

    public QLButton Button { get; private set; } = null!;

    public RewardPicture Picture { get; private set; } = null!;

    [DisallowNull]
    public Price? Price
    {
        get;
        set
        {
            // Sellers may set the same price again without a new sprite being made. The first
            // price passes, as the field starts out null.
            if (field == value)
                return;

            field = value;
            Button.Ask(value);
            // The plate takes the tone of the price. Its rim follows the radius: 5 for the 28 of a
            // normal card, 6 for the 40 of a wide one.
            plate.Sprite = new BoxSprite(value.Tone.Top, value.Tone.Bottom, radius: plateRadius, rim: plateRadius > 30 ? 6 : 5);
            tag.Show(value);
        }
    }

    public static ShopCard Add(UiRect parent, IAPReward reward, Tone tone, float width, float pictureSize)
    {
        var (block, card) = Begin(parent, reward, tone, radius: 48);
        block.Rect.Size = new Vector2(width, Height);
        block.Face.AddImage("Stage", new BoxSprite(StageColor, radius: 34)).Rect.At(18, 18, width - 36, 202);
        card.Picture = RewardPicture.Add(block.Face, width / 2, 120, pictureSize);
        card.AddAmount(block.Face, 76).Rect.Around(width / 2, 262, width - 32, 84);
        card.AddPrice(block.Face, 54, radius: 28).At(24, 308, width - 48, 102);
        return block.Object.Add(card);
    }

    /// <summary>For what stands alone in its row.</summary>
    public static ShopCard AddWide(UiRect parent, IAPReward reward, Tone tone, float width)
    {
        var (block, card) = Begin(parent, reward, tone, radius: 52);
        block.Rect.Size = new Vector2(width, WideHeight);
        var stage = block.Face.AddImage("Stage", new BoxSprite(StageColor, radius: 40)).Rect.At(24, 24, 400, 252);
        // The rays are 560 across and the stage 400 by 252, so a mask cuts them off at its edges.
        var light = stage.NewChild<RectMask>("Light");
        light.Rect.Fill();
        light.Rect.AddImage("Rays", new RaysSprite(Color.White with { A = 0.5f })).Rect.Around(200, 126, 560, 560);
        card.Picture = RewardPicture.Add(block.Face, 224, 142, 350);
        // Reaches from 431 to 637, between the stage, which ends at 424, and the price, which
        // begins at 644.
        card.AddAmount(block.Face, 150).Rect.Around(534, 150, 206, 190);
        // The price takes the width that is left, less 34 at the right edge: 222 on a card of 900.
        // The width must therefore be well above 678.
        card.AddPrice(block.Face, 80, radius: 40).At(644, 66, width - 678, 168);
        return block.Object.Add(card);
    }

    /// <summary>Upgrades change the worth of coins, and the factor of some boosts.</summary>
    protected override void OnEnabled()
    {
        Picture.Show(Reward);
        amount.Text = Scaler.LabelOf(Reward);
    }

    private static (Block Block, ShopCard Card) Begin(UiRect parent, IAPReward reward, Tone tone, float radius)
    {
        var block = Block.Add(parent, reward.ItemSprite, tone, radius, lip: 18);
        block.TurnsGrey = false;
        return (block, new ShopCard { Reward = reward, Button = block.AddControl<QLButton>() });
    }

    private Label AddAmount(UiRect face, float size)
    {
        amount = face.AddText("Amount", "", Theme.Text(size));
        // Long amounts shrink to 40 percent at most, from 76 to about 30.
        amount.SmallestSize = size * 0.4f;
        return amount;
    }

    private UiRect AddPrice(UiRect face, float size, float radius)
    {
        // Green holds until the first Price arrives. Begin must have set Button by now, since the
        // plate becomes its obstacle.
        plate = face.AddImage("Price", new BoxSprite(Tone.Green.Top, Tone.Green.Bottom, radius));
        (plateRadius, tag, Button.Obstacle) = (radius, PriceTag.Add(plate.Rect, size), plate.Rect);
        return plate.Rect;
    }
}
