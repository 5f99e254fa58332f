using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>A ribbon that carries the title of a result.</summary>
public sealed class Ribbon : UiComponent
{
    public const float Height = 134;

    public Label Title { get; private set; } = null!;

    public static Ribbon Add(UiRect parent, string title, Tone? tone = null)
    {
        tone ??= Tone.Red;
        var rect = parent.NewChild("Ribbon");
        AddTail(rect, tone, side: 0);
        AddTail(rect, tone, side: 1);
        var block = Block.Add(rect, "Block", tone, radius: 40);
        block.Rect.Fill();
        var label = block.Face.AddText("Title", title, Theme.Text(104));
        label.SmallestSize = 48;
        label.Rect.Fill(40, 0, 40, 0);
        return rect.Object.Add(new Ribbon { Title = label });
    }

    private static void AddTail(UiRect ribbon, Tone tone, int side)
    {
        var tail = ribbon.AddImage("Tail", new RibbonTailSprite(tone));
        var outwards = (side * 2) - 1;
        tail.Rect.Pivot = new Vector2(0, 0.5f);
        tail.Rect.Hang(new Vector2(side, 0.5f), -50 * outwards, -29, 138, 112);
        tail.Transform.LocalScale = new Vector3(outwards, 1, 1);
    }
}

/// <summary>The end of a ribbon, cut out like a swallow's tail; it points to the right.</summary>
public sealed record RibbonTailSprite(Tone Tone) : Sprite
{
    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        Fill(canvas, size, 0, Theme.Navy);
        Fill(canvas, size, 8, Tone.Lip);
    }

    private static void Fill(SKCanvas canvas, Vector2 size, float inset, Color color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color.ToSkia() };
        // The slanted edges need a little more than the inset to keep the outline even.
        var (right, notch) = (size.X - (inset * 1.75f), size.X - 38 - (inset * 1.25f));
        using var builder = new SKPathBuilder();
        builder.AddPoly([new(0, inset), new(right, inset), new(notch, size.Y / 2), new(right, size.Y - inset), new(0, size.Y - inset)], close: true);
        using var path = builder.Detach();
        canvas.DrawPath(path, paint);
    }
}
