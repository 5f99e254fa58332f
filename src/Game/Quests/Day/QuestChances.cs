using Game.Economy;

namespace QuestSystem;

/// <summary>
/// Which quests the player can do. The reward for all needs every quest of the day, so none may ask for what a level has no more of, or for adverts
/// from somebody who watches none.
/// </summary>
/// <param name="upgradesLeft">How many the level still has.</param>
public sealed class QuestChances(
    SpinnerQuestDatabaseSO database,
    Func<ThreeButtonUpgradeType, int> upgradesLeft,
    IAutoCoinX3Service tripleCoins,
    SpinnerQuestProgressService progress)
{
    /// <summary>With fewer, the player may soon stand still on a level, and then finds no more coins on it and beats no best distance.</summary>
    private const int UpgradesToGetOn = 10;

    private int AllUpgradesLeft => Enum.GetValues<ThreeButtonUpgradeType>().Sum(upgradesLeft);

    private bool WatchesAdverts =>
        database.OffersAdvertQuestsToAll || progress.Get(ProgressType.GemAds) + progress.Get(ProgressType.x3Ads) > 0;

    /// <summary>To be asked while <see cref="SpinnerQuestProgressService"/> still knows what the player did on the last day.</summary>
    public bool CanBeDone(SpinnerQuestData quest) => quest.ProgressType switch
    {
        ProgressType.UpgradeLauncher => upgradesLeft(ThreeButtonUpgradeType.LAUNCHER) >= quest.TargetValue,
        ProgressType.UpgradeSpinner => upgradesLeft(ThreeButtonUpgradeType.SPINNER) >= quest.TargetValue,
        ProgressType.UpgradeIncome => upgradesLeft(ThreeButtonUpgradeType.INCOME) >= quest.TargetValue,
        ProgressType.UpgradeTotal or ProgressType.SpendMoney or ProgressType.CollectCoin
            or ProgressType.HighScore => AllUpgradesLeft >= UpgradesToGetOn,
        ProgressType.GemAds => WatchesAdverts,
        ProgressType.x3Ads => WatchesAdverts && !IsOutOfReach(quest),
        _ => true,
    };

    /// <summary>While a boost triples all coins, nobody is offered that for an advert.</summary>
    public bool IsOutOfReach(SpinnerQuestData quest) => quest.ProgressType == ProgressType.x3Ads && tripleCoins.IsActive;
}
