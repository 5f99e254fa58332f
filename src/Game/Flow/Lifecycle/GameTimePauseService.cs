using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>Lets the game stand still while there is no connection, and a run while a popup covers it. Screens go on.</summary>
public sealed class GameTimePauseService : Component
{
    private bool isOffline;
    private bool isStill;

    /// <summary>The end of a run goes its way, or its result would wait for ever.</summary>
    private static bool IsRunCovered => IdleScreenInputGate.IsSuspendedByPopup && CurrentWhirlix.Instance.Controller is { IsSpinning: true };

    protected override void OnEnabled()
    {
        GameEvents.ConnectionLost += OnConnectionLost;
        GameEvents.ConnectionRestored += OnConnectionRestored;
        GameEvents.ScreenChanged += OnScreenChanged;
        CurrentWhirlix.Instance.PhaseChanged += OnPhaseChanged;
    }

    protected override void OnDisabled()
    {
        GameEvents.ConnectionLost -= OnConnectionLost;
        GameEvents.ConnectionRestored -= OnConnectionRestored;
        GameEvents.ScreenChanged -= OnScreenChanged;
        CurrentWhirlix.Instance.PhaseChanged -= OnPhaseChanged;
    }

    private void OnConnectionLost()
    {
        isOffline = true;
        Apply();
    }

    private void OnConnectionRestored()
    {
        isOffline = false;
        Apply();
    }

    private void OnScreenChanged(ScreenType screen) => Apply();

    private void OnPhaseChanged(WhirlixPhase phase) => Apply();

    /// <summary>Others may have slowed the game down or hurry it, and go on with that.</summary>
    private void Apply()
    {
        if (isStill == (isOffline || IsRunCovered))
            return;

        isStill = !isStill;
        World.Clock.TimeScale = isStill ? 0 : 1;
    }
}
