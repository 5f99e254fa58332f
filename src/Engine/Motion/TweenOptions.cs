namespace Engine.Motion;

/// <summary>How a tween plays. Each method returns the tween, so that they chain.</summary>
public static class TweenOptions
{
    /// <summary>The overshoot counts for Back and Flash eases only.</summary>
    public static T WithEase<T>(this T tween, Ease ease, float overshoot = Easing.DefaultOvershoot) where T : Tween
    {
        tween.Ease = ease;
        tween.Overshoot = overshoot;
        return tween;
    }

    /// <summary>Waits before the first loop.</summary>
    public static T WithDelay<T>(this T tween, float seconds) where T : Tween
    {
        tween.Delay = MathF.Max(seconds, 0);
        return tween;
    }

    /// <summary>Plays until it is killed.</summary>
    public static T Forever<T>(this T tween, LoopKind kind = LoopKind.Restart) where T : Tween
    {
        tween.IsEndless = true;
        tween.LoopKind = kind;
        return tween;
    }

    /// <summary>Goes on while game time stands still or runs slowly.</summary>
    public static T Unscaled<T>(this T tween, bool unscaled = true) where T : Tween
    {
        tween.IsUnscaled = unscaled;
        return tween;
    }

    /// <summary>A word by which others can kill it: see <see cref="Tweens.Kill"/>.</summary>
    public static T WithId<T>(this T tween, string id) where T : Tween
    {
        tween.Id = id;
        return tween;
    }

    /// <summary>What it animates, by which others can kill it: see <see cref="Tweens.Kill"/>.</summary>
    public static T WithTarget<T>(this T tween, object target) where T : Tween
    {
        tween.Target = target;
        return tween;
    }

    /// <summary>Dies with this object or component.</summary>
    public static T LinkedTo<T>(this T tween, EngineObject owner) where T : Tween
    {
        tween.Link = owner;
        return tween;
    }

    /// <summary>Called when it has reached its end, by itself or because a kill completed it.</summary>
    public static T OnComplete<T>(this T tween, Action call) where T : Tween
    {
        tween.Completed += call;
        return tween;
    }

    /// <summary>Called last, however it ends: completed, killed, or without its object.</summary>
    public static T OnEnd<T>(this T tween, Action call) where T : Tween
    {
        tween.Ended += call;
        return tween;
    }

    /// <summary>
    /// Ends when the tween has ended in any way, always in a later frame than that, so never inside a kill call. A token
    /// that is cancelled by then wins: the wait ends as cancelled, and the tween is killed.
    /// </summary>
    public static async Task WaitForEnd(this Tween tween, CancellationToken cancellation = default)
    {
        try
        {
            await tween.World.Tasks.Until(() => !tween.IsAlive, cancellation);
        }
        finally
        {
            tween.Kill();
        }
    }
}
