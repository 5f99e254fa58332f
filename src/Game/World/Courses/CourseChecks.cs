using Engine.Content;
using Environment.Props;
using Game.World.Grass;
using Game.World.Lighting;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>
/// Finds slips in a level file that show only when its fields are seen together. What one field alone may hold stands at that field, as in
/// <see cref="FromAttribute"/>.
/// </summary>
internal static class CourseChecks
{
    /// <summary>That a line of the file may put on the course. A stack of crates with 20 layers has 210.</summary>
    public const int MostThings = 300;

    /// <summary>A rail or a bridge has to leave the road and to come back.</summary>
    private const float ShortestWay = 40;

    /// <summary>Throws a <see cref="ContentException"/> that names the field.</summary>
    public static void Check(CourseData data, SettingsStore settings)
    {
        CheckSettings<CoursePalette>("palette", data.Palette, settings);
        CheckSettings<EnvironmentLighting>("lighting", data.Lighting, settings);
        CheckSettings<AirLook>("air", data.Air, settings);
        CheckRoad(data.Road);
        foreach (var (field, z) in Places(data))
        {
            if (!(z >= CourseGround.StartZ && z <= data.Length + CourseGround.Beyond))
                throw Fault(field, $"is {z}, but the land goes from {CourseGround.StartZ} to {data.Length + CourseGround.Beyond}.");
        }

        foreach (var (field, from, to) in Spans(data))
        {
            if (!(to > from))
                throw Fault(field, $"is {to}, but must be more than {from}, where it begins.");
        }

        CheckRoadParts(data);
        for (var i = 0; i < data.FailZones.Count; i++)
            CheckSettings<WhirlixUnderwaterDisassemblySO>($"failZones[{i}].underwaterDisassembly", data.FailZones[i].UnderwaterDisassembly, settings);

        for (var i = 0; i < data.Lakes.Count; i++)
            CheckSettings<WhirlixUnderwaterDisassemblySO>($"lakes[{i}].underwaterDisassembly", data.Lakes[i].UnderwaterDisassembly, settings);

        for (var i = 0; i < data.Rails.Count; i++)
            CheckWay($"rails[{i}].toZ", data.Rails[i].ToZ - data.Rails[i].Z);

        for (var i = 0; i < data.Bridges.Count; i++)
            CheckWay($"bridges[{i}].toZ", data.Bridges[i].ToZ - data.Bridges[i].Z);

        for (var i = 0; i < data.Plants.Count; i++)
            CheckPlants($"plants[{i}]", data.Plants[i], settings);

        for (var i = 0; i < data.Scatter.Count; i++)
        {
            if (data.Scatter[i].Models.Count == 0)
                throw Fault($"scatter[{i}].models", "names no model.");
        }
    }

    /// <summary>The finish needs a road below it, too.</summary>
    /// <param name="data">Of the level.</param>
    /// <param name="stats">They say where it is won; null when there are none.</param>
    public static void CheckGoal(CourseData data, WhirlixStatsSO? stats)
    {
        var goal = stats?.GetWinDistanceMeters() ?? 0;
        for (var i = 0; i < data.Gaps.Count && goal > 0; i++)
        {
            if (data.Gaps[i].Contains(goal - 1, goal + 2, 0))
                throw Fault($"gaps[{i}].z", $"leaves no ground for the finish, which is at {goal}.");
        }
    }

    /// <param name="field">As it stands in the file, such as "rows[0].every".</param>
    public static ContentException Fault(string field, string message) => new($"'{field}' {message}") { Field = field };

    /// <summary>All that has to be on the land, along the course.</summary>
    private static IEnumerable<(string Field, float Z)> Places(CourseData data) =>
    [
        .. data.Entries().Select(static line => ($"{line.Field}.z", line.Entry.Z)),
        .. data.Props.Select(static (prop, i) => ($"props[{i}].z", prop.Z)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].fromZ", row.FromZ)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].toZ", row.ToZ)),
    ];

    /// <summary>All that goes from one place to another. The field is that of its end.</summary>
    private static IEnumerable<(string Field, float From, float To)> Spans(CourseData data) =>
    [
        .. data.Patches.Select(static (patch, i) => ($"patches[{i}].toZ", patch.FromZ, patch.ToZ)),
        .. data.Patches.Select(static (patch, i) => ($"patches[{i}].toU", patch.FromU, patch.ToU)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].toZ", row.FromZ, row.ToZ)),
        .. data.Scatter.Select(static (rule, i) => ($"scatter[{i}].toZ", rule.FromZ, rule.ToZ)),
        .. data.Scatter.Select(static (rule, i) => ($"scatter[{i}].farthestFromRoad", rule.NearestToRoad, rule.FarthestFromRoad)),
        .. data.Themes.Select(static (theme, i) => ($"themes[{i}].toZ", theme.Z, theme.ToZ)),
        .. data.RoadStretches.Select(static (stretch, i) => ($"roadStretches[{i}].toZ", stretch.FromZ, stretch.ToZ)),
        .. data.Fall.FailZRanges.Select(static (range, i) =>
            ($"fall.failZRanges[{i}].maxDistanceFromLaunchMeters", range.MinDistanceFromLaunchMeters, range.MaxDistanceFromLaunchMeters)),
    ];

    private static void CheckSettings<T>(string field, string key, SettingsStore settings) where T : class, new()
    {
        if (!settings.Keys<T>().Contains(key))
            throw Fault(field, $"names '{key}', but there are only {string.Join(", ", settings.Keys<T>().Order())}.");
    }

    private static void CheckRoad(IReadOnlyList<RoadPoint> road)
    {
        if (road.Count < 2)
            throw Fault("road", "needs two points or more.");

        for (var i = 1; i < road.Count; i++)
        {
            var (last, next) = (road[i - 1], road[i]);
            if (next.Z <= last.Z)
                throw Fault($"road[{i}].z", $"must be more than {last.Z}, where the last point is.");

            CheckTurn($"road[{i}].x", next.X - last.X, next.Z - last.Z);
            CheckTurn($"road[{i}].y", next.Y - last.Y, next.Z - last.Z);
        }
    }

    private static void CheckRoadParts(CourseData data)
    {
        for (var i = 0; i < data.RoadStretches.Count; i++)
        {
            if (data.RoadStretches[i].SurfaceType is WhirlixSurfaceType.Unknown or WhirlixSurfaceType.Asphalt_2)
                throw Fault($"roadStretches[{i}].surfaceType", "must be a ground that a road can be made of. Planks are those of bridges.");
        }

        for (var i = 0; i < data.Gaps.Count; i++)
        {
            var gap = data.Gaps[i];
            if (gap.ToZ - gap.Z is not (>= RoadGap.Shortest and <= RoadGap.Longest))
                throw Fault($"gaps[{i}].toZ", $"must lie from {RoadGap.Shortest} to {RoadGap.Longest} m behind z.");

            if (gap.ToZ > data.Length)
                throw Fault($"gaps[{i}].toZ", $"is {gap.ToZ}, but the road ends at {data.Length}.");

            if (Standing(data).FirstOrDefault(thing => gap.Contains(thing.FromZ, thing.ToZ, thing.U)) is { Field: { } field })
                throw Fault(field, $"would stand in the air: the road has broken off from {gap.Z} to {gap.ToZ}.");
        }
    }

    /// <summary>All that needs ground below it. Coins hang over a chasm, rails and bridges lead over it.</summary>
    private static IEnumerable<(string Field, float FromZ, float ToZ, float U)> Standing(CourseData data) =>
    [
        .. data.Ramps.Select(static (ramp, i) => ($"ramps[{i}].z", ramp.Z, ramp.EndZ, ramp.U)),
        .. data.Rails.Select(static (rail, i) => ($"rails[{i}].z", rail.Z, rail.Z, rail.U)),
        .. data.Rails.Select(static (rail, i) => ($"rails[{i}].toZ", rail.ToZ, rail.ToZ, rail.ToU)),
        .. data.Bridges.Select(static (bridge, i) => ($"bridges[{i}].z", bridge.Z, bridge.Z, bridge.U)),
        .. data.Bridges.Select(static (bridge, i) => ($"bridges[{i}].toZ", bridge.ToZ, bridge.ToZ, bridge.U)),
        .. data.Lakes.Select(static (lake, i) => ($"lakes[{i}].z", lake.Z - lake.HalfLength, lake.Z + lake.HalfLength, lake.U)),
        .. data.Crates.Select(static (crate, i) => ($"crates[{i}].z", crate.Z, crate.Z, crate.U)),
        .. data.Cones.Select(static (cones, i) => ($"cones[{i}].z", cones.Z, cones.Z + ((cones.Count - 1) * cones.Step), cones.U)),
        .. data.Bushes.Select(static (bush, i) => ($"bushes[{i}].z", bush.Z, bush.Z, bush.U)),
        .. data.Flags.Select(static (flag, i) => ($"flags[{i}].z", flag.Z, flag.Z, flag.U)),
    ];

    /// <summary>Nobody could follow a sharper bend, nor climb a steeper hill.</summary>
    private static void CheckTurn(string field, float aside, float ahead)
    {
        if (!(MathF.Abs(aside) <= ahead))
            throw Fault(field, $"is {aside} m from the last point, which is only {ahead} m behind it.");
    }

    /// <summary>A longer one would be taken away with the tile that it begins on, while somebody is still on it.</summary>
    private static void CheckWay(string field, float length)
    {
        if (length is not (>= ShortestWay and <= CourseTile.Length))
            throw Fault(field, $"must lie from {ShortestWay} to {CourseTile.Length} m behind z.");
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
    }
}
