/*
 * Turns events of the game and the wallet into progress of quests. The constructor subscribes the
 * handlers, which pick a ProgressType and pass an amount to SpinnerQuestProgressService. That
 * stores it and raises ProgressChanged. Most amounts are added up, while a speed only replaces a
 * lower one. Dispose ends the subscriptions.
 */
using Game.Economy;

namespace QuestSystem;

/// <summary>Says what counts for quests. Each of its methods is named after the progress that it makes.</summary>
public sealed class SpinnerQuestProgressEventRouter : IDisposable
{
    private readonly SpinnerQuestProgressService progress;
    private readonly CurrencyWallet wallet;
    /// <summary>
    /// Without one the factor is 1. With a factor of 4, 200 spent coins count as 50.
    /// </summary>
    private readonly ILevelSettingsProvider? level;

    public SpinnerQuestProgressEventRouter(SpinnerQuestProgressService progress, CurrencyWallet wallet, ILevelSettingsProvider? level = null)
    {
        (this.progress, this.wallet, this.level) = (progress, wallet, level);
        // Every subscription here needs its counterpart in Dispose, or the events would keep this
        // object alive and go on counting through it.
        wallet.Coins.Spent += SpendMoney;
        wallet.Diamonds.Spent += SpendGold;
        GameEvents.UpgradePurchased += Upgrade;
        GameEvents.ChestClaimed += Chest;
        GameEvents.RewardedAdCompleted += Ads;
        GameEvents.WhirlixLaunched += UseLauncher;
        GameEvents.RampJumped += RampJump;
        GameEvents.RunCoinCollected += CollectCoin;
        GameEvents.RunDistanceAdvanced += DistanceTraveled;
        GameEvents.RunFlightDistanceAdvanced += FlyMeters;
        GameEvents.RunAirTimeAdvanced += AirSecond;
        GameEvents.RunSpeedReported += ReachSpeed;
        GameEvents.HighScoreReached += HighScore;
        GameEvents.LevelCompleted += CompleteLevel;
    }

    public void Dispose()
    {
        wallet.Coins.Spent -= SpendMoney;
        wallet.Diamonds.Spent -= SpendGold;
        GameEvents.UpgradePurchased -= Upgrade;
        GameEvents.ChestClaimed -= Chest;
        GameEvents.RewardedAdCompleted -= Ads;
        GameEvents.WhirlixLaunched -= UseLauncher;
        GameEvents.RampJumped -= RampJump;
        GameEvents.RunCoinCollected -= CollectCoin;
        GameEvents.RunDistanceAdvanced -= DistanceTraveled;
        GameEvents.RunFlightDistanceAdvanced -= FlyMeters;
        GameEvents.RunAirTimeAdvanced -= AirSecond;
        GameEvents.RunSpeedReported -= ReachSpeed;
        GameEvents.HighScoreReached -= HighScore;
        GameEvents.LevelCompleted -= CompleteLevel;
    }

    /// <summary>In coins of the first level, so that the same upgrades bring as much on all.</summary>
    private void SpendMoney(double amount) => progress.Add(ProgressType.SpendMoney, amount / (level?.CoinFactor ?? 1));

    /// <summary>
    /// Diamonds count as they are, without the factor of the level.
    /// </summary>
    private void SpendGold(double amount) => progress.Add(ProgressType.SpendGold, amount);

    private void Upgrade(ThreeButtonUpgradeType type)
    {
        // Any type other than the launcher and the spinner counts as income.
        progress.Add(type switch
        {
            ThreeButtonUpgradeType.LAUNCHER => ProgressType.UpgradeLauncher,
            ThreeButtonUpgradeType.SPINNER => ProgressType.UpgradeSpinner,
            _ => ProgressType.UpgradeIncome,
        });
        // One purchase counts twice, for its own kind and for the total. The coins it costs come
        // separately, through the wallet's Spent.
        progress.Add(ProgressType.UpgradeTotal);
        // The upgrade itself is on its way to the disk already.
        SaveStore.WriteNow();
    }

    /// <summary>
    /// One for a chest of whatever type.
    /// </summary>
    private void Chest(SpinnerChestType type) => progress.Add(ProgressType.Chest);

    private void Ads(Advert advert)
    {
        // Other adverts bring no progress, yet the store is still written below.
        if (advert == Advert.rwShopDiamond)
            progress.Add(ProgressType.GemAds);
        else if (advert is Advert.rwStopTripleIt or Advert.rwStopTripleItMulti or Advert.rwStopTripleItX6 or Advert.rwChestTripleIt)
            progress.Add(ProgressType.x3Ads);

        SaveStore.WriteNow();
    }

    private void UseLauncher() => progress.Add(ProgressType.UseLauncher);

    private void RampJump() => progress.Add(ProgressType.RampJump);

    /// <summary>
    /// Counts the coins picked up, not their worth: one of 50 adds 1.
    /// </summary>
    private void CollectCoin(double worth) => progress.Add(ProgressType.CollectCoin);

    /// <summary>
    /// The tracker sends only what is new since its last report, so the portions can be summed.
    /// </summary>
    private void DistanceTraveled(float metres) => progress.Add(ProgressType.DistanceTraveled, metres);

    private void FlyMeters(float metres) => progress.Add(ProgressType.FlyMeters, metres);

    private void AirSecond(float seconds) => progress.Add(ProgressType.AirSecond, seconds);

    /// <summary>
    /// Reach instead of Add, since speeds don't sum up: reports of 80, 120 and 90 leave 120.
    /// </summary>
    private void ReachSpeed(float kmh) => progress.Reach(ProgressType.ReachSpeed, kmh);

    private void HighScore() => progress.Add(ProgressType.HighScore);

    private void CompleteLevel() => progress.Add(ProgressType.CompleteLevel);
}
