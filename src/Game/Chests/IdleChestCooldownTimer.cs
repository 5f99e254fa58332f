using Game.Services;
using Scriptables;
using Tickwell;

namespace SpinnerChest;

/// <summary>The free chest of the idle screen comes back after a while, also while the game is closed.</summary>
public interface IIdleChestCooldownTimer
{
    /// <summary>It was started or the clocks have jumped.</summary>
    event Action? Changed;

    bool IsReady { get; }

    /// <summary>Zero when the chest is ready or its time has not begun.</summary>
    TimeSpan Remaining { get; }

    /// <summary>A player who has never seen the chest waits for it, too.</summary>
    void EnsureStarted();

    /// <summary>The chest has been taken.</summary>
    void Restart();
}

public sealed class IdleChestCooldownTimer : IIdleChestCooldownTimer, IDisposable
{
    private const string Key = "IdleChestReward";

    /// <summary>By so much a countdown may be longer than it should.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    private readonly GameSetttingsSO settings;

    public IdleChestCooldownTimer(GameSetttingsSO settings)
    {
        this.settings = settings;
        DebugTimeShift.TimeShifted += TellChanged;
    }

    public event Action? Changed;

    public bool IsReady => FindWatch() is { } watch && watch.IsExpired();

    public TimeSpan Remaining => FindWatch() is { } watch && !watch.IsExpired() ? watch.RemainingTime() : TimeSpan.Zero;

    public void Dispose() => DebugTimeShift.TimeShifted -= TellChanged;

    public void EnsureStarted()
    {
        if (FindWatch() is null)
            Restart();
    }

    public void Restart()
    {
        if (!Stopwatch.IsInitialized)
            return;

        Stopwatch.Create(Key, settings.GetIdleChestCooldown());
        TellChanged();
    }

    private void TellChanged() => Changed?.Invoke();

    /// <summary>A countdown that is far too long, since the maker has shortened it or the clock was set back, starts anew.</summary>
    private Watch? FindWatch()
    {
        if (!Stopwatch.IsInitialized || !Stopwatch.TryGet(Key, out var watch))
            return null;

        if (watch.RemainingTime() <= settings.GetIdleChestCooldown() + Tolerance)
            return watch;

        Restart();
        return Stopwatch.Get(Key);
    }
}
