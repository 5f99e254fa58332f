using BrenvicV3;
using Engine.Platform;
using OstrandSDK;

namespace Game.Services;

/// <summary>Lets developers see what the game does tomorrow: all its clocks jump ahead together.</summary>
public static class DebugTimeShift
{
    private static Action? timeShifted;

    static DebugTimeShift() => StaticState.OnReset(static () => timeShifted = null);

    /// <summary>For those who would otherwise notice only later that the time has jumped.</summary>
    public static void AddTimeShiftedListener(Action listener) => timeShifted += listener;

    public static void RemoveTimeShiftedListener(Action listener) => timeShifted -= listener;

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
        if (!Ostrand.IsInitialized || time <= TimeSpan.Zero)
            return;

        Ostrand.Add(time);
        timeShifted.Raise();
    }
}
