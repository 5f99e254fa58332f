using Engine.Platform;

namespace Game.World.Grass;

/// <summary>A piece of land with grass.</summary>
public interface IGrassArea
{
    /// <summary>Whether grass grows at a place or within the radius around it, whatever its height.</summary>
    bool ContainsXZ(Vector3 position, float radius);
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
