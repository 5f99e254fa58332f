namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>The server answered. Whoever keeps a value reads it again.</summary>
    public static event Action? OnRemoteConfigFetched;

    internal static RemoteValues Remote => Mono?.Remote ?? RemoteValues.None;

    internal static UserTags? UserTags => Mono?.UserTags;

    public static bool HasRemoteValue(string key) => Remote.Has(key);

    /// <summary>Empty when nobody says anything.</summary>
    public static string GetRemoteValue(string key) => Remote.Get(key);

    /// <summary>As they are now. Some may be secret, so show and log none of them.</summary>
    public static Dictionary<string, string> GetAllRemoteValues() => Remote.GetAll();

    /// <summary>
    /// The value as a number, a switch, a date, or an enumerator, which is told by its name or number. Throws an
    /// <see cref="InvalidCastException"/> for any other text, and where there is none.
    /// </summary>
    public static T CastRemoteValue<T>(string key) => Remote.Cast<T>(key);

    /// <inheritdoc cref="CastRemoteValue{T}(string)"/>
    /// <param name="defaultValue">Only for a value that isn't there.</param>
    public static T CastRemoteValue<T>(string key, T defaultValue) => Remote.Has(key) ? Remote.Cast<T>(key) : defaultValue;

    /// <summary>Whether the player takes part in the first of two possible A/B tests.</summary>
    public static bool HasExperiment() => Remote.Experiments.Primary is not null;

    /// <summary>False for players who take part in none.</summary>
    public static bool TryGetExperiments(out Experiments experiments) =>
        (experiments = Remote.Experiments) is not { Primary: null, Secondary: null };

    /// <summary>The last letters of both variants, such as "B_U". "U" stands for none.</summary>
    public static bool TryGetExperimentSemantic([NotNullWhen(true)] out string? semantic) =>
        (semantic = TryGetExperiments(out var experiments) ? experiments.Semantic : null) is not null;

    /// <summary>What the maker's server calls this player. False while it hasn't answered.</summary>
    public static bool TryGetUserTags([NotNullWhen(true)] out IReadOnlyDictionary<string, string>? tags) =>
        (tags = UserTags?.Assigned) is not null;

    internal static void RaiseRemoteConfigFetched() => OnRemoteConfigFetched.Raise();
}
