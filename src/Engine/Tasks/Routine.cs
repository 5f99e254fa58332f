namespace Engine;

/// <summary>What a routine yields to say when it goes on.</summary>
public readonly struct Wait
{
    private Wait(Func<bool>? condition, double seconds, ClockKind clock)
    {
        Condition = condition;
        Seconds = seconds;
        Clock = clock;
    }

    public static Wait NextFrame => default;

    internal Func<bool>? Condition { get; }

    internal double Seconds { get; }

    internal ClockKind Clock { get; }

    public static Wait For(double seconds, ClockKind clock = ClockKind.Game) => new(null, seconds, clock);

    public static Wait Until(Func<bool> condition) => new(condition, 0, ClockKind.Game);

    /// <summary>Goes on when the other routine has ended, however it ended.</summary>
    public static Wait For(Routine routine) => new(() => !routine.IsRunning, 0, ClockKind.Game);
}

/// <summary>
/// Steps that belong to a component. They run at once up to the first wait, then at most one wait further each frame,
/// and end when the component is switched off. Clean-up in a <c>finally</c> block runs however they end.
/// </summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> steps;
    private Wait wait;
    private double until;
    private bool hasNext;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    public bool IsRunning { get; private set; } = true;

    internal Component Owner { get; }

    private bool IsStepping { get; set; }

    public void Stop()
    {
        if (!IsRunning)
            return;

        IsRunning = false;
        // A routine may switch its own object off; the step in hand still goes on to its next wait.
        if (!IsStepping)
            steps.Dispose();
    }

    internal void Step(GameWorld world)
    {
        if (!IsRunning || !IsDue(world.Clock))
            return;

        IsStepping = true;
        hasNext = false;
        world.Guard(Owner, this, static routine => routine.hasNext = routine.steps.MoveNext());
        IsStepping = false;
        if (!hasNext || !IsRunning)
        {
            IsRunning = false;
            steps.Dispose();
            return;
        }

        wait = steps.Current;
        until = wait.Seconds > 0 ? Now(world.Clock) + wait.Seconds - 1e-6 : 0;
    }

    private bool IsDue(Clock clock) => wait.Condition?.Invoke() ?? (wait.Seconds <= 0 || Now(clock) >= until);

    private double Now(Clock clock) => wait.Clock switch
    {
        ClockKind.Game => clock.Time,
        ClockKind.Unscaled => clock.UnscaledTime,
        _ => clock.RealTime,
    };
}

/// <summary>Steps the routines of all components once a frame, in the order of their start.</summary>
internal sealed class RoutineRunner(GameWorld world)
{
    private readonly List<Routine> routines = [];

    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        routine.Step(world);
        if (routine.IsRunning)
            routines.Add(routine);

        return routine;
    }

    public void StopAll(Component owner)
    {
        for (var i = 0; i < routines.Count; i++)
        {
            if (routines[i].Owner == owner)
                routines[i].Stop();
        }
    }

    public void Step()
    {
        var count = routines.Count;
        for (var i = 0; i < count; i++)
            routines[i].Step(world);

        routines.RemoveAll(static routine => !routine.IsRunning);
    }
}
