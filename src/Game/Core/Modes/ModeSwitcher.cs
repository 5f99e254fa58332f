namespace Builders;

/// <summary>Changes the game mode, one switch at a time.</summary>
public sealed class ModeSwitcher : Component
{
    public required BuilderManager Manager { get; init; }

    public bool IsSwitching { get; private set; }

    /// <summary>Does nothing while another switch runs.</summary>
    public async Task SwitchModeAsync(GameMode target)
    {
        if (IsSwitching)
            return;

        IsSwitching = true;
        try
        {
            await Manager.SwitchModeAsync(target, DestroyToken);
        }
        finally
        {
            IsSwitching = false;
        }
    }
}
