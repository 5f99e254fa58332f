using System.Diagnostics;

namespace Engine;

/// <summary>
/// One running game: its scenes, clocks, tasks and modules, and the order in which a frame calls them.
/// Tests make one, add objects and call <see cref="Frame"/>.
/// </summary>
/// <remarks>
/// A frame: input; for each due physics step the step calls, the simulation and its contact and trigger calls;
/// frame calls; continuations of tasks; tweens; late calls; layout; end-of-frame continuations; deferred destruction.
/// Drawing comes after that and changes nothing.
/// </remarks>
public sealed class GameWorld : IDisposable
{
    private readonly Dictionary<Type, object> modules = [];
    private readonly List<Action>[] phases = new List<Action>[Enum.GetValues<FramePhase>().Length];
    private readonly List<EngineObject> condemned = [];
    private readonly Action runFrame;
    private int lastSeed;

    public GameWorld()
    {
        for (var i = 0; i < phases.Length; i++)
            phases[i] = [];

        Tasks = new FrameTasks(Clock);
        Scenes = new SceneManager(this);
        runFrame = RunFrame;
    }

    /// <summary>Raised before anything else of a frame, for those who measure whole ones.</summary>
    public event Action? FrameBegan;

    public Clock Clock { get; } = new();

    public FrameTasks Tasks { get; }

    public SceneManager Scenes { get; }

    /// <summary>
    /// Takes what a component's call throws. By default it is logged and the frame goes on, because one broken
    /// feature must not stop the game; tests rethrow.
    /// </summary>
    public Action<Component, Exception> OnComponentFailed { get; set; } =
        static (component, exception) => Log.Error($"{component.GetType().Name} failed.", exception);

    /// <summary>Hands each component the services that it asks for, as soon as it belongs to an object and before it is created.</summary>
    public Action<Component>? Serve { get; set; }

    /// <summary>Time spent in physics steps since the start, for measurements.</summary>
    public TimeSpan PhysicsTime { get; private set; }

    internal ComponentCalls Calls { get; } = new();

    private IEnumerable<SceneObject> AllRoots => Scenes.Loaded.Append(Scenes.Persistent).SelectMany(static scene => scene.Roots);

    /// <summary>Makes an engine module, such as the physics world, reachable for components.</summary>
    public T AddModule<T>(T module) where T : class
    {
        modules.Add(typeof(T), module);
        return module;
    }

    /// <summary>Ends a module before the world does, so that another one can take its place. Does nothing without one.</summary>
    public void EndModule<T>() where T : class
    {
        if (modules.Remove(typeof(T), out var module) && module is IDisposable ending)
            Close(ending);
    }

    /// <summary>Components look modules up once, when they are created, and keep them.</summary>
    public T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"This world runs without {typeof(T).Name}.");

    public T? Find<T>() where T : class => modules.TryGetValue(typeof(T), out var module) ? (T)module : null;

    /// <summary>Lets a module take part in every frame. Those of one phase run in the order in which they were added.</summary>
    public void AddPhase(FramePhase phase, Action call) => phases[(int)phase].Add(call);

    /// <summary>Chance for one component: different from that of all others, and the same again in the next run.</summary>
    public Random NewRandom() => new(++lastSeed);

    /// <summary>Lets the chance of what is made depend on a number only, not on what was made before it.</summary>
    public T Seeded<T>(int seed, Func<T> make)
    {
        var others = lastSeed;
        lastSeed = seed;
        try
        {
            return make();
        }
        finally
        {
            lastSeed = others;
        }
    }

    /// <summary>An inactive object, filled by <paramref name="build"/> and then activated, so that all parts are there first.</summary>
    public SceneObject Build(string name, Transform? parent, Action<SceneObject> build)
    {
        var built = new SceneObject(name, Scenes.Active, parent, active: false);
        build(built);
        built.IsActiveSelf = true;
        return built;
    }

    /// <summary>Runs one frame that begins <paramref name="elapsedSeconds"/> after the last.</summary>
    public void Frame(double elapsedSeconds)
    {
        Clock.BeginFrame(elapsedSeconds);
        FrameBegan?.Invoke();
        Run(runFrame);
    }

    /// <summary>
    /// Starts work outside a frame, such as the first load. What it awaits goes on in this world's frames;
    /// without this it would go on in some other thread.
    /// </summary>
    public void Run(Action work)
    {
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(Tasks.Context);
        try
        {
            work();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    /// <summary>The first in all loaded scenes, in their order, depth first.</summary>
    public T? FindFirst<T>(bool includeInactive = false) where T : class
    {
        foreach (var root in AllRoots)
        {
            if (root.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }

        return null;
    }

    public List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var results = new List<T>();
        foreach (var root in AllRoots)
            root.CollectInChildren(results, includeInactive);

        return results;
    }

    /// <summary>Takes everything apart in good order: disabled and destroyed calls run.</summary>
    public void Dispose()
    {
        foreach (var scene in Scenes.Loaded.ToArray())
            Scenes.Unload(scene);

        while (Scenes.Persistent.Roots.Count > 0)
            Scenes.Persistent.Roots[^1].DestroyNow();

        foreach (var module in modules.Values.OfType<IDisposable>().Reverse())
            Close(module);

        modules.Clear();
    }

    internal void DestroyLater(EngineObject target)
    {
        target.MarkDestroyed();
        condemned.Add(target);
    }

    internal void Guard<T>(T component, Action<T> call) where T : Component => Guard(component, component, call);

    internal void Guard<T>(Component component, T target, Action<T> call)
    {
        try
        {
            call(target);
        }
        catch (Exception exception)
        {
            OnComponentFailed(component, exception);
        }
    }

    private static void Close(IDisposable module)
    {
        try
        {
            module.Dispose();
        }
        catch (Exception exception)
        {
            // The others may still have to save.
            Log.Error($"{module.GetType().Name} failed at the end.", exception);
        }
    }

    private void RunFrame()
    {
        var inputBegan = Stopwatch.GetTimestamp();
        RunPhase(FramePhase.Input);
        Calls.RunStarts();
        HeavyWork.Report("input", inputBegan);
        var physicsBegan = Stopwatch.GetTimestamp();
        while (Clock.TakePhysicsStep())
            PhysicsStep();

        RunPhase(FramePhase.Poses);
        PhysicsTime += Stopwatch.GetElapsedTime(physicsBegan);
        HeavyWork.Report("physics", physicsBegan);
        var callsBegan = Stopwatch.GetTimestamp();
        Calls.RunStarts();
        Calls.FrameUpdates.Run(this, static component => component.FrameUpdate());
        Tasks.Resume(FramePoint.Update);
        RunPhase(FramePhase.Tweens);
        Calls.LateUpdates.Run(this, static component => component.LateUpdate());
        RunPhase(FramePhase.Layout);
        Tasks.Resume(FramePoint.EndOfFrame);
        DestroyCondemned();
        HeavyWork.Report("frame calls", callsBegan);
    }

    private void PhysicsStep()
    {
        RunPhase(FramePhase.StepBegin);
        Calls.PhysicsSteps.Run(this, static component => component.PhysicsStep());
        RunPhase(FramePhase.Simulation);
        RunPhase(FramePhase.Contacts);
    }

    private void RunPhase(FramePhase phase)
    {
        var calls = phases[(int)phase];
        for (var i = 0; i < calls.Count; i++)
            calls[i]();
    }

    private void DestroyCondemned()
    {
        for (var i = 0; i < condemned.Count; i++)
            condemned[i].DestroyNow();

        condemned.Clear();
    }
}

/// <summary>Where engine modules take part in a frame; see the order at <see cref="GameWorld"/>.</summary>
public enum FramePhase
{
    Input,

    /// <summary>In every physics step, before its step calls.</summary>
    StepBegin,

    /// <summary>In every physics step, after its step calls.</summary>
    Simulation,

    /// <summary>In every physics step, at its end.</summary>
    Contacts,

    /// <summary>Once a frame, after its physics steps, if any.</summary>
    Poses,

    Tweens,
    Layout,
}
