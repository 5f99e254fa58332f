/*
 * Waits for the saved parameters and then clears a flag in the preferences, once, if the player is
 * on level 1. The constructor subscribes and Dispose unsubscribes.
 */
using Engine.Preferences;
using QuarletSDK.ParameterSystem;

namespace Game.Services;

/// <summary>Notes in the player's data that the game has started on level 1.</summary>
internal sealed class FirstBootFlagResetter : IDisposable
{
    private const string Key = "FirstBootFAE";

    private readonly PreferenceStore preferences;
    private readonly GenericParameter<int> level;
    private readonly GenericParameter<bool> parametersLoaded;

    public FirstBootFlagResetter(
        PreferenceStore preferences,
        [Inject("CurrentLevelID")] GenericParameter<int> level,
        [Inject("ParameterAssetsLoaded")] GenericParameter<bool> parametersLoaded)
    {
        (this.preferences, this.level, this.parametersLoaded) = (preferences, level, parametersLoaded);
        parametersLoaded.ValueChanged += NoteStart;
    }

    public void Dispose() => parametersLoaded.ValueChanged -= NoteStart;

    private void NoteStart(bool areLoaded)
    {
        // A missing key reads as 1, so the first load on level 1 writes 0 and later loads find 0
        // and write nothing. On level 2 the key stays as it was.
        if (areLoaded && level.Value == 1 && preferences.GetInt(Key, 1) == 1)
            preferences.SetInt(Key, 0);
    }
}
