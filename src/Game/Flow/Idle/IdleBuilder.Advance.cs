using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using MirelleAPI.Scripts.Builders;

namespace Builders;

/// <content>On the way to the next level the idle world changes in place. A launcher and a whirlix that also play there stay.</content>
public sealed partial class IdleBuilder
{
    private bool isRefreshing;

    /// <summary>Opens the idle screen, in place of the result of a win.</summary>
    public static void ShowIdleScreen()
    {
        GameEvents.CloseScreen.Raise(ScreenType.LevelCompleteScreen);
        GameEvents.OpenScreen.Raise(ScreenType.Idle);
        GameEvents.IdleSceneReady.Raise();
    }

    /// <summary>
    /// Brings the world of the current level, for somebody who covers the screen and shows it then. While it runs, further calls do nothing.
    /// </summary>
    public async Task RefreshForFunnelAdvanceContentAsync()
    {
        if (isRefreshing)
            return;

        isRefreshing = true;
        try
        {
            await LoadFunnelAdvanceContentAsync();
        }
        finally
        {
            isRefreshing = false;
        }
    }

    /// <summary>The same in sight. The idle screen opens in any case, and what fails is reported.</summary>
    public async Task RefreshForFunnelAdvanceAsync()
    {
        if (isRefreshing)
            return;

        try
        {
            await RefreshForFunnelAdvanceContentAsync();
        }
        catch (Exception exception)
        {
            if (exception is not OperationCanceledException)
                GameLog.Exception(exception, "IdleBuilder: RefreshForFunnelAdvanceAsync error");
        }

        ShowIdleScreen();
    }

    private async Task LoadFunnelAdvanceContentAsync()
    {
        ResetBuildCancellation();
        Progress.Reload();
        await BuildTerrain();
        if (!await Find<AsyncWhirlixBuilder>().ReapplyUpgradesAsync())
            await BuildWhirlix();

        await Find<LauncherVisualHost>().ShowCurrentLevelAsync();
        GameEvents.IsIdleWorldReady = true;
        // The last level has gone, and whoever covers the screen also covers what this may cost.
        World.FindFirst<ProjectBuilder>()?.ReleaseUnusedAssets();
    }
}
