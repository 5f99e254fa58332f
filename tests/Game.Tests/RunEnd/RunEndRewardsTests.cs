using System.Numerics;
using Game.Core;
using Game.Economy;
using GameData;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.RunEnd;

[Collection("Static game state")]
public sealed class RunEndRewardsTests : IDisposable
{
    private double paid;

    public RunEndRewardsTests()
    {
        GameEvents.Reset();
        GameEvents.AddMoney += amount => paid += amount;
        LastRunResult.ClearAll();
    }

    public void Dispose()
    {
        GameEvents.Reset();
        LastRunResult.ClearAll();
    }

    [Fact]
    public void A_run_is_paid_once_by_distance_income_and_air_time()
    {
        var settings = new LevelSettingsSO { IncomeSettings = [new IncomeSettings(1, 10, 1, 2)] };
        var funnel = new SpinnerFunnelService(settings, new IntParameter(1));
        var stats = new WhirlixStatsProvider(settings, funnel, new IntParameter(), new IntParameter(), new IntParameter(1));
        var rewards = new RunEndRewardCoordinator(
            new GameSetttingsSO { SpinnerStopSoftCurrencyPerPathMeter = 0.5f }, new LevelSettingsProvider(settings, stats));
        rewards.CreditRewards();
        Assert.Equal(0, paid);

        // The fail point counts, not where the whirlix went on to.
        LastRunResult.RecordFail(Vector3.Zero, Vector3.UnitZ, 250, new RunFail(null, CoastThrough: true, 0));
        LastRunResult.SetAirSeconds(3);
        rewards.OnRunEnded(new WhirlixController());
        rewards.CreditRewards();
        rewards.CreditRewards();

        Assert.Equal(252.5 + 3, paid, 1e-3);
    }
}
