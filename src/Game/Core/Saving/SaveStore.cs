using Engine.Platform;
using Engine.Preferences;
using QuarletSDK.ParameterSystem;

namespace Game.Core;

/// <summary>
/// The player's progress in the preferences: records as JSON under a key of their owner, and all registered parameters,
/// game-wide or once a level.
/// </summary>
public static class SaveStore
{
    private const string MaxDistanceKey = "MaxDistanceReached";
    private const string DamagedSuffix = ".damaged";

    private static PreferenceStore preferences = new();
    private static List<ParameterAsset> parameters = [];

    /// <summary>Only these are saved: the others still hold defaults, which would replace what the player has reached.</summary>
    private static HashSet<ParameterAsset> loaded = [];

    static SaveStore() => StaticState.OnReset(static () => (preferences, parameters, loaded) = (new PreferenceStore(), [], []));

    /// <summary>Called once at the start, before anything is read. Without it nothing is kept.</summary>
    public static void Use(PreferenceStore store) => preferences = store;

    public static void Save<T>(string key, T value) => preferences.SetString(key, SavedRecordFormat.Write(value));

    /// <summary>
    /// The same for a record that grows again and again, such as one of all coins that a run has taken. The record may only change in
    /// <see cref="ChangeTogether"/>, since another thread makes its text.
    /// </summary>
    public static void SaveGrowing<T>(string key, T value) => preferences.SetString(key, () => SavedRecordFormat.Write(value));

    /// <summary>The type's default for an absent key. Throws <see cref="System.Text.Json.JsonException"/> for damaged text.</summary>
    public static T? Load<T>(string key) => preferences.Has(key) ? SavedRecordFormat.Read<T>(preferences.GetString(key)) : default;

    /// <summary>
    /// For records that the game can do without: a damaged one is reported, kept aside and replaced by a fresh one, so
    /// that one bad text never stops a boot.
    /// </summary>
    public static T LoadOrNew<T>(string key) where T : new()
    {
        try
        {
            return Load<T>(key) ?? new T();
        }
        catch (Exception exception) when (exception is System.Text.Json.JsonException)
        {
            SetAside(key, exception);
            return new T();
        }
    }

    /// <inheritdoc cref="PreferenceStore.ChangeTogether"/>
    public static Lock.Scope ChangeTogether() => preferences.ChangeTogether();

    /// <summary>Everything is saved within a second. Call it after what players would be angry to lose in a crash.</summary>
    public static void WriteNow() => preferences.WriteNow();

    public static bool HasKey(string key) => preferences.Has(key);

    public static void DeleteKey(string key) => preferences.Delete(key);

    /// <summary>From now on these are saved; the unsaved among them are left out.</summary>
    public static void RegisterParameters(IEnumerable<ParameterAsset> assets) =>
        parameters = [.. assets.Where(asset => asset.IsSaved)];

    public static void SaveParameters()
    {
        using var together = preferences.ChangeTogether();
        foreach (var asset in parameters)
        {
            if (!asset.SaveByLevel && loaded.Contains(asset))
                preferences.SetString(asset.SaveKey, asset.GetAsString());
        }
    }

    /// <summary>The best distance is left out: it is written when it is beaten, through <see cref="SaveLevelInt"/>.</summary>
    public static void SaveLevelParameters(int level, string suffix)
    {
        using var together = preferences.ChangeTogether();
        foreach (var asset in parameters)
        {
            if (asset.SaveByLevel && loaded.Contains(asset) && asset.SaveKey != MaxDistanceKey)
                preferences.SetString(asset.KeyOf(level, suffix), asset.GetAsString());
        }
    }

    public static void LoadParameters()
    {
        foreach (var asset in Of(byLevel: false))
            Load(asset, asset.SaveKey);
    }

    public static void LoadLevelParameters(int level, string suffix)
    {
        foreach (var asset in Of(byLevel: true))
            Load(asset, asset.KeyOf(level, suffix));
    }

    public static void SaveLevelInt(string key, int level, string suffix, int value)
    {
        if (key.Length > 0 && suffix.Length > 0)
            preferences.SetString(ParameterAsset.KeyOf(key, level, suffix), value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>A registered integer parameter as it was saved for some level, without touching the live value.</summary>
    public static bool TryLoadLevelInt(string key, int level, string suffix, out int value)
    {
        value = 0;
        if (parameters.Find(asset => asset.SaveKey == key)?.Instance is not IntParameter parameter)
            return false;

        var text = preferences.GetString(ParameterAsset.KeyOf(key, level, suffix));
        return text.Length > 0 && parameter.TryRead(text, out value);
    }

    /// <summary>What is stored under the parameters' own names, whether or not they are registered. Their live values stay.</summary>
    public static void DeleteParameterKeys(IEnumerable<ParameterAsset> assets)
    {
        foreach (var asset in assets)
            preferences.Delete(asset.SaveKey);
    }

    public static void DeleteLevelParameters(int level, string suffix)
    {
        foreach (var asset in Of(byLevel: true))
            preferences.Delete(asset.KeyOf(level, suffix));
    }

    public static void ResetParameters()
    {
        foreach (var asset in parameters)
            asset.Instance.ResetToDefault();
    }

    public static void DeleteAll()
    {
        preferences.DeleteAll();
        preferences.Flush();
        ResetParameters();
        GameEvents.SaveDataCleared.Raise();
        GameEvents.ReloadLevelData.Raise();
    }

    private static IEnumerable<ParameterAsset> Of(bool byLevel) => parameters.Where(asset => asset.SaveByLevel == byLevel);

    private static void Load(ParameterAsset asset, string key)
    {
        loaded.Add(asset);
        asset.OnBind();
        if (!preferences.Has(key))
            return;

        try
        {
            asset.SetFromString(preferences.GetString(key));
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            SetAside(key, exception);
        }
    }

    private static void SetAside(string key, Exception exception)
    {
        preferences.SetString(key + DamagedSuffix, preferences.GetString(key));
        GameLog.Exception(exception, $"[SaveStore] '{key}' can't be read. The game goes on without it; its text is kept as '{key}{DamagedSuffix}'.");
    }
}
