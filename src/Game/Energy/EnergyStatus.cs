using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>The player's energy as displays show it.</summary>
/// <param name="IsActive">Launches cost energy.</param>
/// <param name="IsEmpty">There is none for a launch. What has just been bought is there before it lands and enters the count.</param>
/// <param name="SecondsToNext">Null when none is missing.</param>
public readonly record struct EnergyStatus(bool IsActive, bool IsEmpty, int Count, int Maximum, int? SecondsToNext)
{
    /// <summary>The time to the next one; empty when none is missing.</summary>
    public string Clock => SecondsToNext is { } seconds ? GameUtility.FormatClock(TimeSpan.FromSeconds(seconds)) : "";
}
