using Engine.Physics;
using Scriptables;

namespace Kestrun.Whirlix.Surface;

/// <summary>Feels for the ground below a place and tells what it is made of.</summary>
public sealed class WhirlixSurfaceSampler(PhysicsWorld physics, GameSetttingsSO settings, WhirlixController whirlix) : IWhirlixSurfaceSampler
{
    /// <summary>How deep the whirlix may have sunk in.</summary>
    private const float Skin = 0.05f;

    private readonly RayHit[] hits = new RayHit[8];

    public bool TrySample(Vector3 position, out WhirlixSurfaceSample sample)
    {
        sample = default;
        if (!TryFindGround(position, out var hit, out var surface))
            return false;

        var weights = surface?.WeightsAt(hit.Position) ?? default;
        sample = new WhirlixSurfaceSample
        {
            Type = Choose(weights, settings.GetAsphaltSurfaceDominanceThreshold()),
            Weights = weights,
            HitPoint = hit.Position,
            Collider = hit.Collider,
        };
        return true;
    }

    public bool IsGroundWithin(Vector3 position, float distance) => distance > 0 && physics.RayCast(
        position + new Vector3(0, Skin, 0), -Vector3.UnitY, Skin + distance, out _, whirlix.Handling.SurfaceGroundMask, ignored: whirlix.Body);

    /// <summary>
    /// Asphalt needs only a part of the ground to count, so that a road below some blown sand still is one. Otherwise what
    /// there is most of decides.
    /// </summary>
    internal static WhirlixSurfaceType Choose(in WhirlixSurfaceWeightSet weights, float asphaltDominance)
    {
        var asphalt = weights.WeightOf(WhirlixSurfaceType.Asphalt) + weights.WeightOf(WhirlixSurfaceType.Asphalt_2);
        if (asphalt <= 0 || asphalt < asphaltDominance)
            return weights.Heaviest;

        return weights.WeightOf(WhirlixSurfaceType.Asphalt_2) > weights.WeightOf(WhirlixSurfaceType.Asphalt)
            ? WhirlixSurfaceType.Asphalt_2
            : WhirlixSurfaceType.Asphalt;
    }

    /// <summary>Whatever knows its surface goes before a thing that merely lies in between.</summary>
    private bool TryFindGround(Vector3 position, out RayHit ground, out IWhirlixSurface? surface)
    {
        var handling = whirlix.Handling;
        var origin = position + new Vector3(0, handling.SurfaceProbeHeight, 0);
        var reach = handling.SurfaceProbeHeight + handling.SurfaceProbeDistance;
        var count = physics.RayCastAll(origin, -Vector3.UnitY, reach, hits, handling.SurfaceGroundMask, ignored: whirlix.Body);
        surface = null;
        ground = count == 0 ? default : hits[0];
        for (var i = 0; i < count && surface is null; i++)
        {
            surface = hits[i].Collider.Object.GetInParents<IWhirlixSurface>();
            if (surface is not null)
                ground = hits[i];
        }

        return count > 0;
    }
}

/// <summary>Makes the samplers of whirlixes.</summary>
public sealed class WhirlixSurfaceSamplerFactory(GameSetttingsSO settings) : IWhirlixSurfaceSamplerFactory
{
    public IWhirlixSurfaceSampler Create(WhirlixStatsSO? stats, WhirlixController whirlix) =>
        new WhirlixSurfaceSampler(whirlix.World.Get<PhysicsWorld>(), settings, whirlix);
}
