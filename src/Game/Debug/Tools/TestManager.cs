using Engine.Preferences;
using Game.Economy;

namespace Game.Debug.Tools;

/// <summary>
/// The "AutoBot": buys one upgrade of each kind, each as soon as the player has the coins for it and sees its card, and measures how long they
/// have to play for that. Somebody else plays meanwhile, by hand or <see cref="SelfPlay"/>. What it has reached outlives the program.
/// </summary>
public sealed class TestManager : IDisposable
{
    private const string NextKey = "TestUpgradeId";
    private const string SecondsKey = "TestTaskElapsedSeconds";

    private static readonly (ThreeButtonUpgradeType Upgrade, TestUpgradeTypes Card)[] Order =
    [
        (ThreeButtonUpgradeType.LAUNCHER, TestUpgradeTypes.Sling),
        (ThreeButtonUpgradeType.SPINNER, TestUpgradeTypes.TopSpeed),
        (ThreeButtonUpgradeType.INCOME, TestUpgradeTypes.Acceleration),
    ];

    private readonly GameWorld world;
    private readonly PreferenceStore preferences;
    private readonly UpgradeSales sales;
    private readonly Dictionary<TestUpgradeTypes, double> prices = [];
    private CancellationTokenSource? run;

    public TestManager(GameWorld world, PreferenceStore preferences, UpgradeSales sales)
    {
        (this.world, this.preferences, this.sales) = (world, preferences, sales);
        GameEvents.DebugUpgradeApplied += LogPrice;
    }

    /// <summary>Place of the next purchase among the kinds; behind the last once all are made.</summary>
    public int CurrentUpgradeId
    {
        get => preferences.GetInt(NextKey);
        private set => preferences.SetInt(NextKey, value);
    }

    /// <summary>Game time while it was active.</summary>
    public TimeSpan Elapsed => TimeSpan.FromSeconds(preferences.GetFloat(SecondsKey));

    /// <summary>Begins from the first purchase.</summary>
    public void ActivateAutoBotWithReset()
    {
        CurrentUpgradeId = 0;
        preferences.SetFloat(SecondsKey, 0);
        ActivateAutoBotWithoutReset();
    }

    /// <summary>Goes on where it stopped.</summary>
    public void ActivateAutoBotWithoutReset()
    {
        DeactivateAutoBot();
        run = new CancellationTokenSource();
        BuyAllAsync(run.Token).Forget("The bot that buys upgrades");
    }

    public void DeactivateAutoBot()
    {
        run?.Cancel();
        run?.Dispose();
        run = null;
    }

    public void LogCurrentUpgradeId() => GameLog.Info($"TargetId => {CurrentUpgradeId} => {Elapsed}");

    public void Dispose()
    {
        GameEvents.DebugUpgradeApplied -= LogPrice;
        DeactivateAutoBot();
    }

    /// <summary>So that one can compare how prices grow with how long players need for them.</summary>
    private void LogPrice(TestUpgradeTypes upgrade, double price)
    {
        // Cards tell it with each coin.
        if (prices.GetValueOrDefault(upgrade) == price)
            return;

        prices[upgrade] = price;
        GameLog.Info($"{upgrade} => {price} => {Elapsed}");
    }

    private async Task BuyAllAsync(CancellationToken cancellation)
    {
        // After some hours a frame is too short to be added to the saved number.
        var seconds = Elapsed.TotalSeconds;
        while (CurrentUpgradeId < Order.Length)
        {
            await world.Tasks.NextFrame(cancellation);
            seconds += world.Clock.Delta;
            preferences.SetFloat(SecondsKey, (float)seconds);
            BuyNext();
        }

        if (Order.All(next => sales.IsComplete(next.Upgrade)))
            GameLog.Info($"UpgradesMaxed => {Elapsed}");

        GameLog.Info($"Finished => {Elapsed}");
    }

    /// <summary>Where there is a card to press. What has no further level is left out, or it would wait forever.</summary>
    private void BuyNext()
    {
        var (upgrade, card) = Order[CurrentUpgradeId];
        var level = sales.LevelOf(upgrade);
        if (sales.CanBuy(upgrade))
            GameEvents.DebugUpgradeRequested.Raise(card);

        if (sales.LevelOf(upgrade) > level || sales.IsComplete(upgrade))
            CurrentUpgradeId++;
    }
}
