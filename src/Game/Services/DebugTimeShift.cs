using OstrandSDK;

namespace Game.Services;

/// <summary>Lets developers see what the game does tomorrow: all its clocks jump ahead together.</summary>
public static class DebugTimeShift
{
    public static void ShiftTime(TimeSpan time)
    {
        if (Ostrand.IsInitialized && time > TimeSpan.Zero)
            Ostrand.Add(time);
    }
}
