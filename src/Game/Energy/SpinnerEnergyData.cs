using System.Text.Json.Serialization;

namespace SpinnerEnergySystem;

/// <summary>The player's energy at some moment.</summary>
[SavedRecord("SpinnerEnergySystem.SpinnerEnergyData", FormerName = "EnergySystem.EnergyData")]
public sealed record SpinnerEnergyData
{
    /// <summary>All energy, in seconds of <see cref="PerSegmentSeconds"/>.</summary>
    [JsonPropertyName("remainingConsumptionSeconds")]
    public double Stored { get; init; }

    /// <summary>So many were one energy by the settings of that time. 0 in records of older games.</summary>
    [JsonPropertyName("perSegmentSeconds")]
    public double PerSegmentSeconds { get; init; }

    [JsonPropertyName("regenRemainingSeconds")]
    public double SecondsToNext { get; init; }

    /// <summary>The moment, in UTC.</summary>
    public DateTime LastOnlineTime { get; init; }

    /// <summary>Launches had begun to cost energy, and the player had got all of it.</summary>
    [JsonPropertyName("activationFullGranted")]
    public bool IsActivated { get; init; }
}
