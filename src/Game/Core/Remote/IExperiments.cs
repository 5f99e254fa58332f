using BrenvicV3;

namespace RemoteConfig;

/// <summary>The A/B tests that this player takes part in.</summary>
public interface IExperiments
{
    /// <summary>False while the boot still waits for the server that decides them.</summary>
    bool IsReady();

    /// <summary>Whether the player takes part in the first of two possible tests.</summary>
    bool HasExperiment();

    bool IsEnrolled(string experimentName);

    bool TryGetPrimary([NotNullWhen(true)] out Experiment? experiment);

    bool TryGetSecondary([NotNullWhen(true)] out Experiment? experiment);

    /// <summary>The last letters of both variants, such as "B_U", for the version text of the settings screen. "U" stands for none.</summary>
    bool TryGetSemantic([NotNullWhen(true)] out string? semantic);
}

public sealed class ExperimentService : IExperiments
{
    public bool IsReady() => BrenvicAPI.IsInitialized;

    public bool HasExperiment() => BrenvicAPI.HasExperiment();

    public bool IsEnrolled(string experimentName) =>
        BrenvicAPI.TryGetExperiments(out var all) && (all.Primary?.Name == experimentName || all.Secondary?.Name == experimentName);

    public bool TryGetPrimary([NotNullWhen(true)] out Experiment? experiment)
    {
        BrenvicAPI.TryGetExperiments(out var all);
        return (experiment = all.Primary) is not null;
    }

    public bool TryGetSecondary([NotNullWhen(true)] out Experiment? experiment)
    {
        BrenvicAPI.TryGetExperiments(out var all);
        return (experiment = all.Secondary) is not null;
    }

    public bool TryGetSemantic([NotNullWhen(true)] out string? semantic) => BrenvicAPI.TryGetExperimentSemantic(out semantic);
}
