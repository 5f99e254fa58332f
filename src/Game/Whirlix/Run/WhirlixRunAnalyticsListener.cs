using BrenvicV3;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>Reports how runs begin and end, and what players use in them.</summary>
public sealed class WhirlixRunAnalyticsListener : IDisposable
{
    private readonly WhirlixRunAnalyticsValues values;
    private readonly DistanceMilestoneTracker milestones;
    private readonly IMaxDistanceTracker distance;
    private readonly ISpinnerFunnelService levels;
    private readonly GameSetttingsSO settings;
    private readonly CurrentWhirlix whirlix = CurrentWhirlix.Instance;

    public WhirlixRunAnalyticsListener(
        WhirlixRunAnalyticsValues values, DistanceMilestoneTracker milestones, IMaxDistanceTracker distance, ISpinnerFunnelService levels,
        GameSetttingsSO settings)
    {
        (this.values, this.milestones, this.distance, this.levels, this.settings) = (values, milestones, distance, levels, settings);
        whirlix.PhaseChanged += OnPhaseChanged;
        whirlix.RunEnded += OnRunEnded;
        GameEvents.LevelCompleted += OnWon;
        whirlix.BoostActivated += OnBoostActivated;
        whirlix.RailEntered += OnRailEntered;
        values.Distance.Changed += OnDistance;
    }

    public void Dispose()
    {
        whirlix.PhaseChanged -= OnPhaseChanged;
        whirlix.RunEnded -= OnRunEnded;
        GameEvents.LevelCompleted -= OnWon;
        whirlix.BoostActivated -= OnBoostActivated;
        whirlix.RailEntered -= OnRailEntered;
        values.Distance.Changed -= OnDistance;
    }

    private void OnPhaseChanged(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        values.Runs.Value++;
        // The next run needs another number, however this one ends.
        SaveStore.SaveParameters();
        BrenvicAPI.TrackEvent("runStart");
        Follow(BrenvicAPI.TrackProgressionEventStart);
        milestones.OnRunStart(distance.BestAtRunStart);
    }

    /// <summary>Between runs the value holds the best distance, which is no news.</summary>
    private void OnDistance()
    {
        if (whirlix.Controller is { IsSpinning: true })
            milestones.OnDistance(values.Distance.Value);
    }

    /// <summary>When the end of a won run is told, the player is on the next level already, and the report would name that.</summary>
    private void OnWon()
    {
        ReportEnd("normal", distance.CurrentDistance);
        Follow(BrenvicAPI.TrackProgressionEventComplete);
    }

    private void OnRunEnded(RunResult result)
    {
        if (result.HasWon)
            return;

        ReportEnd(result.Fail is not null || whirlix.Controller is { IsDisassembled: true } ? "crash" : "normal", result.Distance);
        Follow(BrenvicAPI.TrackProgressionEventFailed);
    }

    /// <summary>Some analytics tell by it how hard each level is.</summary>
    private void Follow(Action<string, string> track) => track("Levels", $"Level_{levels.GetCurrentFunnelLevel()}");

    private void ReportEnd(string ending, float metres)
    {
        values.Ending.Value = ending;
        Report("runComp", metres);
        SaveStore.SaveParameters();
    }

    private void OnBoostActivated() => Report("boosterUsed", whirlix.Controller!.DistanceSinceLaunch);

    private void OnRailEntered() => Report("railUsed", whirlix.Controller!.DistanceSinceLaunch);

    private void Report(string what, float metres)
    {
        values.Metres.Value = settings.ToMetres(metres);
        BrenvicAPI.TrackEvent(what);
    }
}

/// <summary>What travels with the reports.</summary>
/// <param name="Runs">Of this player in all.</param>
/// <param name="Ending">How the last run ended.</param>
/// <param name="Metres">Where in the run it happened.</param>
/// <param name="Distance">Of the present run, in whole metres.</param>
public sealed record WhirlixRunAnalyticsValues(
    [Inject("runID")] GenericParameter<int> Runs,
    [Inject("failtype")] GenericParameter<string> Ending,
    [Inject("meters")] GenericParameter<int> Metres,
    [Inject("MaxDistanceReached")] GenericParameter<int> Distance);
