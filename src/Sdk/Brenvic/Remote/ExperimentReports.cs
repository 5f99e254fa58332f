/*
 * Passes the player's A/B tests from the remote values on to analytics. The constructor lists them
 * in the debug console; Report gives Korvane the variants at each call that finds a test, but
 * sends the event once per object. RemoteValues has already put "***" for variants under
 * secret-looking keys.
 */
using Sdk;

namespace BrenvicV3;

/// <summary>Tells the analytics which variants this player has, so that players can be compared by them, and shows them to developers.</summary>
internal sealed class ExperimentReports
{
    private const string EventName = "ABGroup";

    private readonly BrenvicMono services;
    private bool isEventSent;

    public ExperimentReports(BrenvicMono services)
    {
        this.services = services;
        AddInfo("Primary Experiment", static experiments => experiments.Primary);
        AddInfo("Secondary Experiment", static experiments => experiments.Secondary);
        AddAssigned("experiment_name", static experiment => experiment.Key);
        AddAssigned("experiment_variant", static experiment => experiment.Variant);
        AddAssigned("experiment_id", static experiment => experiment.Id);
        AddAssigned("experiment_type", static experiment => experiment.Type);
    }

    /// <summary>Call it whenever more may be known.</summary>
    public void Report()
    {
        var (first, second) = services.Remote.Experiments;
        // Returning before isEventSent is set lets a later call, with newer values, still send the
        // event.
        if (first is null && second is null)
        {
            BrenvicAPI.WriteLine("No experiment found");
            return;
        }

        BrenvicAPI.WriteLine($"Active Experiments | [Primary Experiment]: {Describe(first)} [Secondary Experiment]: {Describe(second)}");
        services.Platforms.Korvane.SetAbGroups(first?.Value, second?.Value);
        if (isEventSent)
            return;

        // The event keeps the tests known at this moment; later changes still reach Korvane above.
        isEventSent = true;
        // A test "shopLayout" with variant "B" gives shopLayout=B. Two tests that name the same
        // value leave one entry.
        var groups = new Dictionary<string, string>();
        foreach (var test in new[] { first, second }.OfType<Experiment>())
            groups[test.Name] = test.Value;

        // Korvane has them with every event.
        foreach (var analytics in (ReadOnlySpan<IAnalytics>)[services.Platforms.SecondaryAnalytics, services.Platforms.CloudPlatform])
            analytics.Tell(EventName, platform => platform.Track(EventName, groups));

        BrenvicAPI.RaiseOnEventTrack(EventName, groups);
    }

    private static string Describe(Experiment? experiment) => experiment is null ? "no experiment" : $"{experiment.Name}/{experiment.Value}";

    /// <summary>
    /// The lookup runs inside the delegate, so the entry can follow newly fetched values.
    /// </summary>
    private void AddInfo(string name, Func<Experiments, Experiment?> find) =>
        services.Debug.Add(new DebugInfo(name, "A/B Testing", () => Describe(find(services.Remote.Experiments))));

    /// <summary>
    /// Comes from what Korvane holds, not from the remote values, so both lists can differ.
    /// </summary>
    private void AddAssigned(string name, Func<AssignedExperiment, string> find) =>
        services.Debug.Add(new DebugInfo(
            name, "Experiment", () => services.Platforms.Korvane.Experiment is { } experiment ? find(experiment) : "N/A"));
}
