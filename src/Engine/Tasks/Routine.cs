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
    private readonly GameWorld world;
    private readonly IEnumerator<Wait> steps;
    private Wait wait;
    private double until;
    private bool isStepping;
    private bool goesOn;

    internal Routine(GameWorld world, Component owner, IEnumerator<Wait> steps)
    {
        this.world = world;
        this.steps = steps;
        Owner = owner;
    }

    public bool IsRunning { get; private set; } = true;

    internal Component Owner { get; }

    public void Stop()
    {
        if (!IsRunning)
            return;

        IsRunning = false;
        // A routine may switch its own object off; the step in hand still goes on to its next wait.
        if (!isStepping)
            CleanUp();
    }

    internal void Step()
    {
        if (!IsRunning)
            return;

        // Stays false when the step fails.
        goesOn = false;
        isStepping = true;
        world.Guard(Owner, this, static routine => routine.goesOn = !routine.IsDue() || routine.TryAdvance());
        isStepping = false;
        if (goesOn && IsRunning)
            return;

        IsRunning = false;
        CleanUp();
    }

    private bool IsDue() => wait.Condition?.Invoke() ?? (wait.Seconds <= 0 || world.Clock.Now(wait.Clock) >= until);

    private bool TryAdvance()
    {
        if (!steps.MoveNext())
            return false;

        wait = steps.Current;
        until = world.Clock.After(wait.Seconds, wait.Clock);
        return true;
    }

    private void CleanUp() => world.Guard(Owner, this, static routine => routine.steps.Dispose());
}
