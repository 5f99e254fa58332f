namespace Engine;

/// <summary>Steps the routines of all components once a frame, in the order of their start.</summary>
internal sealed class RoutineRunner(GameWorld world)
{
    private readonly List<Routine> routines = [];

    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        // In the list before its first step, which may already switch the owner off.
        var routine = new Routine(world, owner, steps);
        routines.Add(routine);
        routine.Step();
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
            routines[i].Step();

        routines.RemoveAll(static routine => !routine.IsRunning);
    }
}
