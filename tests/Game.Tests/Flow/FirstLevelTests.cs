using Engine.Preferences;
using Game.Core;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Tests.Flow;

/// <summary>The road of the game, from one run to the next and on to the next level, by mouse alone.</summary>
public sealed class FirstLevelTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>A player a run or two from the finish. With FROM_START=1 a new one begins, who needs some fifteen.</summary>
    private const string NearTheFinish = """{ "SlingUpgradeLevel11": "7", "CarUpgradeLevel11": "7", "IncomeUpgradeLevel11": "7" }""";

    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void A_run_pays_for_an_upgrade_that_wins_the_next_and_leads_to_another_level()
    {
        if (System.Environment.GetEnvironmentVariable("FROM_START") is null)
            data.Write("preferences.json", NearTheFinish);

        using var game = new RunningGame(data, selfPlay: true);
        game.RunToIdle();
        var (earned, spent) = (0.0, 0);
        GameEvents.UpgradePurchased += _ => spent++;
        CurrentWhirlix.Instance.RunEnded += run =>
        {
            earned += run.TotalGranted;
            output.WriteLine(FormattableString.Invariant(
                $"{game.World.Clock.Time:0} s: {run.Distance:0} m, {run.TotalGranted:0} coins, upgrade {spent}{(run.HasWon ? ", won" : "")}"));
        };

        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        Assert.Equal("1", game.World.Get<PreferenceStore>().GetString("runID"));
        game.RunUntil(() => RunningGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel() == 2);
        Assert.True(earned > 0 && spent > 0);
        game.RunUntil(() => !LastRunResult.Current.HasWon && LastRunResult.Current.Distance > 50);
    }
}
