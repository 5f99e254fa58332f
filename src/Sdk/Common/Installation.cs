using Engine.Platform;
using Engine.Preferences;

namespace Sdk;

/// <summary>This copy of the game. Its random id says nothing about the machine or the player.</summary>
public sealed class Installation
{
    private const string IdKey = "InstallationId";
    private const string FirstVersionKey = "InstallationFirstVersion";

    public Installation(Application application, SystemInfo system, PreferenceStore preferences)
    {
        if (!preferences.Has(IdKey))
        {
            preferences.SetString(IdKey, Guid.NewGuid().ToString("N"));
            preferences.SetString(FirstVersionKey, application.Version);
        }

        Id = preferences.GetString(IdKey);
        FirstVersion = preferences.GetString(FirstVersionKey);
        (AppName, Version, System) = (application.Name, application.Version, system);
    }

    public string Id { get; }

    public string AppName { get; }

    public string Version { get; }

    /// <summary>The version that this player began with.</summary>
    public string FirstVersion { get; }

    public SystemInfo System { get; }
}
