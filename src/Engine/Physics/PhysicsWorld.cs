using Engine.Physics.Simulation;
using JWorld = Jitter2.World;
using SolveMode = Jitter2.SolveMode;

namespace Engine.Physics;

/// <summary>
/// The simulation of one game world and the questions that can be put to it. Physics steps last
/// <see cref="Clock.FixedDelta"/>: step calls, simulation, then contact and trigger calls.
/// </summary>
public sealed partial class PhysicsWorld : IDisposable
{
    private const int LeastIterations = 6;
    private const int RelaxationIterations = 4;

    private readonly GameWorld world;
    private readonly List<BodyMotion> bodies = [];
    private readonly List<ColliderBinding> moved = [];
    private readonly GroundContacts ground;
    private readonly SolverPreparation preparation;
    private readonly JointWelder welder;
    private readonly Candidates candidates;
    private readonly TouchAdvance advance;
    private readonly ContactReports contacts;
    private readonly TriggerReports triggers = new();

    public PhysicsWorld(GameWorld world)
    {
        this.world = world;
        ground = new GroundContacts(Simulation);
        preparation = new SolverPreparation(Simulation, Proxies);
        welder = new JointWelder(Proxies);
        candidates = new Candidates(Simulation.DynamicTree);
        advance = new TouchAdvance(candidates);
        contacts = new ContactReports(Simulation, Proxies);
        var filter = new ContactFilter(ground, triggers);
        Simulation.BroadPhaseFilter = filter;
        Simulation.NarrowPhaseFilter = filter;
        Simulation.DynamicTree.Filter = static (a, b) => ((IColliderProxy)a).Carrier != ((IColliderProxy)b).Carrier;
        Simulation.PreSubStep += _ => PrepareSolver();

        world.AddPhase(FramePhase.StepBegin, BeginStep);
        world.AddPhase(FramePhase.Simulation, Simulate);
        world.AddPhase(FramePhase.Contacts, RaiseCalls);
        world.AddPhase(FramePhase.Poses, ShowBetweenSteps);
    }

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    // The deterministic mode gives the same run in every process, at the same speed.
    internal JWorld Simulation { get; } = new() { SolveMode = SolveMode.Deterministic };

    internal ProxyTable Proxies { get; } = new();

    /// <summary>
    /// Runs a small throw-away world, so that the first contact of the game doesn't wait for code to be compiled.
    /// Call it while loading; any thread will do.
    /// </summary>
    public static void WarmUp() => PhysicsWarmUp.Run();

    public void Dispose() => Simulation.Dispose();

    internal BodyMotion AddBody(RigidBody owner)
    {
        var body = new BodyMotion(owner, this);
        bodies.Add(body);
        return body;
    }

    internal void RemoveBody(BodyMotion body)
    {
        body.ReleaseColliders();
        bodies.Remove(body);
        Simulation.Remove(body.Handle);
    }

    /// <summary>Something in the still world has moved and must be brought up to date before the next step.</summary>
    internal void NoteMove(ColliderBinding collider) => moved.Add(collider);

    private void BeginStep()
    {
        foreach (var body in bodies)
            body.ShowSimulated();
    }

    private void Simulate()
    {
        const float Delta = Clock.FixedDelta;
        FollowStill();
        ground.BeginStep();
        triggers.BeginStep();
        contacts.BeginStep();
        var iterations = LeastIterations;
        foreach (var body in bodies)
        {
            iterations = Math.Max(iterations, body.Owner.SolverIterations);
            body.Prepare(Gravity, Delta);
            if (body.Owner.IsContinuous)
                advance.Advance(body, Delta);
        }

        Simulation.SolverIterations = (iterations, RelaxationIterations);
        Simulation.Step(Delta, multiThread: false);
        contacts.Collect();
        foreach (var body in bodies)
        {
            if (body.Owner.IsContinuous)
                TouchAdvance.Settle(body, Delta);

            body.TakeResult();
            body.ShowSimulated();
        }
    }

    private void PrepareSolver()
    {
        foreach (var body in bodies)
        {
            if (body.Owner.IsContinuous)
                welder.Weld(body);
        }

        preparation.Run();
    }

    private void RaiseCalls()
    {
        triggers.Raise();
        contacts.Raise();
    }

    private void ShowBetweenSteps()
    {
        foreach (var body in bodies)
            body.ShowBetweenSteps(world.Clock.StepFraction);
    }

    private void FollowStill()
    {
        // By index, because following may note further moves.
        for (var i = 0; i < moved.Count; i++)
            moved[i].FollowTransform();

        moved.Clear();
    }
}
