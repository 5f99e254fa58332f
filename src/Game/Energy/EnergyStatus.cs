using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>The player's energy as displays show it.</summary>
/// <param name="IsActive">Launches cost energy.</param>
/// <param name="SecondsToNext">Null when none is missing.</param>
/// <param name="IsOut">The player has to wait. Energy that still flies has ended that.</param>
public readonly record struct EnergyStatus(bool IsActive, int Count, int Maximum, int? SecondsToNext, bool IsOut = false)
{
    /// <summary>The time to the next one; empty when none is missing.</summary>
    public string Clock => SecondsToNext is { } seconds ? GameUtility.FormatClock(TimeSpan.FromSeconds(seconds)) : "";
}
