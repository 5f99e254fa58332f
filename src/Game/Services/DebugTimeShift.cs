using BrenvicV3;
using OstrandSDK;

namespace Game.Services;

/// <summary>Lets developers see what the game does tomorrow: all its clocks jump ahead together.</summary>
public static class DebugTimeShift
{
    /// <summary>Adds its buttons to the debug console.</summary>
    public static void Register()
    {
        Add("Week", TimeSpan.FromDays(7));
        Add("Day", TimeSpan.FromDays(1));
        Add("Hour", TimeSpan.FromHours(1));
        Add("Minutes", TimeSpan.FromMinutes(1));
        Add("Seconds", TimeSpan.FromSeconds(1));
        BrenvicAPI.AddDebugInfo("OstrandFetch", static () => Ostrand.TimeFetchedFromServer.ToString());

        static void Add(string name, TimeSpan time) => BrenvicAPI.AddDebugMethod($"Add {name}", () => ShiftTime(time));
    }

    public static void ShiftTime(TimeSpan time)
    {
        if (Ostrand.IsInitialized && time > TimeSpan.Zero)
            Ostrand.Add(time);
    }
}
