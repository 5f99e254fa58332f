using Engine.Graphics;
using Engine.UI;
using UI.Animation.Currency;

namespace Environment.Collectables;

/// <summary>A way over the screen, in pixels from the bottom left and metres from the camera.</summary>
/// <param name="Nearness">Part of its distance from the camera that is left at the end.</param>
internal readonly record struct CounterWay(Vector3 From, Vector2 To, float Nearness)
{
    /// <param name="t">0 at its start, 1 at its end.</param>
    public Vector3 At(float t) => new(Vector2.Lerp(From.AsVector2(), To, t), From.Z * Numbers.Lerp(1, Nearness, t));
}

/// <summary>Finds the ways from things on the road to the counters on the screen.</summary>
internal sealed class CounterWays(GameWorld world)
{
    private readonly RenderScene scene = RenderScene.Of(world);
    private string? lastObstacle;

    /// <returns>Null when it can't fly there. The log then tells why, but not again for each coin of a row.</returns>
    public CounterWay? Find(Collectable thing, CurrencyUIRegistry? counters, CollectFlight flight)
    {
        var (reward, currency) = thing.IsDiamond ? (RewardType.Gold, "hard") : (RewardType.Money, "soft");
        if (counters?.GetTarget(reward, flight.UiFlyScreen) is not { } counter || world.Find<UserInterface>() is not { } ui)
            return Report($"UI {currency}-currency target missing for {flight.UiFlyScreen};");

        if (scene.MainCamera is not { } camera)
            return Report("Gameplay camera missing for UI collect motion;");

        var (seen, area) = (camera.WorldToViewport(thing.Place), camera.PixelArea);
        return seen.Z <= 0
            ? Report("Pickup is behind the gameplay camera;")
            : new CounterWay(
                new Vector3(area.X + (seen.X * area.Width), area.Y + (seen.Y * area.Height), seen.Z),
                ui.Space.ToPixels(counter.WorldCenter),
                flight.UiCollectEndDepthFactor);
    }

    public Vector3 ToWorld(Vector3 seen) => scene.MainCamera?.ScreenToWorld(seen) ?? Vector3.Zero;

    private CounterWay? Report(string obstacle)
    {
        if (obstacle != lastObstacle)
            GameLog.Warning($"[WhirlixRunCollectMotion] {obstacle} falling back to whirlix collect with deferred grant.");

        lastObstacle = obstacle;
        return null;
    }
}
