namespace Kestrun.Whirlix.Surface;

/// <summary>Tells what the colliders on its object, and below it, are made of.</summary>
public interface IWhirlixSurface
{
    WhirlixSurfaceWeightSet WeightsAt(Vector3 place);
}

/// <summary>Gives a thing that the whirlix runs over one surface everywhere.</summary>
public sealed class WhirlixSurfaceProvider : Component, IWhirlixSurface
{
    public WhirlixSurfaceType SurfaceType { get; set; }

    public WhirlixSurfaceWeightSet WeightsAt(Vector3 place) => WhirlixSurfaceWeightSet.Single(SurfaceType);
}
