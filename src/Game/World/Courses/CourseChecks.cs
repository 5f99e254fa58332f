using Engine.Content;
using Environment.Props;
using Game.World.Grass;
using Game.World.Lighting;

namespace Game.World.Courses;

/// <summary>Finds slips in a level file that would otherwise end in a strange level, or in none at all.</summary>
internal static class CourseChecks
{
    /// <summary>That a line of the file may put on the course. A stack of crates with 20 layers has 210.</summary>
    public const int MostThings = 300;

    /// <summary>The longest picture of the ground that graphics cards take.</summary>
    private const float LongestCourse = 7800;

    /// <summary>Room for the launcher and a throw.</summary>
    private const float ShortestCourse = 50;

    private const float SmallestStep = 0.1f;

    /// <summary>A rail or a bridge has to leave the road and to come back.</summary>
    private const float ShortestWay = 40;

    /// <summary>On 100 m of road. Far more would fill the memory.</summary>
    private const float MostScattered = 2000;

    /// <summary>Throws a <see cref="ContentException"/> that names the field.</summary>
    public static void Check(CourseData data, SettingsStore settings)
    {
        if (data.Length is not (>= ShortestCourse and <= LongestCourse))
            throw Fault("length", $"is {data.Length}, but must be from {ShortestCourse} to {LongestCourse} metres.");

        CheckSettings<CoursePalette>("palette", data.Palette, settings);
        CheckSettings<EnvironmentLighting>("lighting", data.Lighting, settings);
        CheckSettings<AirLook>("air", data.Air, settings);
        CheckRoad(data.Road);
        for (var i = 0; i < data.Rows.Count; i++)
            CheckRow($"rows[{i}]", data.Rows[i], data.Length + CourseGround.Beyond);

        foreach (var (field, entry) in data.Entries())
        {
            if (entry.Z < CourseGround.StartZ || entry.Z > data.Length + CourseGround.Beyond)
                throw Fault($"{field}.z", $"is {entry.Z}, but the land goes from {CourseGround.StartZ} to {data.Length + CourseGround.Beyond}.");
        }

        for (var i = 0; i < data.Rails.Count; i++)
            CheckWay($"rails[{i}].toZ", data.Rails[i].ToZ - data.Rails[i].Z);

        for (var i = 0; i < data.Bridges.Count; i++)
            CheckWay($"bridges[{i}].toZ", data.Bridges[i].ToZ - data.Bridges[i].Z);

        for (var i = 0; i < data.Lakes.Count; i++)
        {
            CheckLake($"lakes[{i}].halfLength", data.Lakes[i].HalfLength);
            CheckLake($"lakes[{i}].halfWidth", data.Lakes[i].HalfWidth);
        }

        for (var i = 0; i < data.Plants.Count; i++)
            CheckPlants($"plants[{i}]", data.Plants[i], settings);

        for (var i = 0; i < data.Scatter.Count; i++)
        {
            if (data.Scatter[i].Models.Count == 0)
                throw Fault($"scatter[{i}].models", "names no model.");

            if (!(data.Scatter[i].Per100Metres <= MostScattered))
                throw Fault($"scatter[{i}].per100Metres", $"is {data.Scatter[i].Per100Metres}, but {MostScattered} is the most.");
        }
    }

    /// <param name="field">As it stands in the file, such as "rows[0].every".</param>
    public static ContentException Fault(string field, string message) => new($"'{field}' {message}");

    private static void CheckSettings<T>(string field, string key, SettingsStore settings) where T : class, new()
    {
        if (!settings.Keys<T>().Contains(key))
            throw Fault(field, $"names '{key}', but there are only {string.Join(", ", settings.Keys<T>().Order())}.");
    }

    private static void CheckRoad(IReadOnlyList<RoadPoint> road)
    {
        if (road.Count < 2)
            throw Fault("road", "needs two points or more.");

        for (var i = 0; i < road.Count; i++)
        {
            if (i > 0 && road[i].Z <= road[i - 1].Z)
                throw Fault($"road[{i}].z", $"must be more than {road[i - 1].Z}, where the last point is.");

            if (road[i].HalfWidth <= 0)
                throw Fault($"road[{i}].halfWidth", "must be more than 0.");
        }
    }

    /// <summary>A longer one would be taken away with the tile that it begins on, while somebody is still on it.</summary>
    private static void CheckWay(string field, float length)
    {
        if (length is not (>= ShortestWay and <= CourseTile.Length))
            throw Fault(field, $"must lie from {ShortestWay} to {CourseTile.Length} m behind z.");
    }

    /// <summary>A larger one would reach beyond the tiles around it.</summary>
    private static void CheckLake(string field, float half)
    {
        if (half is not (>= 1 and <= CourseTile.Length / 2))
            throw Fault(field, $"is {half}, but must be from 1 to {CourseTile.Length / 2} m.");
    }

    private static void CheckPlants(string field, PlantPatch patch, SettingsStore settings)
    {
        if (patch.Plant is not null)
            CheckSettings<PlantKind>($"{field}.plant", patch.Plant, settings);
        else if (patch.Others.Count > 0)
            throw Fault($"{field}.others", "needs a plant beside them.");

        for (var i = 0; i < patch.Others.Count; i++)
            CheckSettings<PlantKind>($"{field}.others[{i}]", patch.Others[i], settings);

        if (patch.Radius <= 0 && !(patch.ToZ > patch.FromZ && patch.ToU > patch.FromU))
            throw Fault(field, "needs a radius, or a toZ and a toU that are more than its fromZ and fromU.");

        if (!(patch.Spacing >= SmallestStep))
            throw Fault($"{field}.spacing", $"is {patch.Spacing}, but must be {SmallestStep} m or more.");
    }

    private static void CheckRow(string field, PropRow row, float end)
    {
        if (!(row.Every >= SmallestStep))
            throw Fault($"{field}.every", $"is {row.Every}, but things need at least {SmallestStep} m each.");

        if (row.ToZ > end)
            throw Fault($"{field}.toZ", $"is {row.ToZ}, but the land ends at {end}.");
    }
}
