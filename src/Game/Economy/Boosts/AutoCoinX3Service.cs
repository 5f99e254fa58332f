using IAP;
using Tickwell;

namespace Game.Economy;

/// <summary>For some hours, coins from runs and chests count threefold.</summary>
public interface IAutoCoinX3Service
{
    bool IsActive { get; }

    /// <summary>Zero while it isn't active.</summary>
    TimeSpan RemainingTime { get; }

    /// <summary>Starts the time afresh; it never adds to what is left.</summary>
    void Activate(TimeSpan duration);

    /// <summary>How long a reward lasts: as many hours as its quantity.</summary>
    TimeSpan DurationFor(IAPRewardMap reward);

    /// <summary>What a reward gives now.</summary>
    double ApplyMultiplier(double amount, SoftCurrencyGrantContext context);
}

/// <remarks>The countdown keeps itself, also while the game doesn't run.</remarks>
public sealed class AutoCoinX3Service : IAutoCoinX3Service
{
    public const int Factor = 3;

    private const string Key = "autocoinx3";

    private static readonly TimeSpan UsualDuration = TimeSpan.FromHours(24);

    private bool hasWarned;

    public bool IsActive => RemainingTime > TimeSpan.Zero;

    public TimeSpan RemainingTime =>
        Stopwatch.IsInitialized && Stopwatch.TryGet(Key, out var watch) && !watch.IsExpired() ? watch.RemainingTime() : TimeSpan.Zero;

    public void Activate(TimeSpan duration)
    {
        Stopwatch.Create(Key, duration > TimeSpan.Zero ? duration : UsualDuration);
        GameEvents.AutoCoinX3Activated.Raise();
    }

    public TimeSpan DurationFor(IAPRewardMap reward)
    {
        if (reward.Quantity is > 0 and < double.PositiveInfinity)
            return TimeSpan.FromHours(reward.Quantity);

        // The shop asks whenever it is shown.
        if (!hasWarned)
            GameLog.Warning($"AutoCoinX3 reward quantity is invalid ({reward.Quantity}). Using {UsualDuration.TotalHours}h fallback.");

        hasWarned = true;
        return UsualDuration;
    }

    public double ApplyMultiplier(double amount, SoftCurrencyGrantContext context) =>
        amount > 0 && context != SoftCurrencyGrantContext.General && IsActive ? amount * Factor : amount;
}
