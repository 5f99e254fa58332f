using Engine.Content;
using Engine.UI;

namespace Game.UI;

/// <summary>Coins that fall behind what stands on an area, for as long as it shows.</summary>
public sealed class UICoinRainEffect : UiComponent
{
    /// <summary>Speeds of spinning count the pictures of a turn, although these coins turn smoothly.</summary>
    private const float PicturesPerTurn = 20;

    private UiParticles coins = null!;

    public static UICoinRainEffect Add(UiRect area)
    {
        var view = area.NewChild<RectMask>("Coin rain").Rect.Fill();
        var coins = view.NewChild<UiParticles>("Coins");
        coins.StartsFull = true;
        // They come from above the area, a little inside of its edges.
        (coins.Rect.AnchorMin, coins.Rect.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        (coins.Rect.SizeDelta, coins.Rect.AnchoredPosition) = (new Vector2(-48, 0), new Vector2(0, 40));
        return view.Object.Add(new UICoinRainEffect { coins = coins });
    }

    /// <summary>Rains as the settings say by now.</summary>
    /// <param name="keepPositions">Coins fall on from where they are. Otherwise others take their place.</param>
    public void Refresh(bool keepPositions)
    {
        var rain = World.Settings<InterfaceBackgroundSettings>().Rain;
        var (way, speed) = (Rect.Size.Y + 80, (rain.MinFallSpeed + rain.MaxFallSpeed) / 2);
        coins.Sprites = [Parts.Picture("coin", shadow: 0) with { Size = new Vector2(rain.CoinSize) }];
        (coins.Color, coins.UsesUnscaledTime) = (rain.CoinColor, rain.UseUnscaledTime);
        coins.Flight = new ParticleFlight
        {
            DirectionDegrees = 180,
            SpreadDegrees = 2 * float.RadiansToDegrees(MathF.Atan2(rain.HorizontalDrift, speed)),
            Speed = new(rain.MinFallSpeed, rain.MaxFallSpeed),
            Gravity = 0,
            Size = rain.CoinSize,
            SpinDegrees = 0,
            Tumbles = new(rain.MinSpinFps / PicturesPerTurn, rain.MaxSpinFps / PicturesPerTurn),
            LifeSeconds = way / rain.MinFallSpeed,
            FadeStart = 1,
        };
        coins.Rate = rain.CoinCount * speed / way;
        if (keepPositions)
            coins.Renew();
        else
        {
            coins.Clear();
            coins.Play();
        }
    }

    protected override void OnEnabled()
    {
        World.Find<SettingsStore>()?.Changed += FallOn;
        Refresh(keepPositions: false);
    }

    protected override void OnDisabled() => World.Find<SettingsStore>()?.Changed -= FallOn;

    private void FallOn() => Refresh(keepPositions: true);
}
