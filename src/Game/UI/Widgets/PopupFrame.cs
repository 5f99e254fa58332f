using Engine.Input;
using Engine.UI;
using QL.Sound;

namespace Game.UI;

/// <summary>
/// A panel in the middle of a darkened screen, with a title on its upper edge and perhaps a cross to close it. A tap beside the panel does that, too.
/// </summary>
public sealed class PopupFrame
{
    private PopupFrame(UiRect panel, Block banner, LocalizedLabel title, Button? close) =>
        (Panel, Banner, Title, Close) = (panel, banner, title, close);

    public UiRect Panel { get; }

    /// <summary>The block behind the title.</summary>
    public Block Banner { get; }

    public LocalizedLabel Title { get; }

    /// <summary>Null where the popup must stay.</summary>
    public Button? Close { get; }

    public static PopupFrame Add(UiRect screen, string titleTerm, float height, bool canClose = true)
    {
        var shade = AddShade(screen);
        var panel = screen.AddPanel("Panel").Rect.Around(CanvasSpace.Width / 2, CanvasSpace.Height / 2, 900, height);
        var banner = Block.Add(panel, "Title", Tone.Red, radius: 48, lip: 16, rim: 7);
        banner.Rect.Hang(new Vector2(0.5f, 1), 0, 6, 660, 150);
        var title = banner.Face.AddText("Text", "", Theme.Text(84));
        title.SmallestSize = 40;
        title.Rect.Fill(30, 0, 30);
        var close = canClose ? AddCross(panel) : null;
        if (close is not null)
            shade.Object.Add(new TapForwarder { Button = close });

        return new PopupFrame(panel, banner, title.Says(titleTerm, isUpperCase: true), close);
    }

    /// <summary>A coloured plate below the title, for the picture of what the popup is about. Rays shine behind its middle.</summary>
    public UiRect AddStage(Color top, Color bottom, float height)
    {
        var stage = Panel.AddImage("Stage", new BoxSprite(top, bottom, radius: 36)).Rect.At(40, 112, 820, height);
        var light = stage.NewChild<RectMask>("Light");
        light.Rect.Fill();
        light.Rect.AddImage("Rays", new RaysSprite(Color.White with { A = 0.4f }, Count: 16)).Rect.Around(410, height / 2, 940, 940);
        return stage;
    }

    /// <summary>Darkens what lies behind and keeps pointers from it.</summary>
    public static Image AddShade(UiRect screen)
    {
        var shade = screen.NewChild<Image>("Shade");
        shade.Color = Theme.Ink with { A = 0.62f };
        shade.Object.Add<WindowCover>();
        return shade;
    }

    private static Button AddCross(UiRect panel)
    {
        var cross = IconButton.Add(panel, "Close", Tone.Red, "close", size: 108);
        cross.Rect.Hang(Vector2.One, -18, -14, 108, 108);
        (cross.Button.Sound, cross.Button.Key) = (SoundPresetId.BackButton, Key.Escape);
        return cross.Button;
    }
}
