namespace Game.World.Grass;

/// <summary>Tells sounds and effects whether the whirlix rolls through grass.</summary>
public static class GrassAreaQuery
{
    /// <summary>The whirlix mows to both sides, so it rolls through grass before its pin does.</summary>
    private const float DefaultRadius = 2.5f;

    public static bool IsOnGrass(Vector3 position) => IsOnGrass(position, DefaultRadius);

    public static bool IsOnGrass(Vector3 position, float radius)
    {
        if (GrassCutFrameMarker.WasCutThisFrame())
            return true;

        // A plain loop: several ask in every frame, and an enumerator behind an interface would be garbage.
        var areas = GrassAreaRegistry.Areas;
        for (var i = 0; i < areas.Count; i++)
        {
            if (areas[i].ContainsXZ(position, radius))
                return true;
        }

        return false;
    }
}
