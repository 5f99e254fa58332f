using Engine.UI;

namespace Game.UI;

/// <summary>Paper that falls over the whole window, once for each time that it is played.</summary>
public sealed class Confetti : UiComponent
{
    private const float Seconds = 1.1f;

    /// <summary>For each unit of the window's width, so that it falls as thick in every window.</summary>
    private const float PiecesPerUnit = 0.085f;

    private static readonly ParticleFlight Fall = new()
    {
        DirectionDegrees = 180,
        SpreadDegrees = 40,
        Speed = new(420, 820),
        Gravity = 110,
        Size = new(14, 27),
        SpinDegrees = new(-120, 120),
        Tumbles = new(0.4f, 1.3f),
        LifeSeconds = new(3, 4.5f),
        FadeStart = 0.8f,
    };

    private UiParticles paper = null!;

    public static IReadOnlyList<Color> Colors { get; } =
    [
        Color.FromHex("FF3B5C"), Color.FromHex("FFD21F"), Color.FromHex("35AEF5"),
        Color.FromHex("7CE84F"), Color.FromHex("B57BFF"), Color.FromHex("FF9300"),
    ];

    /// <summary>It falls before all that was added to the screen earlier.</summary>
    public static Confetti Add(UiRect screen)
    {
        var cover = screen.NewChild<WindowCover>("Confetti");
        var paper = cover.Rect.NewChild<UiParticles>("Paper");
        paper.Sprites = [new BoxSprite(Color.White, radius: 3) { Size = new Vector2(20, 27) }];
        (paper.Colors, paper.Flight, paper.Duration, paper.UsesUnscaledTime) = (Colors, Fall, Seconds, true);
        // The cover is larger than the window, whose upper edge lies here.
        (paper.Rect.AnchorMin, paper.Rect.AnchorMax, paper.Rect.SizeDelta) = (new Vector2(0.08f, 0.92f), new Vector2(0.92f), new Vector2(0, 30));
        return cover.Object.Add(new Confetti { paper = paper });
    }

    public void Play()
    {
        paper.Rate = paper.Rect.Size.X * PiecesPerUnit / Seconds;
        paper.Play();
    }
}
