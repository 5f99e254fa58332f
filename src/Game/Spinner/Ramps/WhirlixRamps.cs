using Engine.Physics;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>
/// Lets ramps throw a whirlix up without braking it: at their foot the speed turns upwards, as if the edge there were
/// rounded.
/// </summary>
public sealed class WhirlixRamps(WhirlixMotion motion, GroundContacts contacts, SurfaceTracker surface, RampFlight flight) : RunPart
{
    /// <summary>How much wider the run is seen right after a jump; null at other times.</summary>
    public ViewKick? ViewKick => HasJustThrown
        ? new(motion.Handling.RampFovKickBonusDegrees, motion.Handling.RampFovKickBlendInSeconds, motion.Handling.RampFovKickBlendOutSeconds)
        : null;

    private bool HasJustThrown =>
        contacts.WasRamp && !surface.IsOnGround && contacts.SecondsAgo <= motion.Handling.RampFovKickHoldSeconds;

    /// <summary>What a ramp throws up flies until it touches other ground.</summary>
    public void Throw()
    {
        motion.IsThrown |= contacts.WasRamp;
        if (contacts.WasRamp && !contacts.IsTouching && !flight.IsOn)
            flight.Begin(contacts.Normal, allowsFlip: true);
    }

    /// <summary>Gives back what the edge has taken; the motion still knows the speed before.</summary>
    public override void ContactBegan(in Contact contact)
    {
        if (contact.Other.Object.Layer != Layers.Ramp || contact.Points.IsEmpty)
            return;

        var normal = contact.Points[0].Normal;
        var along = motion.Velocity.ProjectOnPlane(normal);
        var speed = motion.StepEndVelocity.Planar().Length();
        if (normal.Y >= 0.5f && along.Length() < speed)
            motion.Velocity += (along.NormalizedOrZero() * speed) - along;
    }
}
