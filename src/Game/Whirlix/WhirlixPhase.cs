namespace Kestrun.Whirlix;

public enum WhirlixPhase
{
    /// <summary>On the launcher, ready to be pulled.</summary>
    Attached = 0,

    /// <summary>A run is on.</summary>
    Spinning = 1,

    /// <summary>The run ended by coming to rest, failing or breaking apart.</summary>
    Stopped = 2,

    /// <summary>Shown on the idle screen between runs.</summary>
    Upgrade = 3,

    /// <summary>The run reached the level's distance. The whirlix rolls on.</summary>
    Win = 4,
}

public static class WhirlixPhases
{
    /// <summary>Whether physics moves the whirlix: during a run, and after a win.</summary>
    public static bool IsMoving(this WhirlixPhase phase) => phase is WhirlixPhase.Spinning or WhirlixPhase.Win;
}
