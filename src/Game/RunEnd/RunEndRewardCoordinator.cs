/*
 * Works out what a finished run has earned, and pays it in a separate step. OnRunEnded pays
 * nothing: it returns a copy of the result with all amounts filled in. CreditRewards takes such a
 * result, raises the coin and diamond events from it, and after a win outside a trial starts the
 * advance to the next level. So the result must have gone through OnRunEnded first.
 */
using Game.Economy;
using Game.Levels;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.RunEnd;

/// <inheritdoc cref="IRunEndRewardCoordinator"/>
public sealed class RunEndRewardCoordinator(
    GameSetttingsSO settings,
    ILevelSettingsProvider income,
    ISoftCurrencyGrantService coins,
    IRunStatChannels? airTime = null,
    IRunDiamondCounter? diamonds = null,
    IMaxDistanceTracker? distance = null,
    ILevelRunCompletionProvider? completion = null,
    LevelAdvanceCoordinator? levels = null) : IRunEndRewardCoordinator
{
    /// <summary>Rewards carry one percent more than the designers' rate.</summary>
    private const double Extra = 1.01;

    public RunResult OnRunEnded(RunResult run)
    {
        // The episode is closed before its seconds are read below.
        airTime?.EndEpisode();
        // The tracker may return another result, so the rewards below must use that one.
        run = distance?.RecordRunEnd(run) ?? run;
        var airSeconds = airTime?.RewardableSeconds ?? 0;
        var forDistance = coins.Compute(RewardFor(run.Distance), SoftCurrencyGrantContext.RunEnd);
        var forAir = coins.Compute(RewardForAir(airSeconds), SoftCurrencyGrantContext.RunEnd);
        return run with
        {
            HasWonGame = run.HasWon && levels?.IsAtLastLevel == true,
            RunRewardBase = forDistance.BaseAmount,
            RunRewardGranted = forDistance.GrantedAmount,
            AirBonusBase = forAir.BaseAmount,
            AirBonusGranted = forAir.GrantedAmount,
            AirSeconds = airSeconds,
            IsTripled = forDistance.IsTripled || forAir.IsTripled,
            RunDiamonds = diamonds?.Count ?? 0,
            RunCoins = diamonds?.Coins ?? 0,
            WinBonusHardCurrency = run.HasWon ? settings.WinDiamonds : 0,
        };
    }

    public void CreditRewards(RunResult result)
    {
        HeldEarnings.Hold(result);
        using (SaveStore.ChangeTogether())
        {
            // Coins first: they belong to the level where they were earned.
            if (result.TotalGranted > 0)
                GameEvents.AddMoney.Raise(result.TotalGranted);

            if (result.HasWon)
                CreditWin(result);
        }

        // Comes after the block above, so that the coins and the win are written together.
        SaveStore.WriteNow();
    }

    private void CreditWin(RunResult result)
    {
        GameEvents.AddGold.Raise(result.WinBonusHardCurrency);
        // A trial pays the diamonds, but completes no level.
        if (settings.IsTrial)
            return;

        completion?.MarkCompleted();
        levels?.TryBeginAdvance();
    }

    /// <summary>
    /// 200 metres at a rate of 0.5, with a multiplier of 2 and a coin factor of 1, give 200 * 0.5 *
    /// 2 * 1.01 = 202. A negative rate counts as 0.
    /// </summary>
    private double RewardFor(float metres) =>
        metres * (double)MathF.Max(0, settings.SpinnerStopSoftCurrencyPerPathMeter) * income.CurrentIncomeMultiplier() * Extra * income.CoinFactor;

    /// <summary>
    /// Neither the income multiplier nor the extra percent applies here.
    /// </summary>
    private double RewardForAir(float seconds) => seconds * settings.GetAirBonusSoftCurrencyPerSecond() * income.CoinFactor;
}
