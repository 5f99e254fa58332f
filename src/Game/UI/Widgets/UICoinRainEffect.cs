using Engine.UI;

namespace Game.UI;

/// <summary>Coins that fall behind what stands on an area, for as long as it shows.</summary>
public sealed class UICoinRainEffect : UiComponent
{
    private static readonly FloatRange FallSpeed = new(70, 150);

    private UiParticles coins = null!;

    /// <summary>How many are to be seen at a time.</summary>
    public int CoinCount { get; init; } = 14;

    public static UICoinRainEffect Add(UiRect area)
    {
        var view = area.NewChild<RectMask>("Coin rain").Rect.Fill();
        var coins = view.NewChild<UiParticles>("Coins");
        coins.Sprites = [Parts.Picture("coin", shadow: 0) with { Size = new Vector2(64) }];
        (coins.Alpha, coins.StartsFull, coins.UsesUnscaledTime) = (0.9f, true, true);
        // They come from above the area, a little inside of its edges.
        (coins.Rect.AnchorMin, coins.Rect.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        (coins.Rect.SizeDelta, coins.Rect.AnchoredPosition) = (new Vector2(-48, 0), new Vector2(0, 40));
        return view.Object.Add(new UICoinRainEffect { coins = coins });
    }

    protected override void OnEnabled()
    {
        var way = Rect.Size.Y + 80;
        coins.Flight = new ParticleFlight
        {
            DirectionDegrees = 180,
            SpreadDegrees = 14,
            Speed = FallSpeed,
            Gravity = 0,
            Size = 64,
            SpinDegrees = 0,
            Tumbles = new(0.5f, 0.9f),
            LifeSeconds = way / FallSpeed.Min,
            FadeStart = 1,
        };
        coins.Rate = CoinCount * (FallSpeed.Min + FallSpeed.Max) / 2 / way;
        coins.Play();
    }
}
