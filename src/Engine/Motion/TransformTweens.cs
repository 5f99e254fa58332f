/*
 * Builds tweens that read and write one property of a transform through a getter and a setter. The
 * world's Tweens makes and plays them, and Own then ties each to its transform and object. The
 * getter runs once, when the tween first plays after its delay, not when the method is called. A
 * move placed later in a sequence therefore goes on from where the earlier one left the object.
 */
namespace Engine.Motion;

/// <summary>Tweens of an object's place. The transform is their target, and they die with its object.</summary>
public static class TransformTweens
{
    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) =>
        transform.Own(transform.Tweens().Value(() => transform.Position, value => transform.Position = value, position, seconds));

    public static Tween MoveLocalTo(this Transform transform, Vector3 position, float seconds) =>
        transform.Own(transform.Tweens().Value(() => transform.LocalPosition, value => transform.LocalPosition = value, position, seconds));

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        transform.Own(transform.Tweens().Value(() => transform.LocalScale, value => transform.LocalScale = value, scale, seconds));

    /// <summary>
    /// Sets all three axes to the same value; it doesn't multiply the present scale.
    /// </summary>
    public static Tween ScaleTo(this Transform transform, float scale, float seconds) =>
        transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Takes the shortest way.</summary>
    public static Tween RotateLocalTo(this Transform transform, Quaternion rotation, float seconds) =>
        transform.Own(transform.Tweens().Value(() => transform.LocalRotation, value => transform.LocalRotation = value, rotation, seconds));

    /// <summary>Turns on by angles in degrees, full turns included, from wherever the object stands at the start.</summary>
    public static Tween TurnLocalBy(this Transform transform, Vector3 degrees, float seconds)
    {
        // Shared by both lambdas: the getter fills it before the setter first uses it.
        var start = Quaternion.Identity;
        return transform.Own(transform.Tweens().Value(
            () =>
            {
                start = transform.LocalRotation;
                // The tween runs over angles, not quaternions, which would take the shortest way
                // and lose full turns. With 720 degrees, a fraction of 0.25 gives 180.
                return Vector3.Zero;
            },
            turned => transform.LocalRotation = start * Rotations.FromEuler(turned),
            degrees,
            seconds));
    }

    /// <summary>Swings around where it stands; strength in degrees about each of its axes. See <see cref="Tweens.Shake"/>.</summary>
    public static Tween ShakeRotation(
        this Transform transform, float seconds, Vector3 strength, int swings = 10, float randomness = 90, bool fadesOut = true)
    {
        var rest = Quaternion.Identity;
        return transform.Own(transform.Tweens().Shake(
            () =>
            {
                rest = transform.LocalRotation;
                // The shake swings around zero angles and ends on them, which brings the object
                // back to rest.
                return Vector3.Zero;
            },
            turned => transform.LocalRotation = rest * Rotations.FromEuler(turned),
            seconds,
            strength,
            swings,
            randomness,
            fadesOut));
    }

    public static Tween ShakePosition(
        this Transform transform, float seconds, Vector3 strength, int swings = 10, float randomness = 90, bool fadesOut = true) =>
        transform.Own(transform.Tweens().Shake(
            () => transform.LocalPosition, value => transform.LocalPosition = value, seconds, strength, swings, randomness, fadesOut));

    /// <summary>
    /// The target lets Tweens.Kill find the tween by its transform. Once the linked object is
    /// destroyed, the tween ends without calling the setter or Completed again.
    /// </summary>
    private static Tween Own(this Transform transform, Tween tween) => tween.WithTarget(transform).LinkedTo(transform.Object);

    private static Tweens Tweens(this Transform transform) => transform.Object.World.Get<Tweens>();
}
