using Boosters;
using Game.Economy;
using IAP;

namespace QuestSystem;

/// <summary>
/// Which quests the player can do and be paid for. The reward for all needs every quest of the day, so none may ask for what a level has no more of,
/// or for adverts from somebody who watches none.
/// </summary>
/// <param name="upgradesLeft">How many the level still has.</param>
public sealed class QuestChances(
    SpinnerQuestDatabaseSO database,
    TimedBoostsSO boosts,
    Func<ThreeButtonUpgradeType, int> upgradesLeft,
    IAutoCoinX3Service tripleCoins,
    SpinnerQuestProgressService progress)
{
    /// <summary>With fewer, the player may soon stand still on a level, and then finds no more coins on it and beats no best distance.</summary>
    private const int UpgradesToGetOn = 10;

    private readonly HashSet<string> told = [];

    private int AllUpgradesLeft => Enum.GetValues<ThreeButtonUpgradeType>().Sum(upgradesLeft);

    private bool WatchesAdverts =>
        database.OffersAdvertQuestsToAll || progress.Get(ProgressType.GemAds) + progress.Get(ProgressType.x3Ads) > 0;

    /// <summary>Those that a day can have, without those that could never be paid.</summary>
    public IReadOnlyList<SpinnerQuestData> GetDailyQuests() => [.. database.GetDailyQuests().Where(CanBePaid)];

    public bool CanBePaid(SpinnerQuestData quest) => CanBePaid(quest.RewardType, $"the quest with the 'questID' {quest.QuestID}");

    public bool CanBePaid(SpinnerQuestGroupSettings all) => CanBePaid(all.RewardType, "the reward in 'groupSettings'");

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

    private bool CanBePaid(RewardType reward, string place)
    {
        if (boosts.CanStart(new IAPReward { Rewards = [new IAPRewardMap { RewardType = reward }] }))
            return true;

        if (told.Add(place))
            GameLog.Error($"settings/Quests.json: {place} is left out, since settings/TimedBoosts.json must list its boost as one that ends.");

        return false;
    }
}
