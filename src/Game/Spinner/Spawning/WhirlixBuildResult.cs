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

/// <summary>How a build ended.</summary>
/// <param name="Controller">The new whirlix; null unless the build succeeded.</param>
/// <param name="ErrorMessage">Empty after a success.</param>
/// <param name="ElapsedSeconds">In real time, over all attempts.</param>
public sealed record WhirlixBuildResult(
    WhirlixBuilderState State, WhirlixController? Controller, string ErrorMessage, float ElapsedSeconds)
{
    public bool Success => State == WhirlixBuilderState.Complete;

    public static WhirlixBuildResult Succeeded(WhirlixController controller, float elapsed) =>
        new(WhirlixBuilderState.Complete, controller, "", elapsed);

    public static WhirlixBuildResult Failed(string message, float elapsed) =>
        new(WhirlixBuilderState.Error, null, message, elapsed);

    public static WhirlixBuildResult Cancelled(float elapsed) =>
        new(WhirlixBuilderState.Cancelled, null, "Build operation was cancelled", elapsed);
}
