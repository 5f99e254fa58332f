namespace SpinnerEnergySystem;

/// <summary>For those who measure energy and its return in seconds, or would rather be told than ask in each frame.</summary>
public sealed partial class SpinnerEnergyManager
{
    /// <summary>With <see cref="RemainingSeconds"/>, once it is known and after each change.</summary>
    public event Action<double>? EnergyChanged;

    /// <summary>The last energy was used.</summary>
    public event Action? OutOfEnergy;

    /// <summary>With <see cref="RegenRemainingSeconds"/>, once a second.</summary>
    public event Action<double>? RegenCountdownChanged;

    /// <summary>All energy in the unit in which it is saved.</summary>
    public double RemainingSeconds => stored * config.PerSegmentSeconds;

    /// <summary>Until the next one is back. All of the time when none is missing.</summary>
    public double RegenRemainingSeconds =>
        HasMissingSegments ? Math.Max(0, (timeToNext - SinceLastLook).TotalSeconds) : RegenDurationSeconds;

    public double RegenDurationSeconds => rules.RegenDuration.TotalSeconds;
}
