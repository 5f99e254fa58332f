using BrenvicV3;
using Engine.Platform;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;

namespace Utilities;

/// <summary>Counts how long the player plays: in this session, in all, during runs and between them.</summary>
public sealed class PlaytimeTracker : Component
{
    private const double SecondsBetweenCounts = 15;

    /// <summary>The session goes on when the main scene is loaded anew.</summary>
    private static float counted;

    static PlaytimeTracker() => StaticState.OnReset(static () => counted = 0);

    [Inject("sessionPlaytime")]
    public GenericParameter<float> Session { get; set; } = null!;

    [Inject("totalPlaytime")]
    public GenericParameter<float> Total { get; set; } = null!;

    [Inject("driftPlaytime")]
    public GenericParameter<float> InMainScene { get; set; } = null!;

    [Inject("runnerPlaytime")]
    public GenericParameter<float> InRuns { get; set; } = null!;

    [Inject("idlePlaytime")]
    public GenericParameter<float> BetweenRuns { get; set; } = null!;

    protected override void OnStarted() => CountOn().Forget("Counting the playtime");

    private async Task CountOn()
    {
        while (true)
        {
            await World.Tasks.Delay(SecondsBetweenCounts, ClockKind.Real, DestroyToken);
            Count(BrenvicAPI.SessionPlaytime);
        }
    }

    internal void Count(float sessionSeconds)
    {
        var passed = sessionSeconds - counted;
        counted = sessionSeconds;
        Session.Value = sessionSeconds;
        Total.Value += passed;
        InMainScene.Value += passed;
        var place = CurrentWhirlix.Instance.Controller is { HasLaunched: true } ? InRuns : BetweenRuns;
        place.Value += passed;
        SaveStore.SaveParameters();
    }
}
