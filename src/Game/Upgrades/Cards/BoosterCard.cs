using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Upgrades;

/// <summary>A tall button for the side of a screen that sells the booster: its rocket, a price in diamonds, its level, a word below.</summary>
public sealed class BoosterCard : UiComponent
{
    private Image plate = null!;
    private PriceTag price = null!;
    private Label level = null!;
    private Sequence? swing;
    private bool isCalling;

    public QLButton Button { get; private set; } = null!;

    public Label Caption { get; private set; } = null!;

    /// <summary>A small "i" on its corner. What explains the booster is up to others.</summary>
    public QLButton Info { get; private set; } = null!;

    public Price Price
    {
        set
        {
            plate.Sprite = new BoxSprite(value.Tone.Top, value.Tone.Bottom, radius: 24, rim: 4);
            Button.Ask(value);
            // Keys find it in its place when there is nothing more to buy, too.
            Button.IsCostly = true;
            price.Show(value);
        }
    }

    /// <summary>Empty hides its chip.</summary>
    public string Level
    {
        set
        {
            level.Text = value;
            level.Transform.Parent!.Object.IsActiveSelf = value.Length > 0;
        }
    }

    /// <summary>Swings again and again, so that the player notices what can be had.</summary>
    public bool IsCalling
    {
        get => isCalling;
        set
        {
            if (isCalling == value)
                return;

            isCalling = value;
            Rest();
            if (value)
                swing = NewSwing().AppendPause(Ring.PauseBetweenRings).Forever();
        }
    }

    private BoosterRing Ring => field ??= World.Settings<UpgradeCardSettings>().Ring;

    public static BoosterCard Add(UiRect parent, string name)
    {
        var block = Block.Add(parent, name, Tone.Red, radius: 46, lip: 10, rim: 5);
        // Its price tells whether it can be used.
        block.TurnsGrey = false;
        block.Rect.Size = new Vector2(160, 204);
        var card = block.Object.Add(new BoosterCard { Button = block.AddControl<QLButton>() });
        block.Face.AddIcon("rocket").Rect.Around(80, 66, 142, 142);
        card.plate = block.Face.AddImage("Price", new BoxSprite(Color.White));
        card.plate.Rect.Around(80, 157, 132, 56);
        card.Button.Obstacle = card.plate.Rect;
        card.price = PriceTag.Add(card.plate.Rect, 38);
        card.AddLevel(block.Face);
        card.Caption = block.Rect.AddText("Caption", "", Theme.Text(34));
        card.Caption.SmallestSize = 24;
        card.Caption.Rect.Hang(new Vector2(0.5f, 0), 0, -26, 200, 44);
        block.WidenFocus(card.Button, below: 42);
        card.AddInfo(block.Rect);
        return card;
    }

    /// <summary>Swings once for what the player has just got.</summary>
    public void Cheer()
    {
        isCalling = false;
        Rest();
        swing = NewSwing();
    }

    protected override void OnDisabled()
    {
        isCalling = false;
        Rest();
    }

    private void AddLevel(UiRect face)
    {
        var chip = face.AddImage("Level", new BoxSprite(Theme.Navy, radius: 22));
        chip.Rect.Around(30, 12, 92, 44);
        level = chip.Rect.AddText("Text", "", Theme.Plain(30));
        level.SmallestSize = 20;
        level.Rect.Fill(8, 0, 8, 0);
        Level = "";
    }

    private void AddInfo(UiRect block)
    {
        var sign = block.AddImage("Info", new BoxSprite(Theme.Navy, radius: 24));
        sign.Rect.Around(144, 12, 48, 48);
        sign.Rect.AddIcon("info", shadow: 0).Rect.Fill(5, 5, 5, 5);
        Info = sign.Rect.AddButton(top: 30, bottom: 22, x: 26);
    }

    private Sequence NewSwing() => Transform.Swing(Ring.SwingAngle, Ring.SwingVibrato, Ring.SwingDuration / Ring.SwingVibrato);

    private void Rest()
    {
        swing?.Kill();
        Transform.LocalRotation = Quaternion.Identity;
    }
}
