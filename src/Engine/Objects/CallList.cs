namespace Engine;

/// <summary>
/// The running components of one ability in execution order, kept flat so that nobody pays for a call that
/// does nothing. Components may come and go while the list runs: new ones join in the next run.
/// </summary>
internal sealed class CallList<T> where T : class
{
    private readonly List<Entry> entries = [];
    private readonly List<Entry> joining = [];
    private bool running;
    private bool hasGaps;

    public void Add(Component component, T call)
    {
        var entry = new Entry(component, call);
        if (running)
            joining.Add(entry);
        else
            Insert(entry);
    }

    public void Remove(Component component)
    {
        joining.RemoveAll(entry => entry.Component == component);
        var index = entries.FindIndex(entry => entry.Component == component);
        if (index < 0)
            return;

        if (running)
        {
            entries[index] = default;
            hasGaps = true;
        }
        else
        {
            entries.RemoveAt(index);
        }
    }

    public void Run(GameWorld world, Action<T> call)
    {
        running = true;
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].Component is not { IsDestroyed: false } component)
                continue;

            component.RunStarted();
            if (component.IsRunning && entries[i].Call is { } target)
                world.Guard(component, target, call);
        }

        running = false;
        if (hasGaps)
        {
            entries.RemoveAll(entry => entry.Component is null);
            hasGaps = false;
        }

        foreach (var entry in joining)
            Insert(entry);

        joining.Clear();
    }

    private void Insert(Entry entry)
    {
        var at = entries.Count;
        while (at > 0 && entries[at - 1].Component!.ExecutionOrder > entry.Component!.ExecutionOrder)
            at--;

        entries.Insert(at, entry);
    }

    private readonly record struct Entry(Component? Component, T? Call);
}
