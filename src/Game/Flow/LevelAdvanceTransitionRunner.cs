using Kestrun.Whirlix.UpgradeableParts;
using Managers.Loader;
using MirelleAPI.Scripts.Builders;
using Scriptables;

namespace UI.Screens;

/// <summary>The visible side of the way to the next level: covers the screen, lets the level change, and shows it.</summary>
public sealed class LevelAdvanceTransitionRunner(GameWorld world, IUpgradeablePartsProfileProvider profiles, ScreenDataSO screens)
{
    /// <summary>A cover that only flashes up looks like a fault.</summary>
    private const double ShortestSeconds = 1;
    private const float FillSeconds = 0.55f;

    /// <summary>Meanwhile nobody else may reveal the idle screen.</summary>
    public bool IsRunning { get; private set; }

    /// <param name="loadContent">Changes the world. What it throws is reported, and the screen uncovered all the same.</param>
    public async Task RunAsync(Func<Task> loadContent, CancellationToken cancellation)
    {
        IsRunning = true;
        try
        {
            await LoadCovered(loadContent, cancellation);
            GameEvents.IdleSceneReady.Raise();
        }
        finally
        {
            IsRunning = false;
        }
    }

    private async Task LoadCovered(Func<Task> loadContent, CancellationToken cancellation)
    {
        var start = world.Clock.RealTime;
        var cover = FindOrMakeCover();
        // The player stands on the next level already.
        cover?.Picture.ShowWhirlix(SpinnerUpgradeButton.PictureOf("whirlix", profiles.GetSpinnerProfile().Id, profiles.GetSpinnerUpgradeLevel()));
        try
        {
            cover?.IsHeld = true;
            cover?.Show(screens.ScreenKeys[ScreenType.Transition]);
            cover?.BeginProgress();
            await world.Tasks.NextFrame(cancellation);
            await LoadReported(loadContent);
            if (cover.Exists())
                await cover.FillAsync(FillSeconds, cancellation);

            await world.Tasks.Until(() => world.Clock.RealTime - start >= ShortestSeconds, cancellation);
            GameEvents.CloseScreen.Raise(ScreenType.LevelCompleteScreen);
        }
        finally
        {
            if (cover.Exists())
            {
                cover.IsHeld = false;
                cover.Hide(destroy: false);
            }
        }
    }

    private static async Task LoadReported(Func<Task> loadContent)
    {
        try
        {
            await loadContent();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, "[LevelAdvance] The next level can't be loaded.");
        }
    }

    private TransitionScreenController? FindOrMakeCover()
    {
        if (world.FindFirst<TransitionScreenController>(includeInactive: true) is { } known)
            return known;

        try
        {
            return ProjectBuilder.GetUIAsset(ScreenLoader.Container, "TransitionScreen").Require<TransitionScreenController>();
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, "[LevelAdvance] The transition screen can't be made; the level changes in sight.");
            return null;
        }
    }
}
