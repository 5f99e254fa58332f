using System.Text.Json;
using Sdk;

namespace BrenvicV3;

/// <summary>An A/B test that this player takes part in: the remote value that it decides, and the variant.</summary>
public sealed record Experiment(string Name, string Value);

/// <summary>Null for those that the player takes no part in.</summary>
public sealed record Experiments(Experiment? Primary, Experiment? Secondary)
{
    internal string Semantic => $"{Letter(Primary)}_{Letter(Secondary)}";

    private static char Letter(Experiment? experiment) => experiment is { Value: [.., var last] } ? last : 'U';
}

/// <summary>The A/B test in which the server has put this player, as it describes it.</summary>
internal sealed record AssignedExperiment(string Key, string Variant, string Id, string Type);

/// <summary>
/// Texts under keys by which the maker changes numbers and variants without a new version. Later ones win: the defaults
/// of the game, the answer of the server, the developer's own file.
/// </summary>
public sealed class RemoteValues
{
    /// <summary>Names the value that the player's A/B test decides.</summary>
    internal const string ExperimentKey = "experiment_name";
    private const string SecondExperimentKey = "experiment_name_2";

    private readonly IReadOnlyDictionary<string, string> defaults;
    private readonly IReadOnlyDictionary<string, string> own;
    private Dictionary<string, string> values = [];
    private bool isMalformedReported;

    /// <param name="ownFile">A JSON object of values. Most players have none.</param>
    public RemoteValues(IReadOnlyDictionary<string, string> defaults, string? ownFile = null)
    {
        this.defaults = defaults;
        own = ReadOwn(ownFile);
        ReportUnknownExperiments(defaults.Concat(own));
        Use(new Dictionary<string, string>());
    }

    public static RemoteValues None { get; } = new(new Dictionary<string, string>());

    internal Experiments Experiments => new(FindExperiment(ExperimentKey), FindExperiment(SecondExperimentKey));

    internal IEnumerable<string> Keys => values.Keys;

    public bool Has(string key) => values.ContainsKey(key);

    /// <summary>Empty when nobody says anything.</summary>
    public string Get(string key) => values.GetValueOrDefault(key, "");

    internal Dictionary<string, string> GetAll() => new(values);

    internal T Cast<T>(string key)
    {
        var text = Get(key);
        try
        {
            return (T)(typeof(T).IsEnum ? Enum.Parse(typeof(T), text) : Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture));
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException or InvalidCastException)
        {
            // What was caught quotes the text, which may be a code.
            throw new InvalidCastException($"Invalid cast from: {Secrets.Hide(key, text)} to {typeof(T).Name}");
        }
    }

    internal void Apply(IReadOnlyDictionary<string, string> fetched)
    {
        ReportUnknownExperiments(fetched);
        Use(fetched);
        BrenvicAPI.RaiseRemoteConfigFetched();
    }

    private static Dictionary<string, string> ReadOwn(string? path)
    {
        if (!File.Exists(path))
            return [];

        try
        {
            using var json = JsonDocument.Parse(File.ReadAllText(path));
            return TextValues.Read(json.RootElement);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The values in '{Path.GetFileName(path)}' can't be read. The game goes on without them. {Secrets.Explain(exception)}");
            return [];
        }
    }

    /// <summary>Nobody would notice a third test that has no effect.</summary>
    private static void ReportUnknownExperiments(IEnumerable<KeyValuePair<string, string>> values)
    {
        foreach (var (key, value) in values.Where(static entry => entry.Key.Contains(ExperimentKey, StringComparison.Ordinal)))
        {
            if (key is not (ExperimentKey or SecondExperimentKey))
                Log.Error($"[Brenvic] ERROR: Unknown experiment key: | {key}:{Secrets.Hide(key, value)}");
        }
    }

    private void Use(IReadOnlyDictionary<string, string> fetched)
    {
        values = new Dictionary<string, string>(defaults);
        foreach (var (key, value) in fetched.Concat(own))
            values[key] = value;
    }

    /// <summary>A test that names a value which doesn't exist is none.</summary>
    private Experiment? FindExperiment(string nameKey)
    {
        if (Get(nameKey) is not { Length: > 0 } name)
            return null;

        if (values.TryGetValue(name, out var variant))
            return new Experiment(name, Secrets.Hide(name, variant));

        if (!isMalformedReported)
            Log.Warning($"[Experiments] Malformed experiment config ({ExperimentKey}/{SecondExperimentKey} points to a missing key). "
                + $"Treating as no enrollment. '{name}'");

        isMalformedReported = true;
        return null;
    }
}
