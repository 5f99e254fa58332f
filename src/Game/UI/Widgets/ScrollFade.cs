using Engine.UI;

namespace Game.UI;

/// <summary>Lets what is scrolled fade at both ends of its view, for as long as more comes there.</summary>
public sealed class ScrollFade : UiComponent, IFrameUpdate
{
    private const float Reach = 90;

    private ScrollView view = null!;
    private Image top = null!;
    private Image bottom = null!;

    /// <param name="topColor">Of the ground at the upper end of the view.</param>
    /// <param name="bottomColor">At its lower end.</param>
    public static void Add(ScrollView view, Color topColor, Color bottomColor)
    {
        var top = view.Rect.AddImage("Fade above", new BoxSprite(topColor, topColor with { A = 0 }, radius: 0));
        top.Rect.Hang(new Vector2(0.5f, 1), 0, -Reach / 2, view.Rect.Size.X, Reach);
        var bottom = view.Rect.AddImage("Fade below", new BoxSprite(bottomColor with { A = 0 }, bottomColor, radius: 0));
        bottom.Rect.Hang(new Vector2(0.5f, 0), 0, Reach / 2, view.Rect.Size.X, Reach);
        view.Object.Add(new ScrollFade { view = view, top = top, bottom = bottom });
    }

    public void FrameUpdate()
    {
        var (seen, all) = (Rect.Box, view.Content!.BoundsIn(Transform));
        top.Alpha = Numbers.Clamp01((all.Top - seen.Top) / Reach);
        bottom.Alpha = Numbers.Clamp01((seen.Y - all.Y) / Reach);
    }
}
