using Game.Economy;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>Turns the end of a run into coins, which reach the wallet once, when the player has seen them.</summary>
public interface IRunEndRewardCoordinator
{
    void OnRunEnded(WhirlixController whirlix);

    /// <summary>Does nothing before a run has ended, and nothing the second time.</summary>
    void CreditRewards();
}

public sealed class RunEndRewardCoordinator(GameSetttingsSO settings, ILevelSettingsProvider income) : IRunEndRewardCoordinator
{
    /// <summary>Rewards carry one percent more than the designers' rate.</summary>
    private const float Extra = 1.01f;

    private bool isOpen;

    public void OnRunEnded(WhirlixController whirlix)
    {
        var distance = LastRunResult.HasFailInfo ? LastRunResult.Distance : whirlix.DistanceSinceLaunch;
        var coins = MathF.Max(0, distance) * (double)MathF.Max(0, settings.SpinnerStopSoftCurrencyPerPathMeter)
            * income.CurrentIncomeMultiplier() * Extra;
        LastRunResult.SetRunReward(coins, coins);

        var air = (double)(LastRunResult.AirSeconds * settings.GetAirBonusSoftCurrencyPerSecond());
        LastRunResult.SetAirBonus(air, air);
        isOpen = true;
    }

    public void CreditRewards()
    {
        if (!isOpen)
            return;

        isOpen = false;
        if (LastRunResult.TotalGranted > 0)
            GameEvents.AddMoney.Raise(LastRunResult.TotalGranted);
    }
}
