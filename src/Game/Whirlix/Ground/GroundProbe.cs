using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Feels for the ground below the body and smooths its slope.</summary>
public sealed class GroundProbe(WhirlixMotion motion, PhysicsWorld physics) : RunPart
{
    private Vector3? normal;

    /// <summary>Whether there was ground within reach in this step.</summary>
    public bool IsHit { get; private set; }

    /// <summary>Of the ground below, or of the last that was there.</summary>
    public Vector3 Normal => normal ?? Vector3.UnitY;

    public Slope Slope { get; private set; }

    /// <summary>What the whirlix stands upright on: the ground, and in the air the world.</summary>
    public Vector3 SupportNormal => IsHit || motion.Handling.UseSurfaceAlignedLean ? Normal : Vector3.UnitY;

    public void Update(float delta)
    {
        var handling = motion.Handling;
        IsHit = Cast(Vector3.UnitY, out var found) || (normal is { } last && Cast(last, out found));
        if (IsHit)
            Ease(SurfaceNormals.LimitSlope(found, handling.MaxSurfaceSlopeDeg), handling.GroundNormalSmoothRate, delta);
        else if (handling.UseSurfaceAlignedLean)
            Ease(Vector3.UnitY, handling.AirborneUprightEaseRate, delta);

        Slope = Slope.Of(Normal);
    }

    public override void Reset()
    {
        normal = null;
        IsHit = false;
        Slope = default;
    }

    private bool Cast(Vector3 up, out Vector3 found)
    {
        var handling = motion.Handling;
        var lift = MathF.Max(handling.GroundProbeLift, 0);
        var reach = lift + MathF.Max(handling.GroundProbeDistance, 0.05f);
        var isHit = physics.RayCast(motion.Position + (up * lift), -up, reach, out var hit, handling.GroundProbeLayers, ignored: motion.Body);
        found = hit.Normal;
        return isHit;
    }

    private void Ease(Vector3 target, float rate, float delta) =>
        normal = Smoothing.Turn(normal, target, rate, delta);
}
