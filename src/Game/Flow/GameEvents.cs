using Builders;

namespace Game.Core;

public static partial class GameEvents
{
    // The scene loader is older than these, and hears of them as soon as there are any.

    public static Action<BuilderManager>? BuilderManagerRegistered;
    public static Action<ModeSwitcher>? ModeSwitcherRegistered;
    public static Action<IdleModeStarter>? IdleModeStarterRegistered;
}
