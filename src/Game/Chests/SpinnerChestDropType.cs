/*
 * Names the origin that SpinnerChestManager.AddChests writes to the log; the saved queue holds
 * chest types alone.
 */
namespace SpinnerChest;

/// <summary>Where a chest came from.</summary>
public enum SpinnerChestDropType
{
    Idle = 0,
    Shop = 1,
    Garage = 2,
    Debugger = 4,
    Race = 5,
    Quest = 6,
    RivRace = 13,
    TimeRace = 14,
    DriverReward = 16,
    SevenDayChallenge = 17,
    None = 99,
}
