using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Remembers the ground that the whirlix touched last: the most upright normal of that step, and when it was.</summary>
public sealed class GroundContacts(WhirlixMotion motion) : RunPart
{
    private const int Never = 1_000_000;

    private long lastStep = -Never;

    public Vector3 Normal { get; private set; } = Vector3.UnitY;

    /// <summary>Whether that ground was a ramp, which is built to throw the whirlix up.</summary>
    public bool WasRamp { get; private set; }

    /// <summary>Whether the last simulation found ground.</summary>
    public bool IsTouching => StepsAgo <= 1;

    /// <summary>Whether the last contact is so fresh that the whirlix counts as on the ground.</summary>
    public bool IsRecent => IsTouching || SecondsAgo <= motion.Handling.GroundContactGraceSeconds + 1e-4f;

    public float SecondsAgo => StepsAgo * Clock.FixedDelta;

    /// <summary>1 in the step after a contact, since contacts follow the simulation.</summary>
    private int StepsAgo => (int)Math.Min(motion.Step - lastStep, Never);

    public static bool IsGroundLayer(int layer, WhirlixHandlingSO handling) =>
        LayerMask.Contains(handling.GroundProbeLayers | handling.ImpactGroundLayerMask, layer);

    public override void ContactBegan(in Contact contact) => Record(contact);

    public override void ContactStayed(in Contact contact) => Record(contact);

    public override void Reset()
    {
        lastStep = -Never;
        Normal = Vector3.UnitY;
        WasRamp = false;
    }

    private void Record(in Contact contact)
    {
        var step = motion.Step;
        var upright = motion.Handling.ImpactGroundNormalSkipDot;
        if (IsGroundLayer(contact.Other.Object.Layer, motion.Handling))
            upright = MathF.Min(upright, 0.5f);

        foreach (var point in contact.Points)
        {
            if (point.Normal.Y < upright || (step == lastStep && point.Normal.Y <= Normal.Y))
                continue;

            Normal = SurfaceNormals.OrUp(point.Normal);
            WasRamp = contact.Other.Object.Layer == Layers.Ramp;
            lastStep = step;
        }
    }
}
