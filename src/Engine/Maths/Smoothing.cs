namespace Engine;

/// <summary>
/// Soft ways towards a target that may move, the same at every frame rate. Critically damped motion is written in its
/// closed form, so a step of zero, as in a paused game, changes nothing instead of dividing by it.
/// </summary>
public static class Smoothing
{
    /// <summary>The part of the way that a step covers, 0 to 1, when <paramref name="rate"/> of it is covered in a second at first.</summary>
    public static float Share(float rate, float delta) => 1 - MathF.Exp(-rate * delta);

    /// <summary>Turns a direction towards its target. The first target, when there is no direction yet, is taken as it is.</summary>
    public static Vector3 Turn(Vector3? current, Vector3 target, float rate, float delta) =>
        current is { } last ? Vectors.Slerp(last, target, Share(rate, delta)) : target;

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
