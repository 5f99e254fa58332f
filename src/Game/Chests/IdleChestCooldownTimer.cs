using Game.Services;
using Scriptables;
using Tickwell;

namespace SpinnerChest;

/// <summary>The free chest of the idle screen comes back after a while, also while the game is closed.</summary>
public sealed class IdleChestCooldownTimer : IDisposable
{
    private const string Key = "IdleChestReward";

    /// <summary>By how much a countdown may be too long before it starts anew.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    private readonly GameSetttingsSO settings;

    public IdleChestCooldownTimer(GameSetttingsSO settings)
    {
        this.settings = settings;
        DebugTimeShift.AddTimeShiftedListener(Tell);
    }

    /// <summary>A countdown has begun, or jumped ahead for a test.</summary>
    public event Action? Changed;

    public bool IsReady => FindWatch() is { } watch && watch.IsExpired();

    /// <summary>Zero when the chest is ready. All of it while its time has not begun.</summary>
    public TimeSpan Remaining =>
        FindWatch() is not { } watch ? settings.GetIdleChestCooldown() : watch.IsExpired() ? TimeSpan.Zero : watch.RemainingTime();

    /// <summary>A player who has never seen the chest waits for it, too.</summary>
    public void EnsureStarted()
    {
        if (FindWatch() is null)
            Restart();
    }

    /// <summary>The chest has been taken.</summary>
    public void Restart()
    {
        if (!Stopwatch.IsInitialized)
            return;

        Stopwatch.Create(Key, settings.GetIdleChestCooldown());
        Tell();
    }

    public void Dispose() => DebugTimeShift.RemoveTimeShiftedListener(Tell);

    private void Tell() => Changed.Raise();

    /// <summary>A countdown that is far too long, since the maker has shortened it, starts anew.</summary>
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
