namespace Game.World.Courses;

/// <summary>Where the road runs high up, and the land falls away on both sides of it.</summary>
internal sealed class Ridges(IReadOnlyList<RoadRidge> ridges, int seed)
{
    /// <summary>Beside the road, before the slope begins.</summary>
    private const float Shoulder = 0.9f;

    /// <summary>Metres that the slope is wide for each one that it is deep. A whirlix slides down there, and doesn't come back up.</summary>
    private const float Flatness = 0.95f;

    /// <summary>How far its foot wanders.</summary>
    private const float Wandering = 2.5f;

    /// <summary>How far the land lies below where it would be without them.</summary>
    public float DepthAt(float x, float z, float fromEdge)
    {
        var deepest = 0f;
        foreach (var ridge in ridges)
        {
            if (z <= ridge.FromZ || z >= ridge.ToZ)
                continue;

            var along = Numbers.SmoothStep((z - ridge.FromZ) / ridge.Ends) * Numbers.SmoothStep((ridge.ToZ - z) / ridge.Ends);
            var depth = along * float.Lerp(ridge.Depth, ridge.EndDepth ?? ridge.Depth, (z - ridge.FromZ) / (ridge.ToZ - ridge.FromZ));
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
}
