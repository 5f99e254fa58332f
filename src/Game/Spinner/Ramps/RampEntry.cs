using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Lets ramps throw a whirlix up without braking it: at their foot the speed turns upwards, as if the edge there were
/// rounded.
/// </summary>
public static class RampEntry
{
    /// <param name="contact">Just begun.</param>
    /// <param name="motion">As the edge has left it; it still knows the speed before.</param>
    public static void KeepSpeed(in Contact contact, WhirlixMotion motion)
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
