using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A piece of behaviour or data on a <see cref="SceneObject"/>. It takes part in the frame through
/// the small interfaces it implements, such as <see cref="IFrameUpdate"/>.
/// </summary>
/// <remarks>
/// Calls, in order: <see cref="OnCreated"/> once, when its object is first active; <see cref="OnEnabled"/>;
/// <see cref="OnStarted"/> once, before its first frame or physics call; <see cref="OnDisabled"/>; <see cref="OnDestroyed"/>,
/// which comes only after <see cref="OnCreated"/>.
/// </remarks>
public abstract class Component : EngineObject
{
    private static readonly ConcurrentDictionary<Type, int> Orders = new();

    private SceneObject? sceneObject;
    private bool enabled = true;
    private bool started;
    private CancellationTokenSource? lifetime;

    public SceneObject Object => sceneObject ?? throw new MissingObjectException(GetType().Name);

    public Transform Transform => Object.Transform;

    public override GameWorld World => Object.World;

    /// <summary>The component's own switch. It takes part in frames only while its object is active too.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;

            enabled = value;
            if (sceneObject is { IsActive: true } && !IsDestroyed)
                RefreshRunning();
        }
    }

    /// <summary>True between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Cancelled when the component is destroyed. Pass it to everything that is awaited.</summary>
    public CancellationToken DestroyToken
    {
        get
        {
            if (lifetime is null)
            {
                lifetime = new CancellationTokenSource();
                if (IsDestroyed)
                    lifetime.Cancel();
            }

            return lifetime.Token;
        }
    }

    internal int ExecutionOrder { get; private set; }

    internal bool IsCreated { get; private set; }

    public override void DestroyNow()
    {
        if (sceneObject is not { } owner)
            return;

        var world = owner.World;
        MarkDestroyed();
        RefreshRunning();
        world.Guard(this, static component => component.lifetime?.Cancel());
        if (IsCreated)
        {
            // Said first, because the call may destroy the object once more.
            IsCreated = false;
            world.Guard(this, static component => component.OnDestroyed());
        }

        owner.Detach(this);
        sceneObject = null;
    }

    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    protected virtual void OnStarted()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    protected virtual void OnDestroyed()
    {
    }

    internal void Attach(SceneObject owner)
    {
        if (sceneObject is not null || IsDestroyed)
            throw new InvalidOperationException($"{GetType().Name} already belongs to an object.");

        sceneObject = owner;
        ExecutionOrder = Orders.GetOrAdd(GetType(), type => type.GetCustomAttribute<ExecutionOrderAttribute>()?.Order ?? 0);
    }

    internal void RunCreated()
    {
        if (IsCreated || IsDestroyed)
            return;

        IsCreated = true;
        World.Guard(this, static component => component.OnCreated());
    }

    internal void RefreshRunning()
    {
        var shouldRun = enabled && sceneObject is { IsActive: true } && !IsDestroyed;
        if (shouldRun == IsRunning || !IsCreated)
            return;

        var world = World;
        IsRunning = shouldRun;
        if (shouldRun)
        {
            world.Calls.Add(this);
            world.Guard(this, static component => component.OnEnabled());
        }
        else
        {
            world.Calls.Remove(this);
            world.Guard(this, static component => component.OnDisabled());
        }
    }

    internal void RunStarted()
    {
        if (started || !IsRunning || IsDestroyed)
            return;

        started = true;
        World.Guard(this, static component => component.OnStarted());
    }

    internal override void MarkDestroyed() => IsDestroyed = true;
}
