namespace Game.Flow;

/// <summary>Lets the game stand still while there is no connection. Screens go on.</summary>
public sealed class GameTimePauseService : Component
{
    protected override void OnEnabled()
    {
        GameEvents.ConnectionLost += Pause;
        GameEvents.ConnectionRestored += Resume;
    }

    protected override void OnDisabled()
    {
        GameEvents.ConnectionLost -= Pause;
        GameEvents.ConnectionRestored -= Resume;
    }

    private void Pause() => World.Clock.TimeScale = 0;

    private void Resume() => World.Clock.TimeScale = 1;
}
