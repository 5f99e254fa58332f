/*
 * Validates a course's data and throws at the first slip, naming the field at fault by its path,
 * such as rails[2].toZ. Check takes the road's points first, then stretches and gaps, then rails,
 * bridges and side roads, handing shared rules on length, order and steepness to small helpers.
 * CheckGoal stands apart because it also needs the level's stats. Nothing is changed or collected,
 * so a second slip shows only once the first is mended.
 */
using Environment.Props;
using Game.World.Courses;
using Kestrun.LevelDesign;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using static Game.World.Courses.CourseChecks;

namespace Game.World.Road;

/// <summary>Finds slips in all that leads along a course, and in what stands there without ground below it.</summary>
internal static class RoadChecks
{
    /// <summary>A rail or a bridge has to leave the road and to come back.</summary>
    private const float ShortestWay = 40;

    /// <summary>
    /// Later steps build on earlier ones: the road's order is proven before anything that is laid
    /// along it is looked at.
    /// </summary>
    public static void Check(CourseData data)
    {
        CheckRoad(data.Road);
        CheckRoadParts(data);
        for (var i = 0; i < data.Rails.Count; i++)
        {
            CheckWay($"rails[{i}].toZ", data.Rails[i].ToZ - data.Rails[i].Z);
            // A setting without effect is refused instead of ignored, so that whoever edits the
            // level learns of it. The same goes for the ramp's collisions below.
            if (data.Rails[i] is { HasRamp: true, StartModel: not Rail.UsualStart })
                throw Fault($"rails[{i}].startModel", "would not be seen: this rail begins with a ramp.");

            if (data.Rails[i] is { HasRamp: false, SuppressRampPhysicsCollisions: true })
                throw Fault($"rails[{i}].suppressRampPhysicsCollisions", "would change nothing: this rail has no ramp.");
        }

        for (var i = 0; i < data.Bridges.Count; i++)
        {
            var bridge = data.Bridges[i];
            CheckWay($"bridges[{i}].toZ", bridge.ToZ - bridge.Z);
            // Both ends go in with the waypoints, which therefore have to lie strictly between
            // them.
            CheckWaypoints($"bridges[{i}]", [bridge.Z, .. bridge.Waypoints.Select(static point => point.Z), bridge.ToZ]);
        }

        for (var i = 0; i < data.Roads.Count; i++)
            CheckSideRoad($"roads[{i}]", data.Roads[i]);
    }

    /// <summary>The finish needs a road below it, too.</summary>
    /// <param name="data">Of the level.</param>
    /// <param name="stats">They say where it is won; null when there are none.</param>
    public static void CheckGoal(CourseData data, WhirlixStatsSO? stats)
    {
        // Without stats the goal counts as 0, and the loop's condition then skips all gaps.
        var goal = stats?.GetWinDistanceMeters() ?? 0;
        for (var i = 0; i < data.Gaps.Count && goal > 0; i++)
        {
            // Ground is asked for on the centre line from 1 m before the finish to 2 m behind it:
            // for a goal at 300, from 299 to 302.
            if (data.Gaps[i].Contains(goal - 1, goal + 2, 0))
                throw Fault($"gaps[{i}].z", $"leaves no ground for the finish, which is at {goal}.");
        }
    }

    private static void CheckRoad(IReadOnlyList<RoadPoint> road)
    {
        if (road.Count < 2)
            throw Fault("road", "needs two points or more.");

        for (var i = 1; i < road.Count; i++)
        {
            var (last, next) = (road[i - 1], road[i]);
            // Equal z is refused as well, since CourseLine demands a strictly rising z and divides
            // by the distance between neighbours.
            if (next.Z <= last.Z)
                throw Fault($"road[{i}].z", $"must be more than {last.Z}, where the last point is.");

            CheckTurn($"road[{i}].x", next.X - last.X, next.Z - last.Z);
            CheckTurn($"road[{i}].y", next.Y - last.Y, next.Z - last.Z);
        }
    }

    /// <summary>
    /// Each gap is first judged by itself, by its length and its end, and then against what stands
    /// on the course and against the side roads.
    /// </summary>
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
            // Both limits are allowed. The negated pattern also turns away NaN, which fails every
            // comparison.
            if (gap.ToZ - gap.Z is not (>= RoadGap.Shortest and <= RoadGap.Longest))
                throw Fault($"gaps[{i}].toZ", $"must lie from {RoadGap.Shortest} to {RoadGap.Longest} m behind z.");

            if (gap.ToZ > data.Length)
                throw Fault($"gaps[{i}].toZ", $"is {gap.ToZ}, but the road ends at {data.Length}.");

            // When nothing matches, FirstOrDefault gives a tuple whose Field is null, so the
            // pattern holds only for a real find. Rails and bridges are listed by their two ends
            // alone, hence one that spans the gap passes while one that starts or ends in it does
            // not.
            if (Standing(data).FirstOrDefault(thing => gap.Contains(thing.FromZ, thing.ToZ, thing.U)) is { Field: { } field })
                throw Fault(field, $"would stand in the air: the road has broken off from {gap.Z} to {gap.ToZ}.");

            // It is farther to the end of a chasm than a second road may go.
            if (data.Roads.Index().FirstOrDefault(road => gap.Contains(road.Item.Z, road.Item.ToZ, 0)) is { Item: not null } crossing)
            {
                // The side road is tested over its whole length at u 0, not at its own distance
                // from the centre, so swinging wide around the chasm does not help it.
                throw Fault(
                    $"roads[{crossing.Index}].toZ",
                    $"lies behind the chasm from {gap.Z} to {gap.ToZ}, around which no road leads. Let it end before, or lead a bridge over it.");
            }
        }
    }

    /// <summary>All that needs ground below it. Coins hang over a chasm, rails and bridges lead over it.</summary>
    private static IEnumerable<(string Field, float FromZ, float ToZ, float U)> Standing(CourseData data) =>
    [
        .. data.Ramps.Select(static (ramp, i) => ($"ramps[{i}].z", ramp.Z, ramp.EndZ, ramp.U)),
        .. data.Rails.Select(static (rail, i) => ($"rails[{i}].z", rail.Z, rail.Z, rail.U)),
        .. data.Rails.Select(static (rail, i) => ($"rails[{i}].toZ", rail.ToZ, rail.ToZ, rail.ToU)),
        .. data.Bridges.Select(static (bridge, i) => ($"bridges[{i}].z", bridge.Z, bridge.Z, bridge.U)),
        .. data.Bridges.Select(static (bridge, i) => ($"bridges[{i}].toZ", bridge.ToZ, bridge.ToZ, bridge.ToU)),
        .. data.Lakes.Select(static (lake, i) => ($"lakes[{i}].z", lake.Z - lake.HalfLength, lake.Z + lake.HalfLength, lake.U)),
        .. data.Crates.Select(static (crate, i) => ($"crates[{i}].z", crate.Z, crate.Z, crate.U)),
        .. data.Cones.Select(static (cones, i) => ($"cones[{i}].z", cones.Z, cones.Z + ((cones.Count - 1) * cones.Step), cones.U)),
        .. data.Gates.Select(static (gates, i) => ($"gates[{i}].z", gates.Z, gates.Z + ((gates.Count - 1) * gates.Step), gates.U)),
        .. data.Bushes.Select(static (bush, i) => ($"bushes[{i}].z", bush.Z, bush.Z, bush.U)),
        .. data.Flags.Select(static (flag, i) => ($"flags[{i}].z", flag.Z, flag.Z, flag.U)),
        // With a lift they may hang there, or lie on the bottom.
        .. data.Props.Index().Where(static prop => prop.Item.Lift == 0)
            .Select(static prop => ($"props[{prop.Index}].z", prop.Item.Z, prop.Item.Z, prop.Item.U)),
        .. data.Looks.Index().Where(static look => look.Item is { Lift: 0, Model: not null, SpawnAtPoint: false })
            .Select(static look => ($"looks[{look.Index}].z", look.Item.Z, look.Item.Z, look.Item.U)),
    ];

    /// <summary>Nobody could follow a sharper bend, nor climb a steeper hill.</summary>
    private static void CheckTurn(string field, float aside, float ahead)
    {
        // At most one metre aside or up for each metre ahead, which is 45 degrees: 10 m aside over
        // 10 m passes, 10.5 m does not. Written as a negated comparison so that NaN is a fault
        // too.
        if (!(MathF.Abs(aside) <= ahead))
            throw Fault(field, $"is {aside} m from the last point, which is only {ahead} m behind it.");
    }

    /// <summary>A longer one would be taken away with the tile that it begins on, while somebody is still on it.</summary>
    private static void CheckWay(string field, float length)
    {
        // Takes the length, not the end itself: a bridge from 100 to 130 has 30 m and is refused,
        // one to 140 has just enough.
        if (length is not (>= ShortestWay and <= CourseTile.Length))
            throw Fault(field, $"must lie from {ShortestWay} to {CourseTile.Length} m behind z.");
    }

    private static void CheckSideRoad(string field, TerrainRoadPath road)
    {
        RoadWaypoint[] way = [.. road.Way];
        // Order comes before steepness, because CheckTurn needs a positive distance ahead to give
        // a sensible answer.
        CheckWaypoints(field, [.. way.Select(static point => point.Z)]);
        for (var i = 0; i < way.Length; i++)
        {
            // The way holds both ends, so its indices are one ahead of the waypoints'. Of four
            // points, 0 is u, 1 and 2 are waypoints[0] and waypoints[1], and 3 is toU.
            var name = i == 0 ? $"{field}.u" : i == way.Length - 1 ? $"{field}.toU" : $"{field}.waypoints[{i - 1}].u";
            if (MathF.Abs(way[i].U) > TerrainRoadPath.Farthest)
            {
                throw Fault(
                    name,
                    $"is {way[i].U}, but must be from -{TerrainRoadPath.Farthest} to {TerrainRoadPath.Farthest}: "
                    + "farther from the course's road the land is too coarse for another one.");
            }

            // The first point has none before it to be measured from. Only the steps between
            // points are held to 45 degrees.
            if (i > 0)
                CheckTurn(name, way[i].U - way[i - 1].U, way[i].Z - way[i - 1].Z);
        }
    }

    /// <param name="way">The z of all points from one end to the other.</param>
    private static void CheckWaypoints(string field, float[] way)
    {
        // Compares each point with the one before it and blames the later one. For 10, 40, 30, 90
        // the fault is at waypoints[1].z, since 30 comes after 40. The first z is not judged here.
        for (var i = 1; i < way.Length; i++)
        {
            var name = i == way.Length - 1 ? $"{field}.toZ" : $"{field}.waypoints[{i - 1}].z";
            if (!(way[i] > way[i - 1]))
                throw Fault(name, $"is {way[i]}, but must be more than {way[i - 1]}, where the last point is.");
        }
    }
}
