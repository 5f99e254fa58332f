namespace Kestrun.Whirlix.Surface;

/// <summary>
/// Knows the surface under the whirlix. In the air the last one stays, because a hop must not change friction and restart
/// sounds.
/// </summary>
public sealed class SurfaceTracker(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    /// <summary>Ground closer than this below the whirlix carries it.</summary>
    private const float GroundedDistance = 1.25f;

    private bool isGrounded;

    public event Action<WhirlixSurfaceType, WhirlixSurfaceSample>? SurfaceChanged;

    /// <summary>Null on levels without surfaces; there everything is <see cref="WhirlixSurfaceType.Unknown"/>.</summary>
    public IWhirlixSurfaceSampler? Sampler { get; set; }

    public WhirlixSurfaceType CurrentSurfaceType { get; private set; }

    public WhirlixSurfaceSample CurrentSurfaceSample { get; private set; }

    /// <summary>Whether there was ground right below in this step.</summary>
    public bool IsOnGround => ground.IsHit || isGrounded;

    public void Probe() => isGrounded = Sampler?.IsGroundWithin(motion.Position, GroundedDistance) == true;

    public void Update()
    {
        var sample = default(WhirlixSurfaceSample);
        if (IsOnGround)
            Sampler?.TrySample(motion.Position, out sample);

        CurrentSurfaceSample = sample;
        if (sample.Type != WhirlixSurfaceType.Unknown && sample.Type != CurrentSurfaceType)
            Change(sample.Type);
    }

    public override void Reset()
    {
        isGrounded = false;
        CurrentSurfaceSample = default;
        if (CurrentSurfaceType != WhirlixSurfaceType.Unknown)
            Change(WhirlixSurfaceType.Unknown);
    }

    private void Change(WhirlixSurfaceType type)
    {
        CurrentSurfaceType = type;
        SurfaceChanged?.Invoke(type, CurrentSurfaceSample);
    }
}
