using Sdk;

namespace BrenvicV3;

/// <summary>How players get on. Some analytics tell by it which part of the game is too hard.</summary>
public static partial class BrenvicAPI
{
    /// <param name="environment">The part of the game, such as its levels.</param>
    /// <param name="identifier">Which of them.</param>
    public static void TrackProgressionEventStart(string environment, string identifier) =>
        TrackProgression(ProgressionState.Started, environment, identifier);

    /// <inheritdoc cref="TrackProgressionEventStart"/>
    public static void TrackProgressionEventComplete(string environment, string identifier) =>
        TrackProgression(ProgressionState.Completed, environment, identifier);

    /// <inheritdoc cref="TrackProgressionEventStart"/>
    public static void TrackProgressionEventFailed(string environment, string identifier) =>
        TrackProgression(ProgressionState.Failed, environment, identifier);

    /// <summary>For progress of no known kind. No analytics take that, so it is told to nobody.</summary>
    public static void TrackProgressionEventUndefined(string environment, string identifier)
    {
    }

    private static void TrackProgression(ProgressionState state, string environment, string identifier) =>
        Mono?.Platforms.SecondaryAnalytics.Tell(identifier, analytics => analytics.TrackProgression(state, environment, identifier));
}
