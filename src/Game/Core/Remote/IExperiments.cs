using BrenvicV3;

namespace RemoteConfig;

/// <summary>The A/B tests that this player takes part in.</summary>
public interface IExperiments
{
    bool IsReady();

    bool IsEnrolled(string experimentName);

    bool TryGetPrimary([NotNullWhen(true)] out Experiment? experiment);

    bool TryGetSecondary([NotNullWhen(true)] out Experiment? experiment);

    /// <summary>The last letters of both variants, such as "B_U", for the version text of the settings screen. "U" stands for none.</summary>
    bool TryGetSemantic([NotNullWhen(true)] out string? semantic);
}

public sealed class ExperimentService : IExperiments
{
    public bool IsReady() => BrenvicAPI.IsInitialized;

    public bool IsEnrolled(string experimentName) =>
        BrenvicAPI.Remote.PrimaryExperiment?.Name == experimentName || BrenvicAPI.Remote.SecondaryExperiment?.Name == experimentName;

    public bool TryGetPrimary([NotNullWhen(true)] out Experiment? experiment) => (experiment = BrenvicAPI.Remote.PrimaryExperiment) is not null;

    public bool TryGetSecondary([NotNullWhen(true)] out Experiment? experiment) => (experiment = BrenvicAPI.Remote.SecondaryExperiment) is not null;

    public bool TryGetSemantic([NotNullWhen(true)] out string? semantic)
    {
        var isEnrolled = TryGetPrimary(out var primary) | TryGetSecondary(out var secondary);
        semantic = isEnrolled ? $"{Letter(primary)}_{Letter(secondary)}" : null;
        return isEnrolled;
    }

    private static char Letter(Experiment? experiment) => experiment is { Value: [.., var last] } ? last : 'U';
}
