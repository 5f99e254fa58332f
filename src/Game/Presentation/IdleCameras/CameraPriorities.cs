namespace Kestrun.Whirlix;

/// <summary>Of the virtual cameras; the highest is seen.</summary>
public static class CameraPriorities
{
    public const int Off = 0;
    public const int Standby = 5;
    public const int PreLaunch = 20;
    public const int Upgrade = 25;
    public const int UpgradeFocus = 30;
    public const int Chest = 40;

    /// <summary>Of a run that is not seen from behind the whirlix.</summary>
    public const int Run = 50;
}
