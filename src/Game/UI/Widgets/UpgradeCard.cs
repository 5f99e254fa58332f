/*
 * Builds a card on a Block and keeps what changes on it within reach. Add attaches the component
 * first, and Build then fills the block's face, so the lamps and the price exist only once Build
 * has run; the setters for steps and paying rely on them. The texts start empty and are up to the
 * caller, as is what a click on the button does.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>A card to buy the next level of something: name, picture, level, steps to the next new part, price.</summary>
public sealed class UpgradeCard : UiComponent
{
    private const int LampCount = 5;

    /// <summary>
    /// Holds the lights, not their sockets, so an unlit lamp still shows its dark socket.
    /// </summary>
    private readonly Image[] lamps = new Image[LampCount];
    private Image price = null!;
    private bool canPay = true;

    public Block Block { get; private set; } = null!;

    public Button Button { get; private set; } = null!;

    public Label Title { get; private set; } = null!;

    public Label Level { get; private set; } = null!;

    public Label Price { get; private set; } = null!;

    public Image Picture { get; private set; } = null!;

    /// <summary>How many of the five lamps are lit.</summary>
    public int Steps
    {
        set
        {
            // With 3, lamps 0 to 2 light up; 0 or less lights none, 5 or more lights all.
            for (var i = 0; i < LampCount; i++)
                lamps[i].Object.IsActiveSelf = i < value;
        }
    }

    /// <summary>False turns only the price grey: the card itself still answers.</summary>
    public bool CanPay
    {
        get => canPay;
        set
        {
            canPay = value;
            var tone = value ? Tone.Green : Tone.Grey;
            price.Sprite = new BoxSprite(tone.Top, tone.Bottom, radius: 22, rim: 4);
            Price.Color = value ? Color.White : Theme.CannotPay;
        }
    }

    public static UpgradeCard Add(UiRect parent, string name, Tone tone, string icon)
    {
        var block = Block.Add(parent, name, tone, radius: 48, lip: 18);
        var card = block.Object.Add(new UpgradeCard { Block = block, Button = block.AddControl<QLButton>() });
        card.Build(block.Face, icon);
        return card;
    }

    private void Build(UiRect face, string icon)
    {
        face.AddImage("Stage", new BoxSprite(Color.White with { A = 0.24f }, radius: 34)).Rect.Hang(new Vector2(0.5f, 1), 0, -170, 280, 172);
        Picture = face.AddIcon(icon, shadow: 6, edge: 5);
        Picture.Rect.Hang(new Vector2(0.5f, 1), 0, -152, 216, 216);
        Title = AddLine(face, "Title", 44, -40);
        Level = AddLine(face, "Level", 46, -243);
        // The offsets are -80, -40, 0, 40 and 80. The 2 is the middle index of five and has to
        // change with LampCount.
        for (var i = 0; i < LampCount; i++)
            lamps[i] = AddLamp(face, (i - 2) * 40);

        // Only after the loop, because the setter touches each lamp.
        Steps = 0;
        // The same plate as CanPay draws for true, with which canPay starts. The setter can't do
        // it yet: it also colours the Price label, which AddPrice makes below.
        price = face.AddImage("Price", new BoxSprite(Tone.Green.Top, Tone.Green.Bottom, radius: 22, rim: 4));
        price.Rect.Hang(new Vector2(0.5f, 1), 0, -335, 268, 58);
        AddPrice(price.Rect);
    }

    private static Label AddLine(UiRect face, string name, float size, float y)
    {
        var label = face.AddText(name, "", Theme.Text(size));
        label.SmallestSize = 30;
        label.Rect.Hang(new Vector2(0.5f, 1), 0, y, 280, 60);
        return label;
    }

    private static Image AddLamp(UiRect face, float x)
    {
        var socket = face.AddImage("Lamp", new BoxSprite(Theme.Ink with { A = 0.55f }, radius: 8));
        socket.Rect.Hang(new Vector2(0.5f, 1), x, -283, 30, 16);
        var light = socket.Rect.AddImage("Light", new BoxSprite(Color.FromHex("FFF3A0"), Color.FromHex("FFC914"), radius: 5));
        // An inset of 3 leaves 24 by 10. The radius of 5 is the socket's 8 less 3, which keeps the
        // border even round the corners.
        light.Rect.Fill(3, 3, 3, 3);
        return light;
    }

    /// <summary>Coin and amount stand together in the middle, however long the amount is.</summary>
    private void AddPrice(UiRect field)
    {
        var row = field.NewChild<HorizontalLayout>("Row");
        (row.Alignment, row.Spacing, row.FitsWidth) = (new Vector2(0.5f, 0.5f), 6, true);
        row.Rect.Fill();
        var coin = row.Rect.AddIcon("coin", shadow: 0);
        // The coin is higher than its plate, 66 against 58, so it stands out 4 above and below
        // when centred.
        coin.Rect.Size = new Vector2(66, 66);
        coin.Object.Add<LayoutElement>().Preferred = new Vector2(66, 66);
        Price = row.Rect.AddText("Amount", "", Theme.Text(46));
        Price.Rect.Size = new Vector2(100, 58);
    }
}
