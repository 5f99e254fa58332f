using Engine.Preferences;
using Game.Interruptions;

namespace Game.Flow;

/// <summary>
/// Tells the player on the first idle screen when the saved game was damaged or can't be opened. When later nothing can be saved for some seconds,
/// it tells that too, once, as soon as the player pauses on the idle screen.
/// </summary>
public sealed class SavedGameNotice : IDisposable
{
    private const double PauseSeconds = 0.5;

    private readonly PreferenceStore preferences;
    private readonly CancellationTokenSource end = new();

    public SavedGameNotice(GameWorld world, PreferenceStore preferences, IdlePause idle)
    {
        this.preferences = preferences;
        GameEvents.IdleSceneReady += TellCondition;
        TellWhenBlocked(world, new PlayerPause(world, idle, PauseSeconds)).Forget("Telling that nothing can be saved");
    }

    public void Dispose()
    {
        end.Cancel();
        end.Dispose();
        GameEvents.IdleSceneReady -= TellCondition;
    }

    private static void Tell(string term)
    {
        GameEvents.InfoToShow = new(term);
        GameEvents.OpenScreen.Raise(ScreenType.Info);
    }

    private void TellCondition()
    {
        GameEvents.IdleSceneReady -= TellCondition;
        if (preferences.Condition != PreferenceCondition.Whole)
            Tell($"SavedGame/{preferences.Condition}");
    }

    private async Task TellWhenBlocked(GameWorld world, PlayerPause pause)
    {
        await world.Tasks.Until(() => preferences.IsBlocked, end.Token);
        pause.Restart();
        // Looked at frame by frame: a tutorial that has waited for the same pause opens just before it.
        while (!pause.HasLasted || !preferences.IsBlocked)
            await world.Tasks.NextFrame(end.Token);

        Tell("SavedGame/NotSaved");
    }
}
