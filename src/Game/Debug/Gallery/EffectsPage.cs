using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace Game.Debug.Gallery;

internal static class EffectsPage
{
    public static void Build(UiRect page, GalleryWords words)
    {
        page.AddText("Title", "EFFECTS", Theme.Display(104)).Rect.Around(540, 110, 900, 130);
        AddShine(page, words);
        AddFills(page);
        AddTiles(page);
        AddConfetti(page);
        page.Object.Add<GalleryMotion>();
    }

    /// <summary>A bright bar runs over a button and shows only where the button is.</summary>
    private static void AddShine(UiRect page, GalleryWords words)
    {
        var block = Block.Add(page, "Shine", Tone.Yellow, radius: 64, lip: 22, rim: 8);
        block.Rect.Around(540, 320, 780, 212);
        var mask = block.Face.NewChild<ShapeMask>("Mask");
        mask.Shape = new BoxSprite(Color.White, radius: 64);
        mask.Rect.Fill();
        var bar = mask.Rect.AddImage("Bar", new BoxSprite(Color.White with { A = 0.55f }, radius: 1));
        bar.Rect.Hang(new Vector2(0, 0.5f), -100, 0, 70, 320);
        bar.Transform.LocalRotation = Rotations.FromEuler(0, 0, -20);
        block.Face.AddText("Text", words.Boost, Theme.Text(84));
        block.AddControl<Button>();
    }

    private static void AddFills(UiRect page)
    {
        FillKind[] kinds = [FillKind.FromLeft, FillKind.FromTop, FillKind.Radial, FillKind.Radial, FillKind.Radial];
        for (var i = 0; i < kinds.Length; i++)
        {
            var image = page.AddImage($"Fill {kinds[i]}", Parts.Picture("coin", shadow: 0));
            image.Rect.Around(140 + (i * 200), 560, 180, 180);
            (image.Fill, image.FillAmount, image.FillsClockwise) = (kinds[i], 0.3f + (i * 0.12f), i != 4);
        }
    }

    private static void AddTiles(UiRect page)
    {
        var view = page.NewChild<RectMask>("Tiles").Rect.At(110, 700, 860, 240);
        var tiles = view.AddImage("Pattern", Parts.Picture("star", shadow: 0) with { Size = new Vector2(80) });
        tiles.TileScale = 1;
        tiles.Rect.Fill();
    }

    private static void AddConfetti(UiRect page)
    {
        var confetti = Confetti.Add(page);
        var block = Block.Add(page, "Again", Tone.Blue);
        block.Rect.Around(540, 1620, 420, 132);
        block.Face.AddText("Text", "AGAIN", Theme.Text(68));
        block.AddControl<Button>().Clicked += confetti.Play;
    }
}

/// <summary>Sets the page in motion, and counts a number up each frame.</summary>
public sealed class GalleryMotion : UiComponent, IFrameUpdate
{
    private Label counter = null!;

    public void FrameUpdate()
    {
        Span<char> digits = stackalloc char[16];
        ((int)(World.Clock.Time * 100)).TryFormat(digits, out var length);
        counter.SetText(digits[..length]);
    }

    protected override void OnCreated()
    {
        counter = Rect.AddText("Counter", "0", Theme.Display(148));
        counter.Rect.Around(540, 1040, 900, 180);
        Transform.FindDeep("Bar")!.Object.Require<UiRect>().AnchoredXTo(900, 1.1f)
            .WithEase(Ease.InOutSine).Forever();
        Transform.FindDeep("Again")!.Pulse();
    }
}
