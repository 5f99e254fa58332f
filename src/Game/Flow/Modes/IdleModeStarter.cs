namespace Builders;

/// <summary>Leads to the idle world behind a cover. The scene loader asks it when no <see cref="ModeSwitcher"/> has come forward.</summary>
public sealed class IdleModeStarter : Component
{
    public void StartIdleMode() =>
        World.FindFirst<ModeSwitcher>()?.SwitchModeAsync(GameMode.Idle, transition: true).Forget("The way to the idle world");

    protected override void OnCreated() => GameEvents.IdleModeStarterRegistered.Raise(this);
}
