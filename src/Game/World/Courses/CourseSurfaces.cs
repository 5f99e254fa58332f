using System.Runtime.CompilerServices;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>
/// What the ground of a course is made of. Colours, friction, sounds and grass all follow from these weights, so that what
/// looks like sand also brakes like sand.
/// </summary>
public sealed class CourseSurfaces(CourseData data, CoursePalette palette, CourseGround ground, IReadOnlyList<GroundCover> covers)
{
    /// <summary>How far within its borders nothing of a patch lies any more.</summary>
    private const float PatchFringe = -2;

    private const float SnowBesideIce = 0.45f;

    /// <summary>Slopes may be bare from here on, measured from the road's edge.</summary>
    private static readonly float BluffsFrom = Bluffs.Offsets[0] - 5;

    private readonly GroundPatch[] patches = palette.Land == WhirlixSurfaceType.Grass
        ? [.. data.Patches, .. data.Ramps.Select(ramp => ramp.Footing(ground.Line)).OfType<GroundPatch>()]
        : [.. data.Patches];

    /// <summary>Lies over the patches.</summary>
    internal PaintedGround? Painting { get; init; }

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
        var road = ground.Line.At(z);
        var u = x - road.X;
        var isBluff = MathF.Abs(u) - road.HalfWidth > BluffsFrom;
        if (data.Land.CliffHeight > 0 || isBluff || ground.Chasms.AreNear(z, z))
            weights.Cover(WhirlixSurfaceType.Rock, Numbers.SmoothStep(0.86f, 0.7f, ground.Normal(x, z).Y) * (isBluff ? Bluffs.Bareness : 1));

        weights.Cover(WhirlixSurfaceType.Rock, Numbers.SmoothStep(0, 0.6f, ground.Chasms.FromRim(x, z)));
        for (var i = 0; i < patches.Length; i++)
        {
            var patch = patches[i];
            var inside = Inside(patch, u, z);
            if (inside > PatchFringe)
                weights.Cover(patch.Kind, Numbers.SmoothStep(-0.5f, 0.7f, inside + Ragged(x, z)));
        }

        Painting?.Cover(ref weights, x, z);
        var shore = ground.Bridges.FromDeck(x, z) < 0.5f ? 0 : ground.Basins.FromWater(x, z);
        if (shore < 1.5f)
        {
            var cold = weights.WeightOf(WhirlixSurfaceType.Snow) + weights.WeightOf(WhirlixSurfaceType.Ice);
            var beach = cold > 0.5f ? WhirlixSurfaceType.Ice : WhirlixSurfaceType.Sand;
            weights.Cover(beach, Numbers.SmoothStep(1.3f, 1.16f, shore + (Ragged(x, z) * 0.03f)));
        }

        ground.Roads.Cover(ref weights, x, z);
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

        var u = x - ground.Line.At(z).X;
        var isShore = ground.Basins.IsNear(x, z, reach) || ground.FromSideRoad(x, z) < reach + 1;
        var isSteep = data.Land.CliffHeight > 0 || ground.FromEdge(x, z) > BluffsFrom - reach || ground.Chasms.AreNear(z - reach, z + reach);
        var near = Array.FindAll(patches, patch => Inside(patch, u, z) > PatchFringe - reach);
        var lying = covers.Where(cover => cover.IsNear(x, z, reach)).ToArray();
        if (palette.Land == surface)
            return isShore || isSteep || near.Length + lying.Length > 0 ? null : 1;

        var mayLie = (isShore && surface is WhirlixSurfaceType.Sand or WhirlixSurfaceType.Ice) || (isSteep && surface == WhirlixSurfaceType.Rock)
            || Array.Exists(near, patch => patch.Kind == surface) || Array.Exists(lying, cover => cover.Surface == surface);
        return mayLie ? null : 0;
    }

    /// <summary>How far a slope turns away from the sun, which always stands behind and left of the player: 0 to 1.</summary>
    internal float ShadeAt(float x, float z)
    {
        var normal = ground.Normal(x, z);
        return Numbers.SmoothStep(0.1f, 0.6f, normal.X + (0.6f * normal.Z));
    }

    /// <summary>How far the land has blown over the road's edge, in metres.</summary>
    /// <param name="side">-1 left, 1 right.</param>
    internal float DriftAt(float z, int side)
    {
        if (!palette.Drifts || ground.Chasms.AreNear(z, z))
            return 0;

        var seed = data.Seed + 60 + side;
        var tongues = 0.3f + (0.8f * Noise.At(z / 1.9f, 0, seed)) + (0.9f * Noise.At(z / 5.5f, 1, seed));
        // So has somebody where ramps and rails begin.
        foreach (var strip in ground.Clearings)
            tongues *= Numbers.SmoothStep(5, 12, MathF.Abs(z - strip.FromZ - 8));

        // Nothing lies where another way leaves the road, nor holds on a bank.
        var road = ground.Line.At(z);
        var edge = road.X + (side * road.HalfWidth);
        tongues *= Numbers.SmoothStep(1, 6, ground.FromSideRoad(edge, z)) * ground.Basins.Levelness(edge, z);

        // Around the launcher somebody has swept the road.
        return tongues * Numbers.SmoothStep(0.45f, 0.75f, Noise.At(z / 21, 3, seed)) * Numbers.SmoothStep(9, 20, MathF.Abs(z));
    }

    internal bool IsAllPaved => data.RoadStretches.Count + data.Gaps.Count == 0;

    /// <summary>What the road is made of.</summary>
    internal WhirlixSurfaceType RoadTypeAt(float z)
    {
        for (var i = data.RoadStretches.Count - 1; i >= 0; i--)
        {
            // Whole metres, as the road's mesh has them.
            if (data.RoadStretches[i] is var stretch && z >= MathF.Round(stretch.FromZ) && z < MathF.Round(stretch.ToZ))
                return stretch.SurfaceType;
        }

        return WhirlixSurfaceType.Asphalt;
    }

    /// <summary>Whether somebody has built a road here, with kerbs and lines, and it is still there.</summary>
    internal bool IsPaved(float z) => RoadTypeAt(z) == WhirlixSurfaceType.Asphalt && ground.Chasms.At(z) is null;

    /// <summary>The parts of a stretch, in whole metres, on which the road is paved, or on which it isn't.</summary>
    internal IEnumerable<(float From, float To)> RoadParts(float fromZ, float toZ, bool isPaved)
    {
        var start = fromZ;
        for (var z = fromZ; z < toZ; z++)
        {
            if (IsPaved(z + 0.5f) == isPaved)
                continue;

            if (z > start)
                yield return (start, z);

            start = z + 1;
        }

        if (toZ > start)
            yield return (start, toZ);
    }

    /// <summary>Land and road, where that isn't paved.</summary>
    internal WhirlixSurfaceWeightSet BareRoadAt(float x, float z)
    {
        var (weights, type) = (LandAt(x, z), RoadTypeAt(x, z));
        // The picture's last row before the asphalt reaches below it, and up the wall of a chasm.
        type = type == WhirlixSurfaceType.Asphalt ? RoadTypeAt(z - 0.5f) : type;
        if (type != WhirlixSurfaceType.Asphalt)
            Lay(type, x, z, ref weights);

        return weights;
    }

    /// <summary>How much darker wheels have made a road without asphalt: less than 1 in their ruts.</summary>
    internal float RutAt(float x, float z)
    {
        var road = ground.Line.At(z);
        var fromWheel = MathF.Abs(MathF.Abs(x - road.X) - (0.45f * road.HalfWidth)) + (0.25f * (Noise.At(x / 2, z / 4, data.Seed + 61) - 0.5f));
        return ground.Chasms.At(z) is null ? 1 - (0.16f * Numbers.SmoothStep(0.55f, 0.1f, fromWheel)) : 1;
    }

    /// <summary>How much light falls on a place; less than 1 in a chasm.</summary>
    internal float DaylightAt(float x, float z) => ground.Chasms.LightAt(x, z);

    /// <summary>There is none where the land has buried it, or where another way leaves the road.</summary>
    /// <param name="x">At the road's edge.</param>
    internal bool HasKerb(float x, float z, int side) => DriftAt(z, side) <= 0.15f && ground.FromSideRoad(x, z) > 0;

    private static float Inside(GroundPatch patch, float u, float z) =>
        MathF.Min(MathF.Min(z - patch.FromZ, patch.ToZ - z), MathF.Min(u - patch.FromU, patch.ToU - u));

    private float Ragged(float x, float z) => (Noise.At(x / 2.6f, z / 2.6f, data.Seed + 40) - 0.5f) * 3.2f;

    /// <summary>Dirt runs out over ice in tongues. Only where asphalt begins is the border straight.</summary>
    private WhirlixSurfaceType RoadTypeAt(float x, float z)
    {
        var type = RoadTypeAt(z);
        if (type == WhirlixSurfaceType.Asphalt)
            return type;

        var beside = RoadTypeAt(z + (3 * (Noise.At(x / 0.9f, z / 4, data.Seed + 63) - 0.5f)));
        return beside == WhirlixSurfaceType.Asphalt ? type : beside;
    }

    /// <summary>Covers the land with the road.</summary>
    private void Lay(WhirlixSurfaceType type, float x, float z, ref WhirlixSurfaceWeightSet weights)
    {
        var fromEdge = ground.FromEdge(x, z);
        if (fromEdge > 0.15f || ground.Chasms.At(z) is not null)
            return;

        fromEdge += DriftAt(z, x < ground.Line.At(z).X ? -1 : 1);
        if (type != WhirlixSurfaceType.Asphalt)
        {
            // Without a kerb the land eats into it.
            fromEdge += 0.1f + (0.5f * Noise.At(x / 1.3f, z / 1.3f, data.Seed + 62));
            if (type == WhirlixSurfaceType.Ice)
                weights.Cover(WhirlixSurfaceType.Snow, OnRoad(fromEdge));

            fromEdge += type == WhirlixSurfaceType.Ice ? SnowBesideIce : 0;
        }

        weights.Cover(type, OnRoad(fromEdge));

        static float OnRoad(float fromEdge) => Numbers.SmoothStep(0.15f, -0.15f, fromEdge);
    }
}

/// <summary>A thing that lies flat on the ground and gives it another surface, within an ellipse.</summary>
/// <param name="Center">X and z in the world.</param>
/// <param name="Along">Half of its length, in the direction in which it lies.</param>
/// <param name="Across">Half of its width.</param>
public readonly record struct GroundCover(WhirlixSurfaceType Surface, Vector2 Center, Vector2 Along, Vector2 Across)
{
    public static GroundCover Under(WhirlixSurfaceType surface, Bounds bounds, in Matrix4x4 modelToWorld)
    {
        var center = Vector3.Transform(bounds.Center, modelToWorld);
        var along = Vector3.TransformNormal(new Vector3(0, 0, bounds.Extents.Z), modelToWorld);
        var across = Vector3.TransformNormal(new Vector3(bounds.Extents.X, 0, 0), modelToWorld);
        return new GroundCover(surface, new(center.X, center.Z), new(along.X, along.Z), new(across.X, across.Z));
    }

    /// <summary>Whether it may lie within so many metres of a place.</summary>
    public bool IsNear(float x, float z, float reach) =>
        Vector2.Distance(new(x, z), Center) < reach + Along.Length() + Across.Length();

    public float WeightAt(float x, float z)
    {
        var place = new Vector2(x, z) - Center;
        var (along, across) = (Vector2.Dot(place, Along) / Along.LengthSquared(), Vector2.Dot(place, Across) / Across.LengthSquared());
        return Numbers.SmoothStep(1, 0.85f, MathF.Sqrt((along * along) + (across * across)));
    }
}
