namespace Kestrun.Whirlix;

public enum WhirlixBuilderState
{
    Idle = 0,
    Validating = 1,
    SpawningWhirlix = 2,
    Complete = 3,
    Error = 4,
    Cancelled = 5,
}

/// <summary>How far the building of a whirlix is, for whoever shows it.</summary>
public sealed class WhirlixBuildProgress
{
    public event Action<float, string>? ProgressChanged;

    public event Action<string>? StageChanged;

    public event Action<WhirlixBuilderState>? StateChanged;

    /// <summary>0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>In English, for developers.</summary>
    public string Stage { get; private set; } = "Idle";

    public WhirlixBuilderState State { get; private set; }

    public void Report(float progress, string stage, WhirlixBuilderState state)
    {
        (Progress, Stage, State) = (Numbers.Clamp01(progress), stage, state);
        ProgressChanged?.Invoke(Progress, Stage);
        StageChanged?.Invoke(Stage);
        StateChanged?.Invoke(State);
    }
}

/// <summary>How the building of a whirlix has ended.</summary>
/// <param name="Controller">Null unless it stands on its launcher.</param>
/// <param name="ErrorMessage">Empty for one that does.</param>
/// <param name="ElapsedSeconds">Of real time, with all that was tried.</param>
public sealed record WhirlixBuildResult(
    WhirlixBuilderState State, WhirlixController? Controller, string ErrorMessage, float ElapsedSeconds)
{
    public bool Success => State == WhirlixBuilderState.Complete;
}
