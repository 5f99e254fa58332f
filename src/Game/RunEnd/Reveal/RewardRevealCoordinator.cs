using Engine.Motion;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>
/// Counts the rows of a reward up, and their sum with them, so that it never runs ahead. It goes on while the game stands still, or its
/// sound would never end.
/// </summary>
public sealed class RewardRevealCoordinator(GameWorld world, RewardRevealCountUpSettings settings)
{
    private Tween? count;

    /// <summary>Null where a single row says it all.</summary>
    public CountedAmount? Total { get; init; }

    public bool IsHurried { get; private set; }

    /// <summary>For players in haste: whatever counts is at its end at once, from now on.</summary>
    public void Hurry()
    {
        IsHurried = true;
        count?.Kill(complete: true);
    }

    /// <summary>One row after the other, from nothing to their base amounts.</summary>
    public async Task RevealRows(IReadOnlyList<RewardRevealStep> rows, CancellationToken cancellation)
    {
        count?.Kill();
        foreach (var row in rows)
        {
            row.Amount.MakeRoomFor(row.BaseAmount);
            row.Amount.Show(0);
        }

        Total?.MakeRoomFor(rows.Sum(static row => row.BaseAmount));
        Total?.Show(0);
        await world.Tasks.Delay(settings.RevealStartDelay, ClockKind.Unscaled, cancellation);
        foreach (var row in rows.Where(static row => row.BaseAmount > 0))
            await Count(rows, counted => counted == row ? row.BaseAmount : counted.Amount.Value, cancellation);

        (Total ?? rows[^1].Amount).Finish();
    }

    /// <summary>All rows at once, from their base amounts to what becomes of them.</summary>
    public Task Raise(IReadOnlyList<RewardRevealStep> rows, Func<RewardRevealStep, double> target, CancellationToken cancellation)
    {
        foreach (var row in rows)
        {
            row.Amount.MakeRoomFor(target(row));
            row.Amount.Show(row.BaseAmount);
        }

        Total?.MakeRoomFor(rows.Sum(target));
        return Count(rows, target, cancellation);
    }

    private Task Count(IReadOnlyList<RewardRevealStep> rows, Func<RewardRevealStep, double> target, CancellationToken cancellation)
    {
        var ways = rows.Select(row => (row.Amount, From: row.Amount.Value, To: target(row))).ToArray();
        count?.Kill();
        count = world.Get<Tweens>().Value(0, 1, settings.CountUpDuration, Show).WithEase(settings.CountUpEase).Unscaled();
        if (IsHurried)
            count.Kill(complete: true);

        return count.WaitForEnd(cancellation);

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
