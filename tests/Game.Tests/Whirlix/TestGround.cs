using System.Numerics;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Whirlix;

/// <summary>Level ground whose surface follows from the place, whatever really lies there.</summary>
internal sealed class TestGround(Func<Vector3, WhirlixSurfaceSample> sampleAt) : IWhirlixSurfaceSamplerFactory, IWhirlixSurfaceSampler
{
    /// <summary>Farther along the course there is none.</summary>
    public float EndZ { get; init; } = float.PositiveInfinity;

    public static WhirlixSurfaceSample Only(WhirlixSurfaceType type) => new() { Type = type, Weights = WhirlixSurfaceWeightSet.Single(type) };

    public IWhirlixSurfaceSampler Create(WhirlixStatsSO? stats, WhirlixController whirlix) => this;

    public bool TrySample(Vector3 position, out WhirlixSurfaceSample sample)
    {
        sample = sampleAt(position);
        return true;
    }

    public bool IsGroundWithin(Vector3 position, float distance) => position.Z < EndZ && position.Y < distance;
}
