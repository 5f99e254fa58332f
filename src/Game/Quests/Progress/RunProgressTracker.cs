/*
 * Gathers what a run does for the quests between frames and tells it through GameEvents in
 * portions. Tick adds to the sums, Report raises and empties them about four times a second, and
 * Flush tells the rest before the progress is saved.
 */
using Kestrun.Whirlix;

namespace QuestSystem;

/// <inheritdoc cref="IRunProgressTracker"/>
public sealed class RunProgressTracker(SpinnerQuestProgressService progress) : IRunProgressTracker
{
    private const float SecondsBetweenReports = 0.25f;

    private float metres;
    private float metresInAir;
    private float secondsInAir;
    private float topSpeedKmh;
    private float place;
    private float secondsSinceReport;

    public void Begin()
    {
        Flush();
        place = 0;
    }

    public void Tick(WhirlixController whirlix, float deltaTime)
    {
        // Moving back counts nothing, but the place follows: 10, 8, then 11 metres gain 0 and then
        // 3.
        var gained = MathF.Max(whirlix.DistanceSinceLaunch - place, 0);
        place = whirlix.DistanceSinceLaunch;
        metres += gained;
        // The highest since the last report, not of the whole run.
        topSpeedKmh = MathF.Max(topSpeedKmh, whirlix.GetPlanarSpeedKmh());
        if (whirlix.IsAirborne)
        {
            metresInAir += gained;
            secondsInAir += deltaTime;
        }

        secondsSinceReport += deltaTime;
        if (secondsSinceReport >= SecondsBetweenReports)
            Report();
    }

    public void Flush()
    {
        // Before KeepRun, or the last portion would miss the save.
        Report();
        progress.KeepRun();
    }

    private void Report()
    {
        Report(GameEvents.RunDistanceAdvanced, ref metres);
        Report(GameEvents.RunFlightDistanceAdvanced, ref metresInAir);
        Report(GameEvents.RunAirTimeAdvanced, ref secondsInAir);
        Report(GameEvents.RunSpeedReported, ref topSpeedKmh);
        secondsSinceReport = 0;
    }

    private static void Report(Action<float>? listeners, ref float value)
    {
        // Emptied before the listeners hear of it, so that no amount is told twice.
        var told = value;
        value = 0;
        if (told > 0)
            listeners.Raise(told);
    }
}
