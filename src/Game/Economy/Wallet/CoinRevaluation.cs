using Engine.Content;
using QuarletSDK.ParameterSystem;

namespace Game.Economy;

/// <summary>
/// Lets a balance buy as much as before when coins and prices of its level have grown since it was counted, as for whoever comes from an earlier
/// version in the midst of a level.
/// </summary>
public sealed class CoinRevaluation : IDisposable
{
    private readonly Currency coins;
    private readonly GenericParameter<double> counted;
    private readonly ILevelSettingsProvider level;
    private readonly SettingsStore? files;

    /// <param name="counted">The factor of the level when its coins were counted. Each level has its own, like the coins.</param>
    public CoinRevaluation(
        CurrencyWallet wallet, [Inject("CoinFactor")] GenericParameter<double> counted, ILevelSettingsProvider level, SettingsStore? files = null)
    {
        (coins, this.counted, this.level, this.files) = (wallet.Coins, counted, level, files);
        GameEvents.ReloadLevelData += Follow;
        files?.Changed += Follow;
    }

    public void Dispose()
    {
        GameEvents.ReloadLevelData -= Follow;
        files?.Changed -= Follow;
    }

    private void Follow()
    {
        var (before, now) = (counted.Value, level.CoinFactor);
        if (before == now)
            return;

        using var together = SaveStore.ChangeTogether();
        counted.Value = now;
        coins.Add(RewardAmounts.InWholeCoins(coins.Balance * now / before) - coins.Balance);
    }
}
