namespace Engine.Platform;

/// <summary>The moments of a start at which class-level code may run, in this order.</summary>
public enum StartupPhase
{
    /// <summary>Nothing exists yet but the modules; statics get their first values.</summary>
    Earliest,

    /// <summary>Preferences, settings and system information can be read; no scene exists.</summary>
    BeforeScenes,

    /// <summary>Just before the first scene is built.</summary>
    BeforeFirstScene,

    /// <summary>The first scene stands and its objects are enabled.</summary>
    AfterFirstScene,
}

/// <summary>What runs once at each start. Hooks of one phase run in the order in which they were added.</summary>
public sealed class Startup
{
    private readonly List<(StartupPhase Phase, Action<GameWorld> Hook)> hooks = [];

    public void Add(StartupPhase phase, Action<GameWorld> hook) => hooks.Add((phase, hook));

    internal void Run(StartupPhase phase, GameWorld world)
    {
        foreach (var (_, hook) in hooks.Where(entry => entry.Phase == phase).ToArray())
        {
            try
            {
                hook(world);
            }
            catch (Exception exception)
            {
                Log.Error($"A start-up hook of phase {phase} failed.", exception);
            }
        }
    }
}
