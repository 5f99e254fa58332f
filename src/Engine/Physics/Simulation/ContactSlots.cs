using Jitter2.Dynamics;

namespace Engine.Physics.Simulation;

/// <summary>Access to the up to four points of a contact in the solver's memory.</summary>
internal static class ContactSlots
{
    public const int Count = 4;

    private const uint All = 0b1111;

    public static ref ContactData.Contact Slot(ref ContactData data, int index)
    {
        switch (index)
        {
            case 0: return ref data.Contact0;
            case 1: return ref data.Contact1;
            case 2: return ref data.Contact2;
            default: return ref data.Contact3;
        }
    }

    /// <summary>Whether the point is there for the next solution.</summary>
    public static bool IsUsed(in ContactData data, int index) => (data.UsageMask >> index & 1) != 0;

    /// <summary>Whether the last solution used the point.</summary>
    public static bool WasSolved(in ContactData data, int index) => (data.UsageMask >> (index + Count) & 1) != 0;

    public static bool WasSolved(in ContactData data) => data.UsageMask >> Count != 0;

    public static void Drop(ref ContactData data, int index) => data.UsageMask &= ~(1u << index);

    public static void DropAll(ref ContactData data) => data.UsageMask &= ~All;
}
