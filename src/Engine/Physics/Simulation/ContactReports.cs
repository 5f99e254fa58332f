/*
 * Turns the solver's contacts into began, stayed and ended calls on contact listeners. Collect
 * reads the solved points, sorts them by pair and makes one report per pair, whose points are one
 * stretch of a shared list; the pair log tells new pairs from lasting ones and gives those that
 * ended. Raise then tells both colliders of each report and empties the reports. It must run
 * before the next Collect, which clears the points that the reports refer to.
 */
using System.Runtime.InteropServices;
using Jitter2.Dynamics;
using JWorld = Jitter2.World;

namespace Engine.Physics.Simulation;

/// <summary>Reads from the solver who touched whom in the last step and tells those who listen.</summary>
internal sealed class ContactReports(JWorld simulation, ProxyTable proxies)
{
    private readonly PairLog log = new();
    private readonly List<Touch> touches = [];
    private readonly List<ContactPoint> points = [];
    private readonly List<Report> reports = [];
    private readonly List<ColliderPair> ended = [];

    private enum Phase
    {
        Began,
        Stayed,
        Ended,
    }

    public void BeginStep() => log.BeginStep();

    /// <summary>Must run before any body is moved again, or the points would lie elsewhere.</summary>
    public void Collect()
    {
        points.Clear();
        touches.Clear();
        foreach (ref var data in simulation.RawData.ActiveContacts)
            Collect(ref data);

        // The solver's own order differs from process to process.
        touches.Sort();
        for (var i = 0; i < touches.Count; i++)
        {
            // After sorting, touches of a pair lie side by side, so a report starts where the pair
            // changes: for pairs A, A, B at 0 and 2.
            if (i == 0 || touches[i].Pair != touches[i - 1].Pair)
                AddReport(touches[i].Pair, i);
        }

        log.TakeEnded(ended);
        foreach (var pair in ended)
            reports.Add(new Report(pair, Phase.Ended, default, 0, 0));

        ended.Clear();
        // Ended pairs were appended last; this puts them in order among the others.
        reports.Sort();
    }

    public void Raise()
    {
        // The span looks straight into the list's memory, so no points may be added while the loop
        // runs.
        var all = CollectionsMarshal.AsSpan(points);
        foreach (var report in reports)
        {
            var own = all.Slice(report.FirstPoint, report.PointCount);
            Tell(report.Pair.First, report.Pair.Second, report.Phase, report.Approach, own);
            // The second collider sees the contact from the other side, so the normals are turned
            // in place and the approach is negated below. They needn't be turned back, as no other
            // report shares these points.
            foreach (ref var point in own)
                point = point with { Normal = -point.Normal };

            Tell(report.Pair.Second, report.Pair.First, report.Phase, -report.Approach, own);
        }

        reports.Clear();
    }

    private static void Tell(Collider own, Collider other, Phase phase, Vector3 approach, ReadOnlySpan<ContactPoint> points)
    {
        // Checked before each round of calls, because a listener told earlier may have destroyed
        // either collider.
        if (!own.Exists() || !other.Exists())
            return;

        var contact = new Contact { Own = own, Other = other, ApproachVelocity = approach, Points = points };
        foreach (var listener in own.Listeners.Contacts)
        {
            if (listener is not Component { IsRunning: true, World: var world } component)
                continue;

            try
            {
                Call(listener, phase, contact);
            }
            catch (Exception exception)
            {
                // Catching here, inside the loop, lets the remaining listeners be called after one
                // has failed.
                world.OnComponentFailed(component, exception);
            }
        }
    }

    private static void Call(IContactListener listener, Phase phase, in Contact contact)
    {
        switch (phase)
        {
            case Phase.Began:
                listener.ContactBegan(contact);
                break;
            case Phase.Stayed:
                listener.ContactStayed(contact);
                break;
            default:
                listener.ContactEnded(contact);
                break;
        }
    }

    private void Collect(ref ContactData data)
    {
        if (!ContactSlots.WasSolved(data) || !proxies.TryFind(data.Key, out var first, out var second))
            return;

        var pair = ColliderPair.Of(first.Collider, second.Collider);
        // A pair that nobody listens to doesn't reach the log either, so it counts as new once a
        // listener is added during the touch.
        if (pair.First.Listeners.Contacts.Count == 0 && pair.Second.Listeners.Contacts.Count == 0)
            return;

        for (var i = 0; i < ContactSlots.Count; i++)
        {
            if (ContactSlots.WasSolved(data, i))
                touches.Add(new Touch(pair, data.Key, i, ReadPoint(ref data, i, pair.First == first.Collider)));
        }
    }

    private static ContactPoint ReadPoint(ref ContactData data, int index, bool isFirst)
    {
        ref var slot = ref ContactSlots.Slot(ref data, index);
        var onFirst = data.Body1.Data.Position + slot.RelativePosition1;
        var onSecond = data.Body2.Data.Position + slot.RelativePosition2;
        // The slot's positions are relative to the bodies, hence the sums above. The point lies
        // midway between the two surfaces: heights 1.00 and 0.98 give 0.99. The normal is turned
        // if the pair's first collider is also the solver's first, so that it fits the pair and
        // not the solver's order.
        return new ContactPoint((onFirst + onSecond) * 0.5f, isFirst ? -slot.Normal : slot.Normal, slot.Impulse);
    }

    private void AddReport(ColliderPair pair, int firstTouch)
    {
        var firstPoint = points.Count;
        for (var i = firstTouch; i < touches.Count && touches[i].Pair == pair; i++)
            points.Add(touches[i].Point);

        var approach = VelocityBefore(pair.First) - VelocityBefore(pair.Second);
        var phase = log.Note(pair) ? Phase.Began : Phase.Stayed;
        reports.Add(new Report(pair, phase, approach, firstPoint, points.Count - firstPoint));
    }

    /// <summary>
    /// A collider without a carrier stands still and counts as zero. The binding must still exist
    /// when Collect runs.
    /// </summary>
    private static Vector3 VelocityBefore(Collider collider) => collider.Binding!.Carrier?.VelocityBefore ?? Vector3.Zero;

    private readonly record struct Touch(ColliderPair Pair, ArbiterKey Key, int Slot, ContactPoint Point) : IComparable<Touch>
    {
        public int CompareTo(Touch other)
        {
            // The pair comes first to keep its touches together. Key and slot settle the order
            // within it, since the sort doesn't keep equal items in place.
            var order = Pair.CompareTo(other.Pair);
            if (order == 0)
                order = Key.Key1.CompareTo(other.Key.Key1);
            if (order == 0)
                order = Key.Key2.CompareTo(other.Key.Key2);

            return order != 0 ? order : Slot.CompareTo(other.Slot);
        }
    }

    private readonly record struct Report(ColliderPair Pair, Phase Phase, Vector3 Approach, int FirstPoint, int PointCount)
        : IComparable<Report>
    {
        public int CompareTo(Report other) => Pair.CompareTo(other.Pair);
    }
}
