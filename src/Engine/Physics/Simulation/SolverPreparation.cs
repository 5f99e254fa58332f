using Jitter2.Dynamics;
using JWorld = Jitter2.World;

namespace Engine.Physics.Simulation;

/// <summary>Gives every contact the friction and bounce of its two materials, right before it is solved.</summary>
internal sealed class SolverPreparation(JWorld simulation, ProxyTable proxies)
{
    /// <summary>Slower touches don't bounce, in metres per second.</summary>
    private const float LeastBounceSpeed = 1;

    public void Run()
    {
        foreach (ref var data in simulation.RawData.ActiveContacts)
        {
            if (!proxies.TryFind(data.Key, out var first, out var second))
                continue;

            // The library keeps contacts from step to step, also of colliders that were switched off since.
            if (!Collider.MayTouch(first.Collider, second.Collider))
            {
                ContactSlots.DropAll(ref data);
                continue;
            }

            var (a, b) = (first.Collider.Surface, second.Collider.Surface);
            data.Friction = PhysicsMaterial.Friction(a, b);
            var bounciness = PhysicsMaterial.Bounce(a, b);

            // Contacts with ground got their bounce when they were found.
            if (bounciness > 0 && first is not GroundTile)
                Bounce(ref data, bounciness);
        }
    }

    private static void Bounce(ref ContactData data, float bounciness)
    {
        ref var first = ref data.Body1.Data;
        ref var second = ref data.Body2.Data;
        for (var i = 0; i < ContactSlots.Count; i++)
        {
            ref var slot = ref ContactSlots.Slot(ref data, i);
            if (!ContactSlots.IsUsed(data, i) || (slot.Flag & ContactData.Contact.Flags.NewContact) == 0)
                continue;

            var parting = (second.Velocity + (second.AngularVelocity % slot.RelativePosition2)
                - first.Velocity - (first.AngularVelocity % slot.RelativePosition1)) * slot.Normal;
            if (parting < -LeastBounceSpeed)
                slot.Bias = -bounciness * parting;
        }
    }
}
