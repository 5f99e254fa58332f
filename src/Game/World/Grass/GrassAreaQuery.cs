using Engine.Platform;
using TheOrvanel;

namespace Game.World.Grass;

/// <summary>Tells sounds and effects whether something rolls through grass.</summary>
public static class GrassAreaQuery
{
    private static readonly List<GrassSystem> Meadows = [];

    static GrassAreaQuery() => StaticState.OnReset(Meadows.Clear);

    /// <param name="radius">The whirlix mows to both sides, so it rolls through grass before its pin does.</param>
    public static bool IsOnGrass(Vector3 position, float radius)
    {
        if (GrassCutFrameMarker.WasCutThisFrame())
            return true;

        foreach (var meadow in Meadows)
        {
            if (meadow.ContainsXZ(position, radius))
                return true;
        }

        return false;
    }

    /// <summary>Those that are awake.</summary>
    internal static void Register(GrassSystem meadow) => Meadows.Add(meadow);

    internal static void Unregister(GrassSystem meadow) => Meadows.Remove(meadow);
}
