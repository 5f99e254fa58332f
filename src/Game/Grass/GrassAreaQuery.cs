using Engine.Platform;

namespace Game.Grass;

/// <summary>A piece of land with grass.</summary>
public interface IGrassArea
{
    /// <summary>Whether grass grows at a place, whatever its height.</summary>
    bool ContainsXZ(Vector3 position);
}

/// <summary>Areas that are switched on.</summary>
public static class GrassAreaRegistry
{
    private static readonly List<IGrassArea> Known = [];

    static GrassAreaRegistry() => StaticState.OnReset(Known.Clear);

    public static IReadOnlyList<IGrassArea> Areas => Known;

    public static void Register(IGrassArea area)
    {
        if (!Known.Contains(area))
            Known.Add(area);
    }

    public static void Unregister(IGrassArea area) => Known.Remove(area);
}

/// <summary>Remembers whether anything was cut in this frame.</summary>
public static class GrassCutFrameMarker
{
    private static Clock? clock;
    private static long frame;

    static GrassCutFrameMarker() => StaticState.OnReset(Reset);

    public static void MarkCutThisFrame(Clock now) => (clock, frame) = (now, now.FrameCount);

    public static bool WasCutThisFrame() => clock?.FrameCount == frame;

    public static void Reset() => clock = null;
}

/// <summary>Tells sounds and effects whether the whirlix rolls through grass.</summary>
public static class GrassAreaQuery
{
    public static bool IsOnGrass(Vector3 position)
    {
        if (GrassCutFrameMarker.WasCutThisFrame())
            return true;

        // A plain loop: several ask in every frame, and an enumerator behind an interface would be garbage.
        var areas = GrassAreaRegistry.Areas;
        for (var i = 0; i < areas.Count; i++)
        {
            if (areas[i].ContainsXZ(position))
                return true;
        }

        return false;
    }
}
