using Engine.Cameras;
using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>How a virtual camera watches a run from afar. Speed draws it back, straight away from the whirlix.</summary>
[SettingsFile("WhirlixSettings/WhirlixCameraHandling", IsOptional = true)]
public sealed record WhirlixCameraHandlingSO
{
    public Lens Lens { get; init; } = new();

    /// <summary>Otherwise the camera stays where it is.</summary>
    public bool FollowComponentEnabled { get; init; } = true;

    /// <summary>From the whirlix to the camera, along the axes of the world.</summary>
    public Vector3 FollowOffset { get; init; } = new(0, 12, -24.6f);

    /// <summary>Seconds after which a hundredth of a gap is left.</summary>
    public float FollowDamping { get; init; } = 1;

    /// <summary>Otherwise the camera turns as it does without settings, and the next three change nothing.</summary>
    public bool ApplyRotationComposer { get; init; } = true;

    /// <summary>Otherwise the camera keeps its direction.</summary>
    public bool RotationComposerEnabled { get; init; } = true;

    /// <summary>From the whirlix to what the camera looks at.</summary>
    public Vector3 ComposerTargetOffset { get; init; }

    /// <summary>To the side, and up or down; the same seconds as of <see cref="FollowDamping"/>.</summary>
    public Vector2 ComposerDamping { get; init; } = new(0.5f, 0.5f);

    public bool EnableSpeedPullback { get; init; } = true;
    public float MinSpeedKmh { get; init; } = 25;
    public float MaxSpeedKmh { get; init; } = 90;
    public float MaxPullbackDistance { get; init; } = 10;
    public float PullbackSmoothTime { get; init; } = 0.35f;

    /// <summary>After a run the camera comes near again, however the whirlix rolls on.</summary>
    public bool OnlyWhileSpinning { get; init; } = true;

    /// <param name="amount">Of the pull-back, 0 to 1.</param>
    public Vector3 GetPulledBackFollowOffset(float amount)
    {
        var away = FollowOffset == Vector3.Zero ? -Vector3.UnitZ : Vector3.Normalize(FollowOffset);
        return FollowOffset + (away * (MaxPullbackDistance * Numbers.Clamp01(amount)));
    }

    /// <summary>How much of the pull-back belongs to a speed, 0 to 1.</summary>
    public float EvaluatePullbackAmount(float speedKmh, WhirlixPhase phase)
    {
        var (low, high) = (MathF.Min(MinSpeedKmh, MaxSpeedKmh), MathF.Max(MinSpeedKmh, MaxSpeedKmh));
        return low == high || (OnlyWhileSpinning && phase != WhirlixPhase.Spinning) ? 0 : Numbers.InverseLerp(low, high, speedKmh);
    }
}
