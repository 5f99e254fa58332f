using System.Text.Json;
using Engine.Preferences;

namespace Sdk;

/// <summary>Reads what the services have kept. Damaged text never stops the game.</summary>
internal static class StoredJson
{
    /// <summary>Null when there is nothing, or nothing that can be read.</summary>
    /// <param name="subject">For the log, as in "The countdowns".</param>
    public static T? Load<T>(PreferenceStore store, string key, string subject) where T : class
    {
        if (!store.Has(key))
            return null;

        try
        {
            return JsonSerializer.Deserialize<T>(store.GetString(key));
        }
        catch (JsonException exception)
        {
            Log.Error($"{subject} can't be read. The game goes on without them.", exception);
            return null;
        }
    }
}
