using Engine.Preferences;
using QuarletSDK.ParameterSystem;

namespace Game.Services;

/// <summary>Notes in the player's data that the game has started on level 1.</summary>
internal sealed class FirstBootFlagResetter
{
    private const string Key = "FirstBootFAE";

    public FirstBootFlagResetter(
        PreferenceStore preferences,
        [Inject("CurrentLevelID")] GenericParameter<int> level,
        [Inject("ParameterAssetsLoaded")] GenericParameter<bool> parametersLoaded) => parametersLoaded.ValueChanged += areLoaded =>
    {
        if (areLoaded && level.Value == 1 && preferences.GetInt(Key, 1) == 1)
            preferences.SetInt(Key, 0);
    };
}
