/*
 * Throws at the first slip in a patch: its plants are checked before its place, which painted
 * cells, a radius or a span can give.
 */
using Engine.Content;
using static Game.World.Courses.CourseChecks;

namespace Game.World.Grass;

/// <summary>Finds slips in the plants of a level.</summary>
internal static class PlantChecks
{
    public static void Check(string field, PlantPatch patch, SettingsStore settings)
    {
        // No plant at all is fine: such a patch only changes the common grass.
        if (patch.Plant is not null)
            CheckSettings<PlantKind>($"{field}.plant", patch.Plant, settings);
        else if (patch.Others.Count > 0)
            throw Fault($"{field}.others", "needs a plant beside them.");

        for (var i = 0; i < patch.Others.Count; i++)
            CheckSettings<PlantKind>($"{field}.others[{i}]", patch.Others[i], settings);

        // Without a radius both spans must be above zero: fromZ 5 with toZ 5 fails, however wide U
        // is.
        if (patch.Painted is not null)
            CheckPainted(field, patch);
        else if (patch.Radius <= 0 && !(patch.ToZ > patch.FromZ && patch.ToU > patch.FromU))
            throw Fault(field, "needs a radius, or a toZ and a toU that are more than its fromZ and fromU.");
    }

    private static void CheckPainted(string field, PlantPatch patch)
    {
        // Z and U aren't refused, as PlantField takes them for the middle. A written 0 passes like
        // one left out.
        if (patch is not { Radius: 0, FromZ: 0, ToZ: 0, FromU: 0, ToU: 0, Mask: null })
            throw Fault($"{field}.painted", "says where the plants are. Leave out fromZ, toZ, fromU, toU, radius and mask.");

        for (var i = 0; i < patch.Painted!.Count; i++)
        {
            if (PlantedCells.Read(patch.Painted[i]) is null)
                throw Fault($"{field}.painted[{i}]", $"is '{patch.Painted[i]}', but must be like {PlantedCells.Example}.");
        }
    }
}
