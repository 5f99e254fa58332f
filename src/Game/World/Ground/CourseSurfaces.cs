using System.Runtime.CompilerServices;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>
/// What the ground of a course is made of. Colours, friction, sounds and grass all follow from these weights, so that what
/// looks like sand also brakes like sand.
/// </summary>
public sealed partial class CourseSurfaces(CourseData data, CoursePalette palette, CourseLand land, IReadOnlyList<GroundCover> covers)
{
    /// <summary>How far within its borders nothing of a patch lies any more.</summary>
    private const float PatchFringe = -2;

    /// <summary>Slopes may be bare from here on, measured from the road's edge.</summary>
    private static readonly float BluffsFrom = Bluffs.Offsets[0] - 5;

    private readonly GroundPatch[] patches = palette.Land == WhirlixSurfaceType.Grass
        ? [.. data.Patches, .. data.Ramps.Select(ramp => ramp.Footing(land.Line)).OfType<GroundPatch>()]
        : [.. data.Patches];

    internal Strata Strata { get; } = new(land, palette);

    /// <summary>Lies over the patches.</summary>
    internal SurfaceMap? Painting { get; init; }

    /// <summary>How much of each surface lies at a place, 1 in all.</summary>
    public WhirlixSurfaceWeightSet WeightsAt(float x, float z)
    {
        var weights = LandAt(x, z);
        Lay(RoadTypeAt(x, z), x, z, ref weights);
        // Asked in every step of a run: the lists' enumerators would be garbage.
        for (var i = 0; i < covers.Count; i++)
            weights.Cover(covers[i].Surface, covers[i].WeightAt(x, z));

        return weights;
    }

    /// <summary>The same without the road and what lies on it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal WhirlixSurfaceWeightSet LandAt(float x, float z)
    {
        var weights = WhirlixSurfaceWeightSet.Single(palette.Land);
        var road = land.Line.At(z);
        var u = x - road.X;
        var isBluff = MathF.Abs(u) - road.HalfWidth > BluffsFrom;
        if (data.Land.CliffHeight > 0 || isBluff || land.Chasms.AreNear(z, z) || land.Ridges.AreNear(z, z))
            weights.Cover(WhirlixSurfaceType.Rock, Numbers.SmoothStep(0.86f, 0.7f, land.Normal(x, z).Y) * (isBluff ? Bluffs.Bareness : 1));

        weights.Cover(WhirlixSurfaceType.Rock, Numbers.SmoothStep(0, 0.6f, -land.Chasms.FromRim(x, z)));
        for (var i = 0; i < patches.Length; i++)
        {
            var patch = patches[i];
            var inside = Inside(patch, u, z);
            if (inside > PatchFringe)
                weights.Cover(patch.Kind, Numbers.SmoothStep(-0.5f, 0.7f, inside + Ragged(x, z)));
        }

        Painting?.Cover(ref weights, x, z);
        var shore = land.Bridges.FromDeck(x, z) < 0.5f ? 0 : land.Basins.WaterRatio(x, z);
        if (shore < 1.5f)
        {
            // In a land of snow the shore of bare rock is frozen, too.
            var cold = weights.WeightOf(WhirlixSurfaceType.Snow) + weights.WeightOf(WhirlixSurfaceType.Ice);
            var isFrozen = cold > 0.5f || palette.Land is WhirlixSurfaceType.Snow or WhirlixSurfaceType.Ice;
            var beach = isFrozen ? WhirlixSurfaceType.Ice : WhirlixSurfaceType.Sand;
            weights.Cover(beach, Numbers.SmoothStep(1.3f, 1.16f, shore + (Ragged(x, z) * 0.03f)));
        }

        land.Roads.Cover(ref weights, x, z);
        return weights;
    }

    /// <summary>
    /// How much of a surface lies everywhere within some metres of a place beside the road; null where only
    /// <see cref="WeightsAt"/> can tell.
    /// </summary>
    internal float? WeightAround(WhirlixSurfaceType surface, float x, float z, float reach)
    {
        if (Painting?.IsNear(x, z, reach) == true)
            return null;

        var u = x - land.Line.At(z).X;
        var isShore = land.Basins.IsNear(x, z, reach) || land.FromSideRoad(x, z) < reach + 1;
        var isSteep = data.Land.CliffHeight > 0 || land.FromEdge(x, z) > BluffsFrom - reach || land.Chasms.AreNear(z - reach, z + reach)
            || land.Ridges.AreNear(z - reach, z + reach);
        var near = Array.FindAll(patches, patch => Inside(patch, u, z) > PatchFringe - reach);
        var lying = covers.Where(cover => cover.IsNear(x, z, reach)).ToArray();
        if (palette.Land == surface)
            return isShore || isSteep || near.Length + lying.Length > 0 ? null : 1;

        var mayLie = (isShore && surface is WhirlixSurfaceType.Sand or WhirlixSurfaceType.Ice) || (isSteep && surface == WhirlixSurfaceType.Rock)
            || Array.Exists(near, patch => patch.Kind == surface) || Array.Exists(lying, cover => cover.Surface == surface);
        return mayLie ? null : 0;
    }

    internal Vector3 NormalAt(float x, float z) => land.Normal(x, z);

    /// <summary>How far a slope turns away from the sun, which always stands behind and left of the player: 0 to 1.</summary>
    internal static float ShadeOn(Vector3 normal) => Numbers.SmoothStep(0.1f, 0.6f, normal.X + (0.6f * normal.Z));

    private static float Inside(GroundPatch patch, float u, float z) =>
        MathF.Min(MathF.Min(z - patch.FromZ, patch.ToZ - z), MathF.Min(u - patch.FromU, patch.ToU - u));

    private float Ragged(float x, float z) => (Noise.At(x / 2.6f, z / 2.6f, data.Seed + 40) - 0.5f) * 3.2f;
}
