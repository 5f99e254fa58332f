namespace Engine.Motion;

/// <summary>
/// Makes tweens and plays them, after the frame calls and the continuations of tasks. A tween stands at its start in the
/// frame that makes it. All follow game time unless told otherwise.
/// </summary>
public sealed class Tweens
{
    private readonly GameWorld world;
    private readonly List<Tween> playing = [];
    private readonly Random random = new(1);

    public Tweens(GameWorld world)
    {
        this.world = world;
        world.AddPhase(FramePhase.Tweens, Play);
    }

    /// <summary>From whatever the getter finds at the start to a target.</summary>
    public Tween Value(Func<float> get, Action<float> set, float to, float seconds) => Value(get, set, to, seconds, float.Lerp);

    public Tween Value(Func<double> get, Action<double> set, double to, float seconds) =>
        Value(get, set, to, seconds, static (from, to, fraction) => double.Lerp(from, to, fraction));

    public Tween Value(Func<Vector2> get, Action<Vector2> set, Vector2 to, float seconds) =>
        Value(get, set, to, seconds, Vector2.Lerp);

    public Tween Value(Func<Vector3> get, Action<Vector3> set, Vector3 to, float seconds) =>
        Value(get, set, to, seconds, Vector3.Lerp);

    public Tween Value(Func<Color> get, Action<Color> set, Color to, float seconds) =>
        Value(get, set, to, seconds, static (from, to, fraction) => (Color)Vector4.Lerp((Vector4)from, (Vector4)to, fraction));

    /// <summary>Takes the shortest way, and goes beyond the end where the ease does.</summary>
    public Tween Value(Func<Quaternion> get, Action<Quaternion> set, Quaternion to, float seconds) =>
        Value(get, set, to, seconds, Rotations.SlerpUnclamped);

    /// <summary>For other types. <paramref name="mix"/> must take fractions below 0 and above 1, which some eases give.</summary>
    public Tween Value<T>(Func<T> get, Action<T> set, T to, float seconds, Func<T, T, float, T> mix) =>
        Add(new ValueTween<T>(get, set, to, seconds, mix) { World = world, BornInFrame = world.Clock.FrameCount });

    /// <summary>Between two given numbers.</summary>
    public Tween Value(float from, float to, float seconds, Action<float> set) => Value(() => from, set, to, seconds);

    /// <summary>
    /// Swings a value around where it is and back home. <paramref name="randomness"/>, 0 to 180 degrees, makes swings
    /// uneven; with <paramref name="fadesOut"/> each is smaller than the last.
    /// </summary>
    public Tween Shake(
        Func<Vector3> get, Action<Vector3> set, float seconds, Vector3 strength, int swings = 10, float randomness = 90, bool fadesOut = true) =>
        Add(new ShakeTween(get, set, MakeSwings(strength, swings, randomness, fadesOut), seconds)
        {
            World = world,
            BornInFrame = world.Clock.FrameCount,
            Ease = Ease.Linear,
        });

    public Sequence Sequence() => Add(new Sequence { World = world, BornInFrame = world.Clock.FrameCount });

    /// <summary>Kills all that animate this target or carry this id, also within sequences.</summary>
    public void Kill(object targetOrId, bool complete = false)
    {
        var count = playing.Count;
        for (var i = 0; i < count; i++)
        {
            if (!playing[i].IsNested)
                playing[i].KillMatching(targetOrId, complete);
        }
    }

    private T Add<T>(T tween) where T : Tween
    {
        playing.Add(tween);
        return tween;
    }

    private void Play()
    {
        // What a call within starts now joins in the next frame.
        var count = playing.Count;
        for (var i = 0; i < count; i++)
        {
            if (playing[i] is { IsAlive: true, IsNested: false } tween && (tween.IsOrphan || !tween.IsPaused))
                Advance(tween);
        }

        playing.RemoveAll(static tween => !tween.IsAlive || tween.IsNested);
    }

    private void Advance(Tween tween)
    {
        try
        {
            if (tween.IsOrphan)
                tween.End();
            else if (tween.BornInFrame == world.Clock.FrameCount)
                tween.Advance(0);
            else
                tween.Advance(tween.IsUnscaled ? world.Clock.UnscaledDelta : world.Clock.Delta);
        }
        catch (Exception exception)
        {
            Log.Error("A tween failed and was stopped.", exception);
            tween.End();
        }
    }

    private Vector3[] MakeSwings(Vector3 strength, int count, float randomness, bool fadesOut)
    {
        var swings = new Vector3[Math.Max(count, 0)];
        for (var i = 0; i < swings.Length; i++)
        {
            var size = fadesOut ? 1 - ((float)i / swings.Length) : 1;
            swings[i] = strength * new Vector3(Swing(i), Swing(i), Swing(i)) * size;
        }

        return swings;

        // Side by side of the resting place, turned away from the full swing by up to the given angle.
        float Swing(int index) =>
            (index % 2 == 0 ? 1 : -1) * MathF.Cos(float.DegreesToRadians(random.NextSingle() * randomness));
    }
}
