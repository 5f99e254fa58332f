using Engine.UI;
using Game.UI;
using SkiaSharp;

namespace UI.Screens;

/// <summary>What the player sees while something loads: the whirlix in the sky, the name of the game, and a bar.</summary>
public sealed record LoadingPicture(ProgressBar Bar, Image Whirlix)
{
    private const float Beyond = 4000;

    /// <summary>Enough for a wide window.</summary>
    private const float HillWidth = 3600;
    private const float HillHeight = 620;

    private const float Shadow = 14;

    private static readonly Color Meadow = Color.FromHex("4CAF32");
    private static readonly Color SkyTop = Color.FromHex("1E7BEA");
    private static readonly Color SkyBottom = Color.FromHex("BDEBFF");

    public static LoadingPicture AddTo(UiRect screen, LoadingLabel word)
    {
        AddSky(screen);
        screen.AddImage("Hills", new PaintedSprite(PaintHills)).Rect.Hang(new Vector2(0.5f, 0), 0, HillHeight / 2, HillWidth, HillHeight);
        AddRing(screen);
        var whirlix = screen.AddIcon("spinner", Shadow);
        whirlix.Rect.Around(540, 800, 620, 620);
        whirlix.Object.Add<Swaying>();
        screen.AddText("Name", "WHIRLIX", Theme.Display(220)).Rect.Around(540, 330, 1040, 280);

        var label = screen.AddText("Loading", "", Theme.Text(58));
        label.Rect.Around(540, 1470, 900, 80);
        label.Object.Add(word);
        var bar = ProgressBar.Add(screen, "Progress", height: 56);
        bar.Rect.Around(540, 1560, 800, 56);
        return new LoadingPicture(bar, whirlix);
    }

    /// <summary>The player's own whirlix in place of the one that stands for the game.</summary>
    public void ShowWhirlix(string icon) => Whirlix.Sprite = Parts.Picture(icon, Shadow);

    /// <summary>It turns on where the bar can only wait.</summary>
    private static void AddRing(UiRect screen)
    {
        var ring = screen.AddImage("Ring", new RingSprite(Color.White with { A = 0.4f }, Width: 22));
        ring.Rect.Around(540, 800, 700, 700);
        ring.Fill = FillKind.Radial;
        ring.Object.Add(new LoadingAnimation { RunsEmpty = true });
    }

    /// <summary>Three rows of hills, the nearest the greenest.</summary>
    private static void PaintHills(SKCanvas canvas, Vector2 size)
    {
        AddHills(canvas, size, top: 40, height: 130, length: 940, shift: 0.3f, Color.FromHex("A6DDA0"), Color.FromHex("8FD27E"));
        AddHills(canvas, size, top: 190, height: 90, length: 1260, shift: 2.2f, Color.FromHex("86D25A"), Color.FromHex("6CC443"));
        AddHills(canvas, size, top: 360, height: 60, length: 1800, shift: 4, Color.FromHex("66C63C"), Meadow);
    }

    private static void AddHills(SKCanvas canvas, Vector2 size, float top, float height, float length, float shift, Color light, Color dark)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, size.Y);
        for (var x = 0f; x <= size.X; x += 20)
            builder.LineTo(x, top + (height * (0.5f - (0.5f * MathF.Sin((x / length * MathF.Tau) + shift)))));

        builder.LineTo(size.X, size.Y);
        using var hills = builder.Detach();
        canvas.Save();
        canvas.ClipPath(hills, antialias: true);
        canvas.FillBox(new SKRect(0, top, size.X, size.Y), 0, light, dark);
        canvas.Restore();
    }

    /// <summary>The gradient ends with the canvas; its colours go on to the edges of any window.</summary>
    private static void AddSky(UiRect screen)
    {
        var above = screen.NewChild<Image>("Above");
        above.Color = SkyTop;
        above.Rect.Fill(-Beyond, -Beyond, -Beyond, CanvasSpace.Height / 2);
        var below = screen.NewChild<Image>("Below");
        below.Color = Meadow;
        below.Rect.Fill(-Beyond, CanvasSpace.Height / 2, -Beyond, -Beyond);
        screen.AddImage("Sky", new BoxSprite(SkyTop, SkyBottom, radius: 0)).Rect.Fill(-Beyond, 0, -Beyond);
    }
}
