using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>The distance of this run and the level's best.</summary>
public interface IMaxDistanceTracker
{
    float CurrentDistance { get; }

    float BestDistance { get; }

    /// <summary>What this run has to beat.</summary>
    float BestAtRunStart { get; }

    void ResetForRun();

    /// <summary>Reads the level's saved best again.</summary>
    void ReloadBest();

    /// <summary>Called in every step of a run.</summary>
    void UpdateLive(WhirlixController whirlix);

    /// <summary>Keeps the distance if it beats the best, and writes into the result whether it did.</summary>
    RunResult RecordRunEnd(RunResult run);
}

/// <inheritdoc cref="IMaxDistanceTracker"/>
public sealed class MaxDistanceTracker : IMaxDistanceTracker, IDisposable
{
    private const string SaveKey = "MaxDistanceReached";

    private readonly GenericParameter<int> shown;
    private readonly ILevelDatabaseProvider levels;
    private readonly GameSetttingsSO settings;

    /// <param name="shown">The distance during a run, the level's best between runs.</param>
    public MaxDistanceTracker([Inject("MaxDistanceReached")] GenericParameter<int> shown, ILevelDatabaseProvider levels, GameSetttingsSO settings)
    {
        (this.shown, this.levels, this.settings) = (shown, levels, settings);
        GameEvents.ReloadLevelData += ReloadBest;
        ReloadBest();
    }

    public float CurrentDistance { get; private set; }

    public float BestDistance { get; private set; }

    public float BestAtRunStart { get; private set; }

    public void Dispose() => GameEvents.ReloadLevelData -= ReloadBest;

    public void ResetForRun()
    {
        BestAtRunStart = BestDistance;
        Show(CurrentDistance = 0);
    }

    public void ReloadBest()
    {
        SaveStore.TryLoadLevelInt(SaveKey, levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey(), out var saved);
        BestDistance = BestAtRunStart = MathF.Max(saved, 0);
        CurrentDistance = 0;
        Show(BestDistance);
    }

    public void UpdateLive(WhirlixController whirlix) => Show(CurrentDistance = whirlix.CountedDistance);

    public RunResult RecordRunEnd(RunResult run)
    {
        CurrentDistance = run.Distance;
        // By a whole metre: nobody reads a smaller difference, and the best is kept in metres.
        var metres = settings.ToMetres(run.Distance);
        var isNewBest = !settings.IsTrial && metres > BestAtRunStart;
        if (isNewBest)
        {
            BestDistance = metres;
            SaveStore.SaveLevelInt(SaveKey, levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey(), metres);
            GameEvents.HighScoreReached.Raise();
        }

        Show(BestDistance);
        return run with { PreviousBestDistance = BestAtRunStart, IsNewBestDistance = isNewBest };
    }

    /// <summary>Called in every step of a run; listeners need to hear of whole metres only.</summary>
    private void Show(float distance)
    {
        var metres = settings.ToMetres(distance);
        if (shown.Value != metres)
            shown.Value = metres;
    }
}
