/*
 * Keeps remote values in a dictionary that tests fill through the indexer. An assignment stores
 * the text before it calls the listeners, on the same thread, so they already read the new value.
 */
using RemoteConfig;

namespace Game.Tests.Levels;

/// <summary>What the maker's server says, as tests want it.</summary>
internal sealed class RemoteTexts : IRemoteConfig
{
    private readonly Dictionary<string, string> texts = [];
    private Action? fetched;

    public string this[string key]
    {
        set
        {
            texts[key] = value;
            fetched?.Invoke();
        }
    }

    public bool IsReady() => true;

    public void AddFetchedListener(Action listener) => fetched += listener;

    public void RemoveFetchedListener(Action listener) => fetched -= listener;

    public bool HasValue(string key) => texts.ContainsKey(key);

    public string GetString(string key) => texts.GetValueOrDefault(key, "");

    /// <summary>
    /// Parses nothing: even a key that was set yields the caller's default.
    /// </summary>
    public T GetValue<T>(string key, T defaultValue) where T : IParsable<T> => defaultValue;
}
