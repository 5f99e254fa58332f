using Engine.Motion;

namespace Game.UI;

/// <summary>Small movements with which an element calls for attention. All go on while the game stands still.</summary>
public static class Gestures
{
    /// <summary>Lets something that the player should press grow and shrink a little, until the tween is killed.</summary>
    /// <param name="scale">It never gets smaller than it is: up to 1 it stands still.</param>
    public static Tween Pulse(this Transform transform, float scale = 1.04f, float seconds = 0.6f, Ease ease = Ease.InOutSine) =>
        transform.ScaleTo(MathF.Max(scale, 1), seconds).WithEase(ease).Forever(LoopKind.BackAndForth).Unscaled();

    /// <summary>Lets something swell for a moment, so that the player notices what has changed.</summary>
    public static Tween Punch(this Transform transform, float scale, float upSeconds, float downSeconds) =>
        transform.Object.World.Get<Tweens>().Sequence().Unscaled().LinkedTo(transform.Object)
            .Append(transform.ScaleTo(scale, upSeconds).WithEase(Ease.OutQuad))
            .Append(transform.ScaleTo(1, downSeconds).WithEase(Ease.OutCubic));

    /// <summary>Lets something rock to both sides, ever less, as a bell does.</summary>
    public static Sequence Swing(this Transform transform, float degrees, int swings, float swingSeconds)
    {
        var sequence = transform.Object.World.Get<Tweens>().Sequence().Unscaled().LinkedTo(transform.Object);
        for (var i = 0; i < swings; i++)
        {
            var size = 1 - Numbers.SmoothStep((float)i / swings);
            sequence.Append(TurnTo(degrees * size * (i % 2 == 0 ? 1 : -1)));
        }

        return sequence.Append(TurnTo(0));

        Tween TurnTo(float angle) => transform.RotateLocalTo(Rotations.FromEuler(0, 0, angle), swingSeconds).WithEase(Ease.InOutSine);
    }
}
