using Engine.Content;
using Environment.Props;
using Game.World.Grass;
using Game.World.Lighting;
using Kestrun.LevelDesign;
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
        {
            CheckWay($"rails[{i}].toZ", data.Rails[i].ToZ - data.Rails[i].Z);
            if (data.Rails[i] is { HasRamp: true, StartModel: not Rail.UsualStart })
                throw Fault($"rails[{i}].startModel", "would not be seen: this rail begins with a ramp.");
        }

        for (var i = 0; i < data.Bridges.Count; i++)
        {
            var bridge = data.Bridges[i];
            CheckWay($"bridges[{i}].toZ", bridge.ToZ - bridge.Z);
            CheckWaypoints($"bridges[{i}]", [bridge.Z, .. bridge.Waypoints.Select(static point => point.Z), bridge.ToZ]);
        }

        for (var i = 0; i < data.Roads.Count; i++)
            CheckSideRoad($"roads[{i}]", data.Roads[i]);

        CheckIds("crates", "crateId", data.Crates.Select(static line => line.CrateId));
        CheckIds("cones", "coneId", data.Cones.Select(static line => line.ConeId));

        for (var i = 0; i < data.Plants.Count; i++)
            CheckPlants($"plants[{i}]", data.Plants[i], settings);

        for (var i = 0; i < data.Looks.Count; i++)
        {
            if (data.Looks[i] is { Model: null, HasEffects: false })
                throw Fault($"looks[{i}]", "needs a model or an effect.");
        }

        for (var i = 0; i < data.Props.Count; i++)
        {
            if (data.Props[i].Plant is { } plant)
                CheckSettings<PlantKind>($"props[{i}].plant", plant, settings);
        }

        if (data.Painting is { } painting)
            CheckPainting(painting);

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
        .. data.Roads.Select(static (road, i) => ($"roads[{i}].toZ", road.ToZ)),
        .. data.Props.Select(static (prop, i) => ($"props[{i}].z", prop.Z)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].fromZ", row.FromZ)),
        .. data.Rows.Select(static (row, i) => ($"rows[{i}].toZ", row.ToZ)),
        .. data.Plants.SelectMany(static (patch, i) => (patch.Painted ?? []).Select((row, number) =>
            ($"plants[{i}].painted[{number}]", PaintedCells.Read(row) is [var run, ..] ? run.Z : 0))),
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
        .. data.Looks.Select(static (look, i) => ($"looks[{i}].toZ", look.Z, look.ToZ ?? float.PositiveInfinity)),
        .. data.RoadStretches.Select(static (stretch, i) => ($"roadStretches[{i}].toZ", stretch.FromZ, stretch.ToZ)),
        .. data.Fall.FailZRanges.Select(static (range, i) =>
            ($"fall.failZRanges[{i}].maxDistanceFromLaunchMeters", range.MinDistanceFromLaunchMeters, range.MaxDistanceFromLaunchMeters)),
    ];

    private static void CheckPainting(GroundPainting painting)
    {
        if (painting.Pictures.Count is 0 or > GroundPainting.MostPictures)
            throw Fault("painting.pictures", $"names {painting.Pictures.Count} pictures, but there must be from 1 to {GroundPainting.MostPictures}.");

        if (painting.LayerTextures.Count > painting.LayerCount)
            throw Fault("painting.layerTextures", $"names {painting.LayerTextures.Count} layers, but the pictures have {painting.LayerCount}.");

        if (!(painting.ToX > painting.FromX))
            throw Fault("painting.toX", $"is {painting.ToX}, but must be more than {painting.FromX}, where it begins.");

        if (!(painting.ToZ > painting.FromZ))
            throw Fault("painting.toZ", $"is {painting.ToZ}, but must be more than {painting.FromZ}, where it begins.");
    }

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
        // It is farther to the end of a chasm than a second road may go.
        .. data.Roads.Select(static (road, i) => ($"roads[{i}].toZ", road.Z, road.ToZ, 0f)),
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

    /// <summary>Whoever breaks one crate would have broken the other, too.</summary>
    private static void CheckIds(string list, string field, IEnumerable<string> ids)
    {
        var known = new Dictionary<string, int>();
        foreach (var (i, id) in ids.Index().Where(static each => !string.IsNullOrWhiteSpace(each.Item)))
        {
            if (id.Contains('/', StringComparison.Ordinal))
                throw Fault($"{list}[{i}].{field}", $"is '{id}', but can't have a '/'.");

            if (!known.TryAdd(id, i))
                throw Fault($"{list}[{i}].{field}", $"is '{id}', as that of {list}[{known[id]}].");
        }
    }

    private static void CheckSideRoad(string field, TerrainRoadPath road)
    {
        RoadWaypoint[] way = [.. road.Way];
        CheckWaypoints(field, [.. way.Select(static point => point.Z)]);
        for (var i = 0; i < way.Length; i++)
        {
            var name = i == 0 ? $"{field}.u" : i == way.Length - 1 ? $"{field}.toU" : $"{field}.waypoints[{i - 1}].u";
            if (MathF.Abs(way[i].U) > TerrainRoadPath.Farthest)
            {
                throw Fault(
                    name,
                    $"is {way[i].U}, but must be from -{TerrainRoadPath.Farthest} to {TerrainRoadPath.Farthest}: "
                    + "farther from the course's road the land is too coarse for another one.");
            }

            if (i > 0)
                CheckTurn(name, way[i].U - way[i - 1].U, way[i].Z - way[i - 1].Z);
        }
    }

    /// <param name="way">The z of all points from one end to the other.</param>
    private static void CheckWaypoints(string field, float[] way)
    {
        for (var i = 1; i < way.Length; i++)
        {
            var name = i == way.Length - 1 ? $"{field}.toZ" : $"{field}.waypoints[{i - 1}].z";
            if (!(way[i] > way[i - 1]))
                throw Fault(name, $"is {way[i]}, but must be more than {way[i - 1]}, where the last point is.");
        }
    }

    private static void CheckPlants(string field, PlantPatch patch, SettingsStore settings)
    {
        if (patch.Plant is not null)
            CheckSettings<PlantKind>($"{field}.plant", patch.Plant, settings);
        else if (patch.Others.Count > 0)
            throw Fault($"{field}.others", "needs a plant beside them.");

        for (var i = 0; i < patch.Others.Count; i++)
            CheckSettings<PlantKind>($"{field}.others[{i}]", patch.Others[i], settings);

        if (patch.Painted is not null)
            CheckPainted(field, patch);
        else if (patch.Radius <= 0 && !(patch.ToZ > patch.FromZ && patch.ToU > patch.FromU))
            throw Fault(field, "needs a radius, or a toZ and a toU that are more than its fromZ and fromU.");
    }
    private static void CheckPainted(string field, PlantPatch patch)
    {
        if (patch is not { Radius: 0, FromZ: 0, ToZ: 0, FromU: 0, ToU: 0, Mask: null })
            throw Fault($"{field}.painted", "says where the plants are. Leave out fromZ, toZ, fromU, toU, radius and mask.");

        for (var i = 0; i < patch.Painted!.Count; i++)
        {
            if (PaintedCells.Read(patch.Painted[i]) is null)
                throw Fault($"{field}.painted[{i}]", $"is '{patch.Painted[i]}', but must be like {PaintedCells.Example}.");
        }
    }
}
