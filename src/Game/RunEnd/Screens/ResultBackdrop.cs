using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards;

/// <summary>What lies between the world and a result: a blue shade that stops pointers, and rays behind what is celebrated.</summary>
internal static class ResultBackdrop
{
    /// <summary>Of the rays behind what is better than usual.</summary>
    public static readonly Color GoldenLight = Color.FromHex("FFF0B0");

    private const float RaysSize = 1500;

    /// <summary>White, so that screens share the large picture and only tint it.</summary>
    private static readonly RaysSprite Rays = new(Color.White, Count: 16);

    /// <summary>Stands higher than the middle of the window.</summary>
    /// <returns>The rays.</returns>
    public static Image Add(UiRect screen, float raysY, float raysSize = RaysSize)
    {
        var shade = screen.NewChild<Image>("Shade");
        (shade.Color, shade.BottomColor) = (Color.FromHex("1D5FE0") with { A = 0.66f }, Color.FromHex("152A94") with { A = 0.94f });
        shade.Object.Add<WindowCover>();
        return AddRays(screen, raysY, raysSize);
    }

    public static Image AddRays(UiRect screen, float y, float size)
    {
        var rays = screen.AddImage("Rays", Rays);
        rays.Rect.Around(CanvasSpace.Width / 2, y, RaysSize, RaysSize);
        rays.Transform.LocalScale = new Vector3(size / RaysSize);
        return rays;
    }
}
