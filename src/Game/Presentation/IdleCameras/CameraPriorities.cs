using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Of the virtual cameras; the highest is seen. Those of the waiting launcher are in <see cref="IdleCameraSettings"/>.</summary>
public static class CameraPriorities
{
    public const int Off = 0;
    public const int UpgradeFocus = 30;
    public const int Chest = 40;

    /// <summary>Of a run that is not seen from behind the whirlix.</summary>
    public const int Run = 50;
}
