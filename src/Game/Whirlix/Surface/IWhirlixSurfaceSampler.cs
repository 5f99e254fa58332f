namespace Kestrun.Whirlix.Surface;

/// <summary>Tells which ground lies below a place.</summary>
public interface IWhirlixSurfaceSampler
{
    /// <summary>False when there is no ground. The sample's type may be unknown even when there is.</summary>
    bool TrySample(Vector3 position, out WhirlixSurfaceSample sample);

    bool IsGroundWithin(Vector3 position, float distance);
}

/// <summary>Knows which layer of a level's ground is which surface.</summary>
public interface IWhirlixSurfaceSamplerFactory
{
    /// <summary>Null when the level says nothing about its surfaces.</summary>
    /// <param name="stats">Of the level that is played.</param>
    /// <param name="whirlix">Never taken for ground, with all that is below it.</param>
    IWhirlixSurfaceSampler? Create(WhirlixStatsSO? stats, WhirlixController whirlix);
}
