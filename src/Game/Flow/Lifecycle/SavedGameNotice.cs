using Engine.Preferences;

namespace Game.Flow;

/// <summary>Tells the player on the first idle screen when the saved game was damaged or can't be saved.</summary>
public sealed class SavedGameNotice : IDisposable
{
    private readonly PreferenceStore preferences;

    public SavedGameNotice(PreferenceStore preferences)
    {
        this.preferences = preferences;
        GameEvents.IdleSceneReady += Tell;
    }

    public void Dispose() => GameEvents.IdleSceneReady -= Tell;

    private void Tell()
    {
        GameEvents.IdleSceneReady -= Tell;
        if (preferences.Condition == PreferenceCondition.Whole)
            return;

        GameEvents.InfoToShow = $"SavedGame/{preferences.Condition}";
        GameEvents.OpenScreen.Raise(ScreenType.Info);
    }
}
