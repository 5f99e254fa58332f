using Engine.Physics;
using Scriptables;

namespace Kestrun.Whirlix.Surface;

/// <summary>Feels for the ground below a place and tells what it is made of.</summary>
public sealed class WhirlixSurfaceSampler(PhysicsWorld physics, GameSetttingsSO settings, Transform whirlix) : IWhirlixSurfaceSampler
{
    private const float ProbeHeight = 0.5f;
    private const float ProbeDistance = 3;

    private readonly RigidBody? ownBody = whirlix.Object.Get<RigidBody>();
    private readonly RayHit[] hits = new RayHit[8];

    public bool TrySample(Vector3 position, out WhirlixSurfaceSample sample)
    {
        sample = default;
        if (!TryFindGround(position, ProbeHeight, ProbeDistance, out var hit))
            return false;

        var weights = WeightsAt(hit);
        sample = new WhirlixSurfaceSample
        {
            Type = Choose(weights, settings.SpinnerAsphaltSurfaceDominanceThreshold),
            Weights = weights,
            HitPoint = hit.Position,
            HitNormal = hit.Normal,
            Collider = hit.Collider,
        };
        return true;
    }

    public bool IsGroundWithin(Vector3 position, float distance) => distance > 0 && TryFindGround(position, 0.05f, distance, out _);

    /// <summary>
    /// Asphalt needs only a part of the ground to count, so that a road below some blown sand still is one. Otherwise what
    /// there is most of decides.
    /// </summary>
    internal static WhirlixSurfaceType Choose(in WhirlixSurfaceWeightSet weights, float asphaltDominance)
    {
        var (asphalt, most) = (0f, WhirlixSurfaceType.Unknown);
        for (var i = 0; i < WhirlixSurfaceFamilies.TypeSlotCount; i++)
        {
            var type = (WhirlixSurfaceType)i;
            asphalt += type.IsAsphaltFamily() ? weights.WeightOf(type) : 0;
            if (weights.WeightOf(type) > weights.WeightOf(most))
                most = type;
        }

        if (asphalt <= 0 || asphalt < asphaltDominance)
            return most;

        return weights.WeightOf(WhirlixSurfaceType.Asphalt_2) > weights.WeightOf(WhirlixSurfaceType.Asphalt)
            ? WhirlixSurfaceType.Asphalt_2
            : WhirlixSurfaceType.Asphalt;
    }

    /// <summary>Whatever knows its surface goes before a thing that merely lies in between.</summary>
    private bool TryFindGround(Vector3 position, float above, float below, out RayHit ground)
    {
        var origin = position + new Vector3(0, above, 0);
        var found = hits.AsSpan(0, physics.RayCastAll(origin, -Vector3.UnitY, above + below, hits, GroundProbe.GroundMask, ignored: ownBody));
        foreach (ref readonly var hit in found)
        {
            if (hit.Collider.Object.GetInParents<IWhirlixSurface>() is not null)
            {
                ground = hit;
                return true;
            }
        }

        ground = found.IsEmpty ? default : found[0];
        return !found.IsEmpty;
    }

    private static WhirlixSurfaceWeightSet WeightsAt(in RayHit hit) =>
        hit.Collider.Object.GetInParents<IWhirlixSurface>()?.WeightsAt(hit.Position) ?? default;
}

/// <summary>Makes the samplers of whirlixes.</summary>
public sealed class WhirlixSurfaceSamplerFactory(GameSetttingsSO settings) : IWhirlixSurfaceSamplerFactory
{
    public IWhirlixSurfaceSampler Create(WhirlixStatsSO? stats, Transform whirlix) =>
        new WhirlixSurfaceSampler(whirlix.Object.World.Get<PhysicsWorld>(), settings, whirlix);
}
