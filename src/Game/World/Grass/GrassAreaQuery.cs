namespace Game.World.Grass;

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
