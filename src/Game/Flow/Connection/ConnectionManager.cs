using Engine.Platform;
using UI.Screens;

namespace Game.Flow;

/// <summary>
/// Knows whether the game is online. When the connection is lost it tells the hub and covers the game with the connection
/// screen; both end when a probe succeeds.
/// </summary>
public sealed class ConnectionManager : Component
{
    private const double PollSeconds = 4;

    /// <summary>At the start the loading bar already tells the player to wait, so the connection screen comes late.</summary>
    private const float BootOverlayFromProgress = 0.92f;
    private const double BootOverlayAfterSeconds = 20;

    private bool isOnline;
    private bool hasToldLoss;
    private Task? waitForBootOverlay;
    private SceneObject? bootOverlay;

    static ConnectionManager() => StaticState.OnReset(static () => Instance = null);

    public static ConnectionManager? Instance { get => field.OrNull(); private set; }

    public required InternetProbe Probe { get; init; }

    public bool HasCompletedInitialProbe { get; private set; }

    public bool IsOnlineAfterProbe => HasCompletedInitialProbe && isOnline;

    private static bool IsConnectionScreenOpen =>
        GameEvents.CurrentPopup == ScreenType.Connection || GameEvents.IsScreenOpen?.Invoke(ScreenType.Connection) == true;

    /// <summary>Looks at once instead of at the next poll.</summary>
    public void TryConnect() => Check().Forget("Looking for a connection");

    protected override void OnCreated()
    {
        Instance = this;
        Poll().Forget("Watching the connection");
    }

    protected override void OnEnabled()
    {
        GameEvents.RetryConnection += TryConnect;
        GameEvents.ScreenChanged += KeepCovered;
    }

    protected override void OnDisabled()
    {
        GameEvents.RetryConnection -= TryConnect;
        GameEvents.ScreenChanged -= KeepCovered;
    }

    protected override void OnDestroyed() => bootOverlay.OrNull()?.Destroy();

    private async Task Poll()
    {
        while (true)
        {
            await Check();
            await World.Tasks.Delay(PollSeconds, ClockKind.Real, DestroyToken);
        }
    }

    private async Task Check()
    {
        var answered = await Probe.ProbeAsync();
        DestroyToken.ThrowIfCancellationRequested();
        HasCompletedInitialProbe = true;
        if (answered)
            OnSuccess();
        else
            OnFailure();
    }

    private void OnSuccess()
    {
        if (isOnline)
            return;

        (isOnline, hasToldLoss) = (true, false);
        bootOverlay.OrNull()?.Destroy();
        if (IsConnectionScreenOpen)
            GameEvents.CloseScreen.Raise(ScreenType.Connection);

        GameEvents.ConnectionRestored.Raise();
    }

    private void OnFailure()
    {
        isOnline = false;
        if (!hasToldLoss)
        {
            hasToldLoss = true;
            GameEvents.ConnectionLost.Raise();
        }

        Cover();
    }

    /// <summary>Another screen that opens must not uncover the game.</summary>
    private void KeepCovered(ScreenType opened)
    {
        if (HasCompletedInitialProbe && !isOnline)
            Cover();
    }

    private void Cover()
    {
        if (IsConnectionScreenOpen)
            return;

        GameEvents.OpenScreen.Raise(ScreenType.Connection);
        if (IsConnectionScreenOpen)
            bootOverlay.OrNull()?.Destroy();
        else if (waitForBootOverlay is null or { IsCompleted: true } && !bootOverlay.Exists())
            (waitForBootOverlay = ShowBootOverlay()).Forget("Showing that there is no connection");
    }

    /// <summary>Before there is a screen loader, the screen stands alone.</summary>
    private async Task ShowBootOverlay()
    {
        var latest = World.Clock.RealTime + BootOverlayAfterSeconds;
        await World.Tasks.Until(
            () => isOnline || World.Clock.RealTime >= latest || LoadingScreenController.ActiveInstance?.DisplayProgress >= BootOverlayFromProgress,
            DestroyToken);
        if (isOnline || IsConnectionScreenOpen)
            return;

        bootOverlay = new SceneObject("BootConnectionOverlay", World.Scenes.Persistent, active: false);
        new ConnectionScreenTemplate().Build(bootOverlay);
        bootOverlay.IsActiveSelf = true;
    }
}
