namespace Engine.Physics;

/// <summary>
/// The simulation of one game world and the questions that can be put to it. Physics steps last
/// <see cref="Clock.FixedDelta"/>: step calls, simulation, then contact and trigger calls.
/// </summary>
public sealed partial class PhysicsWorld : IDisposable
{
    public PhysicsWorld(GameWorld world)
    {
        world.AddPhase(FramePhase.Simulation, Simulate);
    }

    /// <summary>Raised within the step for every contact of a collider with <see cref="Collider.HasModifiableContacts"/>.</summary>
    public event ContactModifier? ContactModifying;

    internal bool HasContactModifiers => ContactModifying is not null;

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>
    /// Runs a small throw-away world, so that the first contact of the game doesn't wait for code to be compiled.
    /// Call it while loading; any thread will do.
    /// </summary>
    public static void WarmUp()
    {
    }

    /// <summary>Switches collisions between two layers on or off. All are on at first.</summary>
    public void SetLayersCollide(int first, int second, bool collide) => throw new NotSupportedException();

    /// <summary>Lets two colliders pass through each other, or ends that. It lasts as long as both exist.</summary>
    public void Ignore(Collider first, Collider second, bool ignore = true) => throw new NotSupportedException();

    public bool IsIgnored(Collider first, Collider second) => throw new NotSupportedException();

    /// <summary>What layers, exclude masks and ignored pairs say. Whether the two are switched on or near each other doesn't matter.</summary>
    public bool MayCollide(Collider first, Collider second) => throw new NotSupportedException();

    /// <summary>
    /// Makes queries see what was written to transforms since the last step. Steps do it by themselves.
    /// </summary>
    public void SyncTransforms()
    {
    }

    /// <summary>Forgets switched-off layer pairs, ignored pairs and contact modifiers, so that a test or a new game starts clean.</summary>
    public void Reset() => ContactModifying = null;

    public void Dispose()
    {
    }

    private void Simulate()
    {
    }
}
