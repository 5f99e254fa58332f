using BrenvicV3;

namespace RemoteConfig;

/// <summary>Numbers and variants that the maker may change at any time. Nothing that a server says can fail in the game.</summary>
public interface IRemoteConfig
{
    /// <summary>False while the boot still waits for the server.</summary>
    bool IsReady();

    /// <summary>Called when values came from the server. Whoever keeps one reads it again.</summary>
    void AddFetchedListener(Action listener);

    void RemoveFetchedListener(Action listener);

    bool HasValue(string key);

    /// <summary>Empty without a value.</summary>
    string GetString(string key);

    /// <summary>The default also stands in for a text that is no such value.</summary>
    T GetValue<T>(string key, T defaultValue) where T : IParsable<T>;
}

public sealed class RemoteConfigService : IRemoteConfig
{
    private readonly HashSet<string> reported = [];

    public bool IsReady() => BrenvicAPI.IsInitialized;

    public void AddFetchedListener(Action listener) => BrenvicAPI.OnRemoteConfigFetched += listener;

    public void RemoveFetchedListener(Action listener) => BrenvicAPI.OnRemoteConfigFetched -= listener;

    public bool HasValue(string key) => BrenvicAPI.HasRemoteValue(key);

    public string GetString(string key) => BrenvicAPI.GetRemoteValue(key);

    public T GetValue<T>(string key, T defaultValue) where T : IParsable<T>
    {
        if (!HasValue(key))
            return defaultValue;

        if (T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value))
            return value;

        if (reported.Add(key))
            GameLog.Warning($"[RemoteConfig] '{key}' holds no {typeof(T).Name}. {defaultValue} is used instead.");

        return defaultValue;
    }
}
