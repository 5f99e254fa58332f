namespace Kestrun.Whirlix.Surface;

/// <summary>Tells which ground lies below a place.</summary>
public interface IWhirlixSurfaceSampler
{
    /// <summary>False when there is no ground. The sample's type may be unknown even when there is.</summary>
    bool TrySample(Vector3 position, out WhirlixSurfaceSample sample);

    bool IsGroundWithin(Vector3 position, float distance);
}
