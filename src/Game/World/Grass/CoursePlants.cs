using Engine.Content;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.Road;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>All that grows on a course.</summary>
/// <param name="commonGrass">How much of it grows beside the patches; 1 is as usual.</param>
internal sealed class CoursePlants(PlantField[] fields, PlantKind grass, float commonGrass)
{
    /// <summary>What grows where there is no patch.</summary>
    public PlantKind Grass { get; } = grass;

    public PlantField[] Fields { get; private set; } = fields;

    public float CommonGrass { get; } = commonGrass;

    public void Add(PlantField field) => Fields = [field, .. Fields];

    public static CoursePlants Of(CourseData data, WhirlixSurfaceType land, CourseLine line, SettingsStore settings, ContentStore content)
    {
        var kinds = new Dictionary<string, PlantKind>();
        return new CoursePlants([.. data.Plants.SelectMany(Fields)], Kind("Plants/Grass", "grass"), data.Grass);

        IEnumerable<PlantField> Fields(PlantPatch patch, int index)
        {
            string?[] plants = [patch.Plant, .. patch.Others];
            var ground = patch.On == WhirlixSurfaceType.Unknown && patch.Painted is null ? land : patch.On;
            var mask = patch.MaskFile is not { } file ? null : SurfaceMap.ReadPicture(content.Index, file, $"plants[{index}].mask");
            var painted = patch.Painted is null ? null : new PlantedCells(patch.Painted);
            return plants.Select((plant, i) =>
                new PlantField(patch, plant is null ? null : Kind(plant, $"plants[{index}]"), ground, mask, line, (i, plants.Length))
                {
                    Name = $"plants[{index}], {plant}",
                    Painted = painted,
                });
        }

        PlantKind Kind(string plant, string field)
        {
            if (kinds.TryGetValue(plant, out var known))
                return known;

            var kind = settings.Get<PlantKind>(plant);
            try
            {
                return kinds[plant] = kind.CustomMesh is null && kind.Bands.Count == 0 ? kind : kind with { Models = new PlantModels(kind, content) };
            }
            catch (ContentException fault)
            {
                throw CourseChecks.Fault(field, $"grows '{plant}', which can't be drawn: {fault.Message}");
            }
        }
    }
}
