namespace Kestrun.Whirlix.Surface;

/// <summary>
/// Knows the surface under the whirlix. In the air the last one stays, because a hop must not change friction and restart
/// sounds.
/// </summary>
public sealed class SurfaceTracker(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    private const float SecondsBetweenWarnings = 2;

    /// <summary>By so much the steps of a time may add up to less than it.</summary>
    private const float Tolerance = 1e-4f;

    private bool isGrounded;
    private float secondsSinceLook;
    private float secondsMissed;

    /// <summary>What was seen last, and for how long on end.</summary>
    private WhirlixSurfaceType seen;
    private float secondsSeen;

    public event Action<WhirlixSurfaceType, WhirlixSurfaceSample>? SurfaceChanged;

    /// <summary>At each look at the ground, and with an empty sample in the air.</summary>
    public event Action<WhirlixSurfaceSample>? SurfaceSampled;

    /// <summary>Null on levels without surfaces; there everything is <see cref="WhirlixSurfaceType.Unknown"/>.</summary>
    public IWhirlixSurfaceSampler? Sampler { get; set; }

    public WhirlixSurfaceType CurrentSurfaceType { get; private set; }

    public WhirlixSurfaceSample CurrentSurfaceSample
    {
        get;
        private set
        {
            field = value;
            SurfaceSampled?.Invoke(value);
        }
    }

    /// <summary>Whether there was ground right below in this step.</summary>
    public bool IsOnGround => ground.IsHit || isGrounded;

    public void Probe() => isGrounded = Sampler?.IsGroundWithin(motion.Position, motion.Handling.GroundedCheckDistance) == true;

    public void Update(float delta)
    {
        secondsSinceLook += delta;
        if (!IsOnGround)
        {
            CurrentSurfaceSample = default;
            seen = WhirlixSurfaceType.Unknown;
        }
        else if (secondsSinceLook >= motion.Handling.SurfaceQueryInterval - Tolerance)
        {
            Look(secondsSinceLook);
            secondsSinceLook = 0;
        }
    }

    public override void Reset()
    {
        isGrounded = false;
        seen = WhirlixSurfaceType.Unknown;
        CurrentSurfaceSample = default;
        if (CurrentSurfaceType != WhirlixSurfaceType.Unknown)
            Change(WhirlixSurfaceType.Unknown);
    }

    private void Look(float secondsSinceLast)
    {
        var sample = default(WhirlixSurfaceSample);
        if (Sampler?.TrySample(motion.Position, out sample) == false && motion.Handling.LogSurfaceQueryDiagnostics)
            WarnOfMiss(secondsSinceLast);

        CurrentSurfaceSample = sample;
        if (HasChanged(sample.Type, secondsSinceLast))
            Change(sample.Type);
    }

    /// <summary>Ground that nobody knows says nothing, neither for another surface nor against it.</summary>
    private bool HasChanged(WhirlixSurfaceType type, float secondsSinceLast)
    {
        if (type == WhirlixSurfaceType.Unknown)
            return false;

        secondsSeen = type == seen ? secondsSeen + secondsSinceLast : 0;
        seen = type;
        return type != CurrentSurfaceType && secondsSeen >= motion.Handling.SurfaceChangeHoldSeconds - Tolerance;
    }

    private void WarnOfMiss(float seconds)
    {
        secondsMissed += seconds;
        if (secondsMissed < SecondsBetweenWarnings)
            return;

        secondsMissed = 0;
        GameLog.Warning($"[WhirlixSurface] Ground raycast missed from {motion.Position}. "
            + "Increase Surface Probe Distance or check terrain MeshColliders.");
    }

    private void Change(WhirlixSurfaceType type)
    {
        CurrentSurfaceType = type;
        if (motion.Handling.LogSurfaceQueryDiagnostics)
            GameLog.Info($"[WhirlixSurface] Surface changed to {type} weights=[{CurrentSurfaceSample.Weights}]");

        SurfaceChanged?.Invoke(type, CurrentSurfaceSample);
    }
}
