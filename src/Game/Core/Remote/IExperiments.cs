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

    public bool HasExperiment() => BrenvicAPI.Remote.PrimaryExperiment is not null;

    public bool IsEnrolled(string experimentName) =>
        BrenvicAPI.Remote.PrimaryExperiment?.Name == experimentName || BrenvicAPI.Remote.SecondaryExperiment?.Name == experimentName;

    public bool TryGetPrimary([NotNullWhen(true)] out Experiment? experiment) => (experiment = BrenvicAPI.Remote.PrimaryExperiment) is not null;

    public bool TryGetSecondary([NotNullWhen(true)] out Experiment? experiment) =>
        (experiment = BrenvicAPI.Remote.SecondaryExperiment) is not null;

    public bool TryGetSemantic([NotNullWhen(true)] out string? semantic)
    {
        var (first, second) = (BrenvicAPI.Remote.PrimaryExperiment, BrenvicAPI.Remote.SecondaryExperiment);
        semantic = first is null && second is null ? null : $"{Letter(first)}_{Letter(second)}";
        return semantic is not null;
    }

    private static char Letter(Experiment? experiment) => experiment is { Value: [.., var last] } ? last : 'U';
}
