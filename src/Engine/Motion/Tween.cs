namespace Engine.Motion;

/// <summary>What a tween does with every second loop.</summary>
public enum LoopKind
{
    Restart,
    BackAndForth,
}

/// <summary>
/// A change that plays over time, made by <see cref="Tweens"/>. It plays by itself until its end, until somebody kills
/// it or until the object that it is linked to is destroyed. Set it up in the frame that makes it, with the methods of
/// <see cref="TweenOptions"/>.
/// </summary>
public abstract class Tween
{
    private const double Rounding = 1e-6;

    private double time;
    private bool hasStarted;

    private protected Tween(float seconds) => Duration = MathF.Max(seconds, 0);

    /// <summary>Seconds of one loop, without the delay.</summary>
    public float Duration { get; private protected set; }

    /// <summary>Seconds from start to end with the delay; infinite for endless ones.</summary>
    public double TotalDuration => IsEndless ? double.PositiveInfinity : Delay + (double)Duration;

    /// <summary>False once it has come to its end or was killed.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPaused { get; set; }

    internal float Delay { get; set; }

    internal bool IsEndless { get; set; }

    internal LoopKind LoopKind { get; set; }

    internal Ease Ease { get; set; }

    internal float Overshoot { get; set; } = Easing.DefaultOvershoot;

    internal bool IsUnscaled { get; set; }

    internal object? Target { get; set; }

    internal string? Id { get; set; }

    internal EngineObject? Link { get; set; }

    internal Action? Completed { get; set; }

    internal Action? Ended { get; set; }

    internal GameWorld World { get; init; } = null!;

    internal long BornInFrame { get; init; }

    /// <summary>A tween within a sequence moves with it, no longer by itself.</summary>
    internal bool IsNested { get; set; }

    /// <summary>What it was linked to is gone.</summary>
    internal bool IsOrphan => Link is { IsDestroyed: true };

    /// <summary>
    /// Ends the tween now. It stays where it is, or goes to its end first when <paramref name="complete"/> is set; only
    /// then does the call for its completion come. An endless tween has no end to go to and just stops.
    /// </summary>
    public void Kill(bool complete = false)
    {
        if (complete && !IsOrphan && !double.IsInfinity(TotalDuration))
            Finish();
        else
            End();
    }

    /// <summary>Kills this tween, or what is within it, if the key is its target or id.</summary>
    internal virtual void KillMatching(object key, bool complete)
    {
        if (ReferenceEquals(Target, key) || (key is string id && id == Id))
            Kill(complete);
    }

    /// <summary>For those who keep a time of their own: <see cref="IsPaused"/> keeps it from playing by itself.</summary>
    public void Advance(float delta)
    {
        time += delta;
        if (time >= TotalDuration - Rounding)
            Finish();
        else
            Place(time);
    }

    /// <summary>For sequences: shows the state so many seconds after the tween's own start, delay included.</summary>
    internal void Seek(double seconds)
    {
        if (Place(seconds) && IsAlive && seconds >= TotalDuration - Rounding)
            Completed?.Invoke();
    }

    /// <summary>For sequences that start over: back to the state before the first loop, without any calls.</summary>
    internal void Rewind()
    {
        if (hasStarted && IsAlive && !IsOrphan)
            ApplyStart();
    }

    internal void End()
    {
        if (!IsAlive)
            return;

        IsAlive = false;
        Release();
    }

    /// <summary>The moment to remember where the way begins.</summary>
    private protected abstract void Start();

    private protected abstract void Apply(int loop, float fraction);

    private protected virtual void ApplyStart() => Apply(0, Easing.At(Ease, 0, Overshoot));

    private protected virtual void Release() => Ended?.Invoke();

    private void Finish()
    {
        Place(TotalDuration);
        if (!IsAlive)
            return;

        // From here on it counts as ended, so a call that kills it once more does nothing.
        IsAlive = false;
        try
        {
            Completed?.Invoke();
        }
        finally
        {
            Release();
        }
    }

    private bool Place(double seconds)
    {
        var played = seconds - Delay;
        if (!IsAlive || IsOrphan || (played < -Rounding && !hasStarted))
            return false;

        if (!hasStarted)
        {
            hasStarted = true;
            Start();
        }

        var (loop, position) = Locate(Math.Max(played, 0));
        Apply(loop, Easing.At(Ease, position, Overshoot));
        return true;
    }

    /// <summary>The loop and the share of it, 0 to 1; it falls in loops that go back.</summary>
    private (int Loop, float Position) Locate(double played)
    {
        if (Duration <= 0)
            return (0, 1);

        var loop = IsEndless ? (int)Math.Floor((played + Rounding) / Duration) : 0;
        var position = (float)Math.Clamp((played / Duration) - loop, 0, 1);
        return (loop, LoopKind == LoopKind.BackAndForth && loop % 2 == 1 ? 1 - position : position);
    }
}
