namespace Scriptables;

/// <summary>What the player has behind them for good, whatever the level.</summary>
public sealed class GameLoopSettingsSO(GameSetttingsSO settings)
{
    private const string FirstLaunchKey = "FirstLaunch";

    /// <summary>Players who skip tutorials count as those who know the game.</summary>
    public bool IsFirstLaunchDone
    {
        get => settings.SkipTutorial || SaveStore.LoadOrNew<bool>(FirstLaunchKey);
        set => SaveStore.Save(FirstLaunchKey, value);
    }
}
