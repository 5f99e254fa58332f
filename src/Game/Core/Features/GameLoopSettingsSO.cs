namespace Scriptables;

/// <summary>What the player has behind them for good, whatever the level.</summary>
public sealed class GameLoopSettingsSO(GameSetttingsSO settings)
{
    private const string FirstLaunchKey = "FirstLaunch";

    /// <summary>Who skips tutorials counts as somebody who knows the game.</summary>
    public bool IsFirstLaunchDone
    {
        get => settings.ShouldSkipTutorials() || SaveStore.LoadOrNew<bool>(FirstLaunchKey);
        set => SaveStore.Save(FirstLaunchKey, value);
    }
}
