/*
 * Prints how far two pilots get on each level with 1 to 10 upgrades, and where they crash or fail
 * most often. It asserts nothing. LEVEL narrows it to one level, and SWEEP lists damping values to
 * try in place of the shipped ones. Each run relaunches the same whirlix on one course, with a
 * fresh Helm that turns the stick before each step.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Game.Debug;
using Game.Tests.Spinner;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.Balance;

[Collection("Static game state")]
public sealed class ReachTemp(ITestOutputHelper output)
{
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void Reach(int level)
    {
        if (System.Environment.GetEnvironmentVariable("LEVEL") is { } only && only != level.ToString(CultureInfo.InvariantCulture))
            return;

        using var course = TestCourse.WithShippedBalance();
        var stats = course.Enter(level);
        var whirlix = course.Whirlix;
        Vector2 stick = default;
        // The course asks this lambda for the stick, so what the loop below assigns holds from its
        // next step on.
        course.Steer(_ => stick);
        course.Step(5);
        Dictionary<string, int> ends = [];
        RunResult? last = null;
        CurrentWhirlix.Instance.RunEnded += r => last = r;
        var sweep = (System.Environment.GetEnvironmentVariable("SWEEP") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Pairs are parted by spaces and their two numbers by a slash: "0.1/0.2 0.3/0.4" makes two
        // rounds. Without SWEEP the empty string gives one round with the shipped values.
        foreach (var values in sweep.DefaultIfEmpty(""))
        foreach (var pilot in new[] { Pilot.Normal, Pilot.Careless })
        {
            // A sweep is played by the normal pilot only.
            if (values != "" && pilot != Pilot.Normal)
                continue;

            if (values != "")
            {
                var v = values.Split('/').Select(x => float.Parse(x, CultureInfo.InvariantCulture)).ToArray();
                stats = stats with { SpinnerCurves = stats.SpinnerCurves with { LinearDampingBonus = new(v[0], v[1]) } };
            }

            var line = values + $"level {level} {(pilot == Pilot.Normal ? "normal  " : "careless")}";
            for (var u = 1; u <= 10; u++)
            {
                List<string> ways = [];
                for (var i = 0; i < 3; i++)
                {
                    whirlix.Configure(stats, u, u);
                    // The three runs differ in their aim alone: to one side, straight on and to
                    // the other side.
                    var aim = pilot.AimError * (i - 1) * 25;
                    course.Relaunch(whirlix.GetLaunchPowerBreakdown().Applied(1), Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, aim, 0)));
                    var helm = new Helm(pilot, course.World);
                    // A run that doesn't end by itself is given up after 6000 steps.
                    for (var t = 0; t < 50 * 120 && whirlix.IsSpinning; t++)
                    {
                        var turn = helm.TurnNow(whirlix, course.Seconds);
                        // This comes to 0.06 of the stick's way for each unit of turn, so it is
                        // pushed fully from about 16.7 on.
                        var strength = Math.Clamp(turn * 0.006f * 1920 / 192, -1, 1);
                        stick = new Vector2(strength, 0);
                        course.Step();
                    }

                    if (last?.Fail is not null || whirlix.Crash is not null)
                    {
                        // A failure without a crash is listed as water.
                        var what = whirlix.Crash is { } c ? c.Obstacle.Object.Name + "<" + c.Obstacle.Object.Transform.Parent?.Object.Name : "water";
                        var place = whirlix.Transform.Position;
                        var ground = course.World.FindFirst<LevelCourse>()!.Ground;
                        // Rounding makes near ends share a key: z 137 becomes 140, and u is the
                        // whole distance to the side of the ground's line there.
                        var key = string.Create(CultureInfo.InvariantCulture, $"{pilot == Pilot.Normal} {what} z{MathF.Round(place.Z / 10) * 10} u{MathF.Round(place.X - ground.Line.At(place.Z).X)}");
                        ends[key] = ends.GetValueOrDefault(key) + 1;
                    }

                    // Otherwise a run cut off by the limit of steps would be counted with the
                    // failure of the one before.
                    last = null;
                    // A star marks a win, an x a run that was still faster than 12 km/h when it
                    // ended.
                    ways.Add(string.Create(CultureInfo.InvariantCulture, $"{whirlix.DistanceSinceLaunch:0}{(whirlix.Phase == WhirlixPhase.Win ? "*" : whirlix.GetPlanarSpeedKmh() > 12 ? "x" : "")}"));
                }

                line += $"  {string.Join('/', ways)}";
            }

            output.WriteLine(line);
        }

        foreach (var (what, count) in ends.OrderByDescending(e => e.Value).Take(12))
            output.WriteLine($"   {level}: {count} {what}");
    }
}
