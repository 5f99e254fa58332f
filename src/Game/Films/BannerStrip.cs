/*
 * Rolls a picture along a row of coins, each of which vanishes once it is passed. Open makes a
 * canvas that outlives scenes, OnCreated fills it once, and FrameUpdate works out place, hop, tilt
 * and coins from a single time, so nothing needs a reset when a round begins.
 */
using Engine.UI;
using Game.UI;

namespace Game.Films;

/// <summary>
/// A narrow strip at the bottom of the window: the whirlix rolls to its coins, again and again.
/// The game asks for none yet; the page ADVERTS of the gallery does.
/// </summary>
internal sealed class BannerStrip : UiComponent, IFrameUpdate
{
    /// <summary>Above the screens, below films.</summary>
    private const int SortingOrder = 150;

    private const float Height = 130;
    private const float RoundSeconds = 6;

    private readonly List<Image> coins = [];
    private Image whirlix = null!;
    private float time;

    public static BannerStrip Open(GameWorld world) =>
        new SceneObject("Banner", world.Scenes.Persistent).Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill().Object.Add<BannerStrip>();

    public void FrameUpdate()
    {
        // Unscaled, so the strip keeps moving when the game's own time is slowed or stopped.
        time = Numbers.Repeat(time + World.Clock.UnscaledDelta, RoundSeconds);
        // 120 is the width of the picture, so it is outside the window at both ends and its jump
        // back isn't seen.
        var x = Numbers.Lerp(-120, CanvasSpace.Width + 120, time / RoundSeconds);
        // Two hops a second: at 0.25 s the sine is 1 and the height 14 + 26 = 40, at 0.5 s it is
        // 14 again.
        var hop = MathF.Abs(MathF.Sin(time * MathF.PI * 2));
        whirlix.Rect.AnchoredPosition = new Vector2(x, 14 + (26 * hop));
        whirlix.Transform.LocalRotation = Rotations.FromEuler(0, 0, 8 * MathF.Sin(time * 5));
        foreach (var coin in coins)
            coin.Alpha = coin.Rect.AnchoredPosition.X > x ? 1 : 0;
    }

    protected override void OnCreated()
    {
        var strip = Rect.AddImage(
            "Strip", new BoxSprite(Color.FromHex("4FB9FF"), Color.FromHex("1E86F5"), radius: 0, rim: 6), isHitTarget: true).Rect;
        (strip.AnchorMin, strip.AnchorMax, strip.Pivot) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));
        (strip.SizeDelta, strip.AnchoredPosition) = (new Vector2(0, Height), Vector2.Zero);
        for (var i = 0; i < 5; i++)
        {
            var coin = strip.AddIcon("coin");
            coin.Rect.Hang(new Vector2(0, 0.5f), 200 + (170 * i), 0, 76, 76);
            coins.Add(coin);
        }

        whirlix = strip.AddIcon("whirlix-4");
        whirlix.Rect.Pivot = new Vector2(0.5f, 0);
        whirlix.Rect.Hang(Vector2.Zero, 0, 0, 120, 120);
    }
}
