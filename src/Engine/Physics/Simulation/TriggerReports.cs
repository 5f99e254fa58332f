/*
 * Gathers pairs of colliders that overlap during a step and calls the trigger listeners of both
 * sides later, from Raise. The order is BeginStep, Test for the pairs that come near, then Raise.
 * Test notes an overlapping pair in the log, and Raise asks the log which pairs have ended, sends
 * exits before entries and leaves both lists empty for the next step.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Engine.Physics.Simulation;

/// <summary>Finds out what enters and leaves triggers and tells it after the step.</summary>
internal sealed class TriggerReports
{
    private readonly PairLog log = new();
    private readonly List<ColliderPair> entered = [];
    private readonly List<ColliderPair> exited = [];

    public void BeginStep() => log.BeginStep();

    public void Test(IDynamicTreeProxy first, IDynamicTreeProxy second)
    {
        if (first is not RigidBodyShape a || second is not RigidBodyShape b)
            return;

        var pair = ColliderPair.Of(((IColliderProxy)first).Collider, ((IColliderProxy)second).Collider);
        // A listener on one side is enough; with none on either, the costlier overlap test is
        // spared.
        if (pair.First.Listeners.Triggers.Count == 0 && pair.Second.Listeners.Triggers.Count == 0)
            return;

        ref var bodyA = ref a.RigidBody.Data;
        ref var bodyB = ref b.RigidBody.Data;
        // The overlap is tested first, so that the log never notes a pair whose shapes are merely
        // near.
        if (NarrowPhase.Overlap(a, b, bodyA.Orientation, bodyB.Orientation, bodyA.Position, bodyB.Position) && log.Note(pair))
            entered.Add(pair);
    }

    public void Raise()
    {
        log.TakeEnded(exited);
        Raise(exited, static (listener, own, other) => listener.TriggerExited(own, other));
        Raise(entered, static (listener, own, other) => listener.TriggerEntered(own, other));
    }

    private static void Raise(List<ColliderPair> pairs, Action<ITriggerListener, Collider, Collider> call)
    {
        // Listeners are called in the order of the pairs, not in the order in which Test met them.
        pairs.Sort();
        foreach (var pair in pairs)
        {
            Tell(pair.First, pair.Second, call);
            Tell(pair.Second, pair.First, call);
        }

        pairs.Clear();
    }

    private static void Tell(Collider own, Collider other, Action<ITriggerListener, Collider, Collider> call)
    {
        // Asked again before each side is told, because a listener called just before may have
        // destroyed a collider.
        if (!own.Exists() || !other.Exists())
            return;

        foreach (var listener in own.Listeners.Triggers)
        {
            if (listener is Component { IsRunning: true, World: var world } component)
                world.Guard(component, (listener, own, other, call), static each => each.call(each.listener, each.own, each.other));
        }
    }
}
