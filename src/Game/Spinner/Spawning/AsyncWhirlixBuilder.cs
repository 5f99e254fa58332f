#pragma warning disable CS0067 // Raised once the bodies below are there.
namespace Kestrun.Whirlix;

/// <summary>
/// Brings the whirlix of the current level into the world: loads it, dresses it in the parts of its upgrades and sets it
/// on the launcher that stands above it in the tree.
/// </summary>
public sealed class AsyncWhirlixBuilder : Component
{
    /// <summary>After every build, however it ended.</summary>
    public event Action<WhirlixBuildResult>? BuildCompleted;

    /// <summary>Share of the running build, 0 to 1, and what it is doing.</summary>
    public event Action<float, string>? ProgressChanged;

    public WhirlixBuilderState CurrentState { get; private set; }

    public bool IsBusy => CurrentState is WhirlixBuilderState.Validating or WhirlixBuilderState.SpawningWhirlix;

    public WhirlixBuildResult? LastResult { get; private set; }

    /// <summary>Builds the whirlix of the current level. A whirlix built before goes away first.</summary>
    public Task<WhirlixBuildResult> BuildForIdleAsync(CancellationToken cancellation = default) => throw new NotSupportedException();

    /// <summary>
    /// Takes over new upgrades or another level's stats and sets the whirlix back on the launcher. False when that is not
    /// enough, as on a level with another model; build anew then.
    /// </summary>
    public bool ReapplyUpgrades() => throw new NotSupportedException();
}
