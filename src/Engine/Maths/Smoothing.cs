namespace Engine;

/// <summary>
/// Critically damped motion towards a target that may move. Written in its closed form, so a step of zero,
/// as in a paused game, changes nothing instead of dividing by it.
/// </summary>
public static class Smoothing
{
    /// <summary>Nears the target in about <paramref name="smoothTime"/> seconds. The caller keeps the velocity between two calls.</summary>
    public static float Damp(float current, float target, ref float velocity, float smoothTime, float delta)
    {
        var w = 2 / MathF.Max(smoothTime, 1e-4f);
        var distance = current - target;
        var k = velocity + (w * distance);
        var decay = MathF.Exp(-w * delta);
        velocity = (velocity - (w * k * delta)) * decay;
        return target + ((distance + (k * delta)) * decay);
    }

    /// <inheritdoc cref="Damp(float, float, ref float, float, float)"/>
    public static Vector3 Damp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float delta)
    {
        var w = 2 / MathF.Max(smoothTime, 1e-4f);
        var distance = current - target;
        var k = velocity + (distance * w);
        var decay = MathF.Exp(-w * delta);
        velocity = (velocity - (k * (w * delta))) * decay;
        return target + ((distance + (k * delta)) * decay);
    }

    /// <summary>For degrees: takes the shortest way round.</summary>
    public static float DampAngle(float current, float target, ref float velocity, float smoothTime, float delta) =>
        Damp(current, current + Numbers.DeltaAngle(current, target), ref velocity, smoothTime, delta);
}
