using Game.World.Road;

namespace Game.World.LandShape;

/// <summary>Where the road runs high up, and the land falls away on both sides of it.</summary>
internal sealed class Ridges(IReadOnlyList<RoadRidge> ridges, int seed)
{
    /// <summary>Beside the road, before the slope begins.</summary>
    private const float Shoulder = 0.6f;

    /// <summary>Metres that the slope is wide for each one that it is deep. A whirlix slides down there, and doesn't come back up.</summary>
    private const float Flatness = 0.5f;

    /// <summary>How far its foot wanders.</summary>
    private const float Wandering = 2;

    /// <summary>Shallower, one comes back up everywhere.</summary>
    private const float LeastDepth = 1.5f;

    /// <summary>From the foot of the slope to the middle of the way below.</summary>
    private const float BesideSlope = 3;

    /// <summary>From the road's edge to the middle of the way below; 0 where there is no ridge.</summary>
    public float LowWayAt(float z)
    {
        // Asked in every step of a run: a lambda would be garbage.
        for (var i = 0; i < ridges.Count; i++)
        {
            if (DepthOf(ridges[i], z) is > LeastDepth and var depth)
                return Shoulder + (depth * Flatness) + Wandering + BesideSlope;
        }

        return 0;
    }

    /// <summary>How far the land lies below where it would be without them.</summary>
    public float LoweringAt(float x, float z, float fromEdge)
    {
        var deepest = 0f;
        foreach (var ridge in ridges)
        {
            var depth = DepthOf(ridge, z);
            var foot = Shoulder + (depth * Flatness) + (Wandering * Noise.At(x / 9, z / 9, seed));
            deepest = MathF.Max(deepest, depth * Numbers.SmoothStep(Shoulder, foot, fromEdge));
        }

        return deepest;
    }

    /// <summary>Whether the land is steep enough for bare rock somewhere near.</summary>
    public bool AreNear(float fromZ, float toZ)
    {
        // Asked in every step of a run: a lambda would be garbage.
        for (var i = 0; i < ridges.Count; i++)
        {
            if (ridges[i].ToZ > fromZ && ridges[i].FromZ < toZ)
                return true;
        }

        return false;
    }

    private static float DepthOf(RoadRidge ridge, float z) =>
        Numbers.SmoothStep((z - ridge.FromZ) / ridge.Ends) * Numbers.SmoothStep((ridge.ToZ - z) / ridge.Ends)
        * float.Lerp(ridge.Depth, ridge.EndDepth ?? ridge.Depth, Numbers.Clamp01((z - ridge.FromZ) / (ridge.ToZ - ridge.FromZ)));
}
