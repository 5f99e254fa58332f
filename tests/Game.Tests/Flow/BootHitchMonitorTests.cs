/*
 * Checks that BootHitchMonitor logs long frames from the first spin on, together with the work
 * that caused them. Frames of chosen length are run by hand and the log lines compared.
 */
using System.Diagnostics;
using Engine.Platform;
using Game.Flow;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;

namespace Game.Tests.Flow;

public sealed class BootHitchMonitorTests
{
    [Fact]
    public void The_first_seconds_of_a_run_are_watched_for_long_frames_and_their_causes()
    {
        using var log = new LogLines("[BootHitch]");
        using var course = new TestCourse().Flat();
        course.World.Clock.IsFixedFrame = true;
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.World.AddModule(new Application { Name = "", Version = "", DataFolder = "", ContentFolder = "", IsDebugging = true });
        using var monitor = new BootHitchMonitor(course.World);
        course.World.Frame(0.1);
        Assert.Empty(log.All);

        course.Launch();
        // The start lies one second back, so the work is logged with about 1000 ms.
        HeavyWork.Report("an elephant", Stopwatch.GetTimestamp() - Stopwatch.Frequency);
        course.World.Frame(0.033);
        // This frame is just too short to be logged. The next one is, but without the elephant,
        // which was already named.
        course.World.Frame(0.0329);
        course.World.Frame(0.05);
        Assert.Collection(
            log.All,
            static line => Assert.Matches(@"^\[BootHitch\] Frame hitch 33\.0ms, 0\.03s after first Spinning \(.*an elephant 100\d\.\d.*\)\.$", line),
            static line => Assert.DoesNotMatch("^.*elephant", line));

        // This frame is the third and last line. It takes the run past 5 seconds, and then neither
        // a long frame nor another launch adds one.
        course.World.Frame(4.9);
        course.World.Frame(0.1);
        course.Launch();
        course.World.Frame(0.1);

        Assert.Equal(3, log.All.Count);
    }
}
