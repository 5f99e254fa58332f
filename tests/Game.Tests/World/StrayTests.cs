using System.Globalization;
using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>
/// Those who leave the road in a bend, or by a push that was too long, and then let go. <c>LEVEL=3 ./test -class "*StrayTests" -showLiveOutput</c>
/// looks at another level, and its log in <c>.run/tests</c> tells how many come back.
/// </summary>
public sealed class StrayTests(ITestOutputHelper output) : IDisposable
{
    private const float SpeedKmh = 130;
    private const float EveryMetres = 100;

    /// <summary>Away from the road.</summary>
    private const float Degrees = 20;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Fact]
    public void Whoever_strays_and_lets_go_is_led_back_unless_something_stands_in_the_way()
    {
        var level = int.Parse(System.Environment.GetEnvironmentVariable("LEVEL") ?? "1", CultureInfo.InvariantCulture);
        course.Whirlix.Configure(course.Enter(level), 5, 5);
        var road = course.World.FindFirst<LevelCourse>()!;
        var (ways, lost, stopped) = (new List<float>(), 0, 0);
        for (var z = 60f; z < road.Land.Length - 150; z += EveryMetres)
        {
            foreach (var side in new[] { -1, 1 })
            {
                if (Stray(road, z, side) is { } way)
                    ways.Add(way);
                else if (course.Whirlix.IsDisassembled || LastRunResult.Current.Fail is not null)
                    stopped++;
                else
                    lost++;
            }
        }

        ways.Sort();
        output.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"level {level}: {ways.Count} come back, after {ways[ways.Count / 2]:0} m, {lost} don't, {stopped} hit something or sink"));
        Assert.True(ways.Count >= lost);
    }

    /// <returns>Metres until the whirlix is on a road again; null if it never comes back.</returns>
    private float? Stray(LevelCourse road, float z, int side)
    {
        var (place, rotation) = road.Land.PoseAt(z, side * (road.Land.Line.At(z).HalfWidth + 1));
        course.Relaunch().Step();
        (course.Body.Position, course.Body.Velocity) = (place + new Vector3(0, 0.3f, 0), Vector3.Zero);
        // Only one tile wakes in a frame.
        course.Step(5);
        course.Body.Velocity = Vector3.Transform(Vector3.UnitZ, rotation * Rotations.FromEuler(0, side * Degrees, 0)) * Speed.ToMps(SpeedKmh);
        course.Step(10);
        while (course.Whirlix.IsSpinning)
        {
            course.Step();
            if (road.FromRoad(course.Body.Position) < 0)
                return course.Body.Position.Z - z;
        }

        return null;
    }
}
