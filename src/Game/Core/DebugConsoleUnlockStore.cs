using Engine.Preferences;

namespace Game.Core;

/// <summary>Remembers that this device has the console of the developers. Whoever clears all data gives it up.</summary>
public sealed class DebugConsoleUnlockStore(PreferenceStore preferences)
{
    private const string Key = "DebugConsoleUnlocked";

    /// <summary>Earlier versions kept the password that was entered.</summary>
    private const string FormerKey = "EnteredPassword";

    public bool IsUnlocked()
    {
        if (preferences.GetString(FormerKey).Length > 0)
            MarkUnlocked();

        return preferences.GetInt(Key) == 1;
    }

    public void MarkUnlocked()
    {
        preferences.SetInt(Key, 1);
        preferences.Delete(FormerKey);
    }

    public void Lock()
    {
        preferences.Delete(Key);
        preferences.Delete(FormerKey);
    }
}
