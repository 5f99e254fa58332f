using Sdk;

namespace BrenvicV3;

/// <summary>Tells the analytics which variants this player has, so that players can be compared by them.</summary>
internal sealed class ExperimentReports
{
    private readonly BrenvicMono services;

    public ExperimentReports(BrenvicMono services)
    {
        this.services = services;
        AddInfo("Primary Experiment", remote => remote.PrimaryExperiment);
        AddInfo("Secondary Experiment", remote => remote.SecondaryExperiment);
    }

    public void Report()
    {
        var (first, second) = (services.Remote.PrimaryExperiment, services.Remote.SecondaryExperiment);
        if (first is null && second is null)
            return;

        services.Platforms.Korvane.SetAbGroups(first?.Value, second?.Value);
        var groups = new Dictionary<string, string>();
        foreach (var test in new[] { first, second }.OfType<Experiment>())
            groups[test.Name] = test.Value;

        BrenvicAPI.TrackCustomEvent("ABGroup", groups);
    }

    private static string Describe(Experiment? experiment) => experiment is null ? "no experiment" : $"{experiment.Name}/{experiment.Value}";

    private void AddInfo(string name, Func<RemoteValues, Experiment?> find) =>
        services.Debug.Add(new DebugInfo(name, "A/B Testing", () => Describe(find(services.Remote))));
}
