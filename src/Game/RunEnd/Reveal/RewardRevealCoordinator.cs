using Engine.Motion;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>
/// Counts the rows of a reward up, and their sum with them, so that it never runs ahead. It goes on while the game stands still, or its
/// sound would never end.
/// </summary>
public sealed class RewardRevealCoordinator(GameWorld world, RewardRevealCountUpSettings settings)
{
    private Tween? playing;

    /// <summary>Null where a single row says it all.</summary>
    public CountedAmount? Total { get; init; }

    public bool IsHurried { get; private set; }

    /// <summary>Coins are heard and felt while they count.</summary>
    public bool CountsCoins { get; init; }

    /// <summary>For players in haste: whatever counts is at its end at once, from now on.</summary>
    public void Hurry()
    {
        IsHurried = true;
        playing?.Kill(complete: true);
    }

    /// <summary>What comes now was worth waiting for, however hasty the player has been before.</summary>
    public void TakeTime() => IsHurried = false;

    /// <summary>Plays something between the counts, to its end or until the player is in haste.</summary>
    public Task Play(Tween tween, CancellationToken cancellation)
    {
        playing?.Kill();
        playing = tween;
        if (IsHurried)
            tween.Kill(complete: true);

        return tween.WaitForEnd(cancellation);
    }

    /// <summary>One row after the other, from nothing to their base amounts.</summary>
    public async Task RevealRows(IReadOnlyList<RewardRevealStep> rows, CancellationToken cancellation)
    {
        playing?.Kill();
        foreach (var row in rows)
        {
            row.Amount.MakeRoomFor(row.BaseAmount);
            row.Amount.Show(0);
        }

        Total?.MakeRoomFor(rows.Sum(static row => row.BaseAmount));
        Total?.Show(0);
        await world.Tasks.Delay(settings.RevealStartDelay, ClockKind.Unscaled, cancellation);
        using var feedback = StartFeedback(rows);
        foreach (var row in rows.Where(static row => row.BaseAmount > 0))
            await Count(rows, counted => counted == row ? row.BaseAmount : counted.Amount.Value, cancellation);

        Sum(rows).Finish();
    }

    /// <summary>All rows at once, from their base amounts to what becomes of them.</summary>
    public async Task Raise(IReadOnlyList<RewardRevealStep> rows, CancellationToken cancellation)
    {
        foreach (var row in rows)
        {
            row.Amount.MakeRoomFor(row.FinalAmount);
            row.Amount.Show(row.BaseAmount);
        }

        Total?.MakeRoomFor(rows.Sum(static row => row.FinalAmount));
        Sum(rows).Punch();
        using var feedback = StartFeedback(rows);
        await Count(rows, static row => row.FinalAmount, cancellation);
        Sum(rows).Finish();
    }

    /// <summary>Nothing is heard of what counts in no time.</summary>
    private LevelEndFeedback? StartFeedback(IReadOnlyList<RewardRevealStep> rows) =>
        CountsCoins && !IsHurried && rows.Any(static row => row.BaseAmount > 0) ? new LevelEndFeedback() : null;

    private CountedAmount Sum(IReadOnlyList<RewardRevealStep> rows) => Total ?? rows[^1].Amount;

    private Task Count(IReadOnlyList<RewardRevealStep> rows, Func<RewardRevealStep, double> target, CancellationToken cancellation)
    {
        var ways = rows.Select(row => (row.Amount, From: row.Amount.Value, To: target(row))).ToArray();
        return Play(world.Get<Tweens>().Value(0, 1, settings.CountUpDuration, Show).WithEase(settings.CountUpEase).Unscaled(), cancellation);

        void Show(float share)
        {
            var sum = 0.0;
            foreach (var (amount, from, to) in ways)
            {
                amount.Show(double.Lerp(from, to, share), sum);
                sum += amount.Value;
            }

            Total?.Show(sum);
        }
    }
}
