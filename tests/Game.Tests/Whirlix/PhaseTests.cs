/*
 * Drives whole runs of a whirlix on a flat TestCourse and checks what it tells others: its phase
 * changes, the end of a run and the calls to its progress and distance services. The first two
 * tests listen to PhaseChanged and RunEnded. The third hands in one Report object for both
 * services and reads its counters after the run. Handlers and services are in place before the
 * launch, or the first calls would be missed.
 */
using System.Numerics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class PhaseTests
{
    [Fact]
    public void Phases_change_only_along_the_ways_of_a_run()
    {
        // Ten calls leave six entries. The first EnterUpgrade, the repeated ReturnToAttached, both
        // calls while it spins and the closing ResetRun add none, while Launch adds two, Attached
        // and then Spinning.
        using var course = new TestCourse().Flat();
        var whirlix = course.Whirlix;
        var phases = new List<WhirlixPhase>();
        whirlix.PhaseChanged += phase =>
        {
            // The phase must already be set when the event is raised, so a listener may read
            // either.
            Assert.Equal(phase, whirlix.Phase);
            phases.Add(phase);
        };

        whirlix.EnterUpgrade();
        whirlix.ReturnToAttached();
        whirlix.ReturnToAttached();
        whirlix.EnterUpgrade();
        course.Launch(20);
        whirlix.EnterUpgrade();
        whirlix.ReturnToAttached();
        course.RunToEnd();
        whirlix.EnterUpgrade();
        whirlix.ResetRun();

        Assert.Equal(
            [WhirlixPhase.Attached, WhirlixPhase.Upgrade, WhirlixPhase.Attached, WhirlixPhase.Spinning, WhirlixPhase.Stopped, WhirlixPhase.Upgrade],
            phases);
    }

    [Fact]
    public void A_fail_after_the_win_distance_is_a_win_and_a_second_fail_is_nothing()
    {
        using var course = new TestCourse(new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 50 } }).Flat();
        var ends = 0;
        course.Whirlix.RunEnded += _ => ends++;

        course.Launch();
        // 60 m is past the win distance of 50, so this fail ends the run as a win without a fail
        // on record.
        course.Body.Position = new Vector3(0, 0, 60);
        course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitZ, new RunFail(2, true, 0));

        Assert.Equal(WhirlixPhase.Win, course.Whirlix.Phase);
        Assert.Null(LastRunResult.Current.Fail);

        course.Relaunch();
        course.Whirlix.FailInZone(new Vector3(0, 0, 30), Vector3.UnitZ, new RunFail(2, true, 0));
        // The run already ended at 30 m. Position and CoastThrough must stay those of the first
        // fail, and RunEnded comes once for each of the two runs.
        course.Whirlix.FailInZone(new Vector3(0, 0, 40), Vector3.UnitZ, new RunFail(3, false, 0));

        Assert.Equal(WhirlixPhase.Stopped, course.Whirlix.Phase);
        Assert.Equal(30, LastRunResult.Current.EndPosition.Z);
        Assert.True(LastRunResult.Current.Fail!.CoastThrough);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void Every_run_reports_its_progress_and_a_won_one_no_distance_after_the_win()
    {
        var report = new Report();
        var services = new WhirlixServices { Progress = report, Distance = report };
        using var course = new TestCourse(new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 50 } }, services).Flat();

        course.Launch().RunToEnd();
        course.Step(50);

        Assert.Equal(["reset", "begin", "flush"], report.Calls);
        Assert.InRange(report.CurrentDistance, 49, 51);
        // Ticks go on for the 50 steps after the win while UpdateLive is no longer called, which
        // keeps the distance near 50.
        Assert.Equal(50, report.Ticks - report.Steps);
    }

    private sealed class Report : IRunProgressTracker, IMaxDistanceTracker
    {
        public List<string> Calls { get; } = [];

        public int Ticks { get; private set; }

        public int Steps { get; private set; }

        public float CurrentDistance { get; private set; }

        public float BestDistance => 0;

        public float BestAtRunStart => 0;

        public void Begin() => Calls.Add("begin");

        public void Tick(WhirlixController whirlix, float deltaTime) => Ticks++;

        public void Flush() => Calls.Add("flush");

        public void ResetForRun() => Calls.Add("reset");

        public void ReloadBest()
        {
        }

        public void UpdateLive(WhirlixController whirlix)
        {
            Steps++;
            CurrentDistance = whirlix.DistanceSinceLaunch;
        }

        public RunResult RecordRunEnd(RunResult run) => run;
    }
}
