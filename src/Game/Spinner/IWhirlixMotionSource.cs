using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>What sound, haptics and effects follow. They look for this, not for the controller.</summary>
public interface IWhirlixMotionSource
{
    WhirlixPhase Phase { get; }

    bool IsOnGround { get; }

    /// <summary>The confirmed surface. It stays while the whirlix is in the air.</summary>
    WhirlixSurfaceType CurrentSurfaceType { get; }

    /// <summary>The last sample; empty in the air.</summary>
    WhirlixSurfaceSample CurrentSurfaceSample { get; }

    float GetPlanarSpeedKmh();
}
