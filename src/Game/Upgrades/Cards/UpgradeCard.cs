using Engine.Input;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using UI.CarUpgradeQuest;

namespace Game.Upgrades;

/// <summary>
/// A card to buy the next level of something: name, picture, value, level, lamps, and its price in coins and in diamonds. All of it
/// is the button that takes coins, except for the block that takes diamonds, and for the value, which can be explained.
/// </summary>
public sealed class UpgradeCard : UiComponent
{
    public const float Width = 322;
    public const float Height = 446;

    private static readonly TextStyle OnlyLine = Theme.Display(58, Theme.Gold);
    private static readonly TextStyle FirstLine = Theme.Display(46, Theme.Gold);

    private static readonly Color Unseen = Color.White with { A = 0 };

    /// <summary>Its plate only shows below the mouse or a finger.</summary>
    private static readonly ControlTints ValueTints = new()
    {
        Normal = Unseen, Highlighted = Unseen with { A = 0.25f }, Pressed = Unseen with { A = 0.4f }, Disabled = Unseen,
    };

    private Image picture = null!;
    private Label detail = null!;
    private Image coins = null!;
    private Block diamonds = null!;
    private Label maximum = null!;

    /// <summary>Where that is all.</summary>
    private Label reach = null!;
    private UiRect? offered;
    private Tween? rise;

    /// <summary>What stands on the card sinks with it.</summary>
    public UiRect Face { get; private set; } = null!;

    public QLButton Button { get; private set; } = null!;

    public QLButton DiamondButton { get; private set; } = null!;

    /// <summary>Lies around the value, with a small "i". What explains it is up to others.</summary>
    public QLButton ValueButton { get; private set; } = null!;

    /// <summary>Of the picture.</summary>
    public string Icon { get; private set; } = "";

    public NameStrip Head { get; private set; } = null!;

    public Label Title => Head.Name;

    public Label Level { get; private set; } = null!;

    public SpinnerCarUpgradeProgress Lamps { get; private set; } = null!;

    public Label Price { get; private set; } = null!;

    public Label DiamondPrice { get; private set; } = null!;

    /// <summary>What the level gives. It may have a second, smaller line; see <see cref="ShowValue"/>.</summary>
    public Label Value { get; private set; } = null!;

    public static UpgradeCard Add(UiRect parent, string name, Tone tone, string icon)
    {
        var block = Block.Add(parent, name, tone, radius: 48, lip: 18);
        // Its prices tell whether it can be used.
        block.TurnsGrey = false;
        var card = block.Object.Add(new UpgradeCard { Face = block.Face, Button = block.AddControl<QLButton>() });
        card.Button.IsCostly = true;
        card.Build(icon);
        return card;
    }

    public void ShowPicture(string icon) => (Icon, picture.Sprite) = (icon, PictureOf(icon));

    /// <param name="text">One line or two.</param>
    public void ShowValue(string text)
    {
        var end = text.IndexOf('\n');
        Value.Style = end < 0 ? OnlyLine : FirstLine;
        Value.Rect.Around(236, end < 0 ? 152 : 130, 130, end < 0 ? 80 : 56);
        Value.Text = end < 0 ? text : text[..end];
        detail.Text = end < 0 ? "" : text[(end + 1)..];
        // A long word reaches below the picture, which is narrow there.
        var width = Math.Clamp(detail.WidthOf(detail.Text), 140, 156);
        detail.Rect.At(306 - width, 166, width, 40);
    }

    /// <summary>Lets the value swell, as it has just become better.</summary>
    public void CheerValue(float delaySeconds = 0)
    {
        rise?.Kill();
        rise = Value.Transform.Punch(1.3f, 0.07f, 0.25f).WithDelay(delaySeconds);
    }

    public void ShowPrice(string price, bool canPay)
    {
        Price.Text = price;
        Paint(canPay);
        Button.Ask(UI.Price.InCoins(price, canPay));
        maximum.Text = "";
        PlacePrices();
    }

    public void ShowDiamondPrice(Price price)
    {
        DiamondPrice.Text = price.Text;
        DiamondPrice.Color = LettersOf(price.CanPay);
        diamonds.Tone = price.Tone;
        DiamondButton.Ask(price);
    }

    /// <summary>There is nothing more to buy: a word of praise takes the place of both prices.</summary>
    /// <param name="where">In small letters below it.</param>
    public void ShowMaximum(string word, string where = "")
    {
        Paint(canPay: false);
        Button.Ask(UI.Price.Unavailable(0));
        maximum.Text = word;
        reach.Text = where;
        maximum.Rect.Around(146, where.Length == 0 ? 47 : 36, 260, 70);
        PlacePrices();
    }

    /// <summary>Lets an offer stand where the price in coins is; null brings that back.</summary>
    public void PlaceInsteadOfCoins(UiRect? offer)
    {
        offered = offer;
        PlacePrices();
    }

    private static PictureSprite PictureOf(string icon) => Parts.Picture(icon, shadow: 6, edge: 5);

    private static Tone ToneOf(bool canPay) => canPay ? Tone.Green : Tone.Grey;

    private static Color LettersOf(bool canPay) => canPay ? Color.White : Theme.CannotPay;

    private static Label AddLine(UiRect face, string name, TextStyle style, float x, float y, float width, float height)
    {
        var label = face.AddText(name, "", style);
        label.SmallestSize = 22;
        label.Rect.Around(x, y, width, height);
        return label;
    }

    private void Build(string icon)
    {
        Head = NameStrip.Add(Face);
        Head.Rect.At(6, 6, Width - 12, 58);
        Face.AddImage("Stage", new BoxSprite(Color.White with { A = 0.22f }, radius: 30)).Rect.At(14, 66, 294, 172);
        Icon = icon;
        picture = Face.AddImage("Picture", PictureOf(icon));
        picture.KeepsAspect = true;
        picture.Rect.Around(90, 148, 158, 158);
        AddValue();
        Level = AddLine(Face, "Level", Theme.Text(38), 84, 266, 130, 46);
        Level.Alignment = new Vector2(0, 0.5f);
        Lamps = SpinnerCarUpgradeProgress.Add(Face, 176, 266);
        AddCoins();
        AddDiamonds();
        var plate = Face.AddImage("Maximum", new BoxSprite(Theme.Navy, Theme.Ink, radius: 26));
        plate.Rect.At(16, 306, 292, 94);
        maximum = AddLine(plate.Rect, "Word", Theme.Display(54, Theme.Gold), 146, 47, 260, 70);
        reach = AddLine(plate.Rect, "Where", Theme.Plain(30), 146, 74, 270, 34);
        PlacePrices();
    }

    private void AddValue()
    {
        var plate = Face.AddImage("Explain", new BoxSprite(Color.White, radius: 30), isHitTarget: true);
        // Beside the middle of the card, which buys.
        plate.Rect.At(168, 66, 140, 142);
        Value = AddLine(Face, "Value", OnlyLine, 236, 152, 140, 80);
        detail = AddLine(Face, "Detail", Theme.Text(32), 236, 176, 144, 40);
        var sign = plate.Rect.AddImage("Sign", new BoxSprite(Theme.Navy with { A = 0.55f }, radius: 17));
        sign.Rect.Around(118, 22, 34, 34);
        sign.Rect.AddIcon("info", shadow: 0).Rect.Fill(3, 3, 3, 3);
        ValueButton = plate.Object.Add(new QLButton { Tints = ValueTints });
        var key = KeyCap.AddLetter(plate.Rect, "I", Key.PadNorth, 34);
        key.Rect.Around(78, 21, 34, 34);
        key.Place = Button;
    }

    /// <summary>Coin and amount stand together in the middle, however long the amount is.</summary>
    private void AddCoins()
    {
        coins = Face.AddImage("Coins", new BoxSprite(Color.White));
        coins.Rect.At(16, 306, 192, 94);
        var row = coins.Rect.NewChild<HorizontalLayout>("Row");
        (row.Alignment, row.Spacing, row.FitsWidth) = (new Vector2(0.5f), 4, true);
        row.Rect.Fill(8, 0, 12, 0);
        var coin = row.Rect.AddIcon("coin", shadow: 0);
        coin.Rect.Size = new Vector2(62);
        var size = coin.Object.Add<LayoutElement>();
        size.Min = size.Preferred = new Vector2(62);
        Price = row.Rect.AddText("Amount", "", Theme.Text(44));
        Price.SmallestSize = 24;
        Price.Rect.Size = new Vector2(100, 55);
    }

    private void AddDiamonds()
    {
        diamonds = Block.Add(Face, "Diamonds", Tone.Green, radius: 26, lip: 9, rim: 5);
        diamonds.TurnsGrey = false;
        diamonds.Rect.At(220, 302, 88, 100);
        diamonds.Face.AddIcon("diamond", shadow: 2).Rect.Around(44, 32, 56, 56);
        DiamondPrice = AddLine(diamonds.Face, "Amount", Theme.Text(36), 44, 70, 84, 44);
        diamonds.Rect.AddTouch(x: 6, top: 0, bottom: 0);
        DiamondButton = diamonds.AddControl<QLButton>();
        DiamondButton.Obstacle = diamonds.Rect;
    }

    private void PlacePrices()
    {
        var (plate, isComplete) = (maximum.Rect.ParentRect!, maximum.Text.Length > 0);
        coins.Object.IsActiveSelf = offered is null && !isComplete;
        diamonds.Object.IsActiveSelf = !isComplete;
        plate.Object.IsActiveSelf = offered is null && isComplete;
        Button.Obstacle = offered ?? (isComplete ? plate : coins.Rect);
    }

    private void Paint(bool canPay)
    {
        var tone = ToneOf(canPay);
        coins.Sprite = new BoxSprite(tone.Top, tone.Bottom, radius: 26, rim: 4);
        Price.Color = LettersOf(canPay);
    }
}
