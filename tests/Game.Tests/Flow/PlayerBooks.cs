using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Boosters;
using BrenvicV3;
using Game.Core;
using Game.Economy;
using IAP;
using IAP.Shop;
using Kestrun.Whirlix;
using OstrandSDK;
using QuestSystem;
using Scriptables;
using SpinnerChest.Idle;
using SpinnerEnergySystem;
using Tickwell;

namespace Game.Tests.Flow;

/// <summary>
/// Enters what the game tells of trade, earnings and adverts, with what each should bring and cost. After every frame the player must own
/// exactly that.
/// </summary>
internal sealed class PlayerBooks
{
    private const string Level = "level";
    private const string Coins = "coins";
    private const string Diamonds = "diamonds";
    private const string Energy = "energy";
    private const string Booster = "booster";
    private const string ClaimedQuests = "claimed quests";
    private const string Chest = "IdleChestReward";
    private const string TripleCoins = "autocoinx3";

    /// <summary>Seconds. A countdown begins a moment before it is entered.</summary>
    private const double Moment = 2;

    private static readonly string[] Countdowns =
        [Chest, TripleCoins, .. new[] { BoostType.ProfitX2, BoostType.ProfitX5, BoostType.IncomeBoost }.Select(Name)];
    private static readonly string[] OfLevel = [Coins, Booster, .. Enum.GetValues<ThreeButtonUpgradeType>().Select(Name)];

    private readonly ShopItemSO[] shop = [.. TestGame.Service<ShopSO>().Sections.SelectMany(static section => section.Items)];
    private readonly ShopItemSO[] dailyItems;
    private readonly SpinnerEnergyManager energy = TestGame.Service<SpinnerEnergyManager>();
    private readonly IRewardScaler scaler = TestGame.Service<IRewardScaler>();
    private readonly GameSetttingsSO settings = TestGame.Service<GameSetttingsSO>();
    private readonly SpinnerQuestManager quests = TestGame.Service<SpinnerQuestManager>();
    private readonly ISpinnerIdleChestSessionBridge questChests = TestGame.Service<ISpinnerIdleChestSessionBridge>();

    /// <summary>What the player should have.</summary>
    private Dictionary<string, double> due;

    private DateTime day;
    private double time;
    private bool hasEnergyReturned;

    /// <summary>Coins that the player may still multiply for an advert.</summary>
    private double lastReward;

    /// <summary>What all quests bring that the player has now, and the day that they are for.</summary>
    private (DateTime Day, int Count, double Reward) questGroup;

    public PlayerBooks()
    {
        dailyItems = [.. shop.Where(static item => item.IsDaily)];
        Open();
        questGroup = ReadQuestGroup();
        SpinnerQuestEvents.ActiveGroupChanged += _ => EnterNewQuests();
        CurrentWhirlix.Instance.RunEnded += EnterRun;
        // After a win the player has the coins of the next level.
        GameEvents.RunCoinCollected += worth => due[Coins] += TestGame.Service<LevelAdvanceCoordinator>().IsPrepared ? 0 : worth;
        GameEvents.CollectableCollected += _ => due[Diamonds]++;
        GameEvents.ChestClaimed += _ => EnterChest();
        TestGame.Service<UpgradeSales>().Upgraded += EnterUpgrade;
        TestGame.Service<BoosterSales>().Upgraded += _ => due[Booster]++;
        energy.EnergyReturned += () => hasEnergyReturned = true;
        BrenvicAPI.OnEventTrack += Enter;
    }

    /// <summary>Upgrades that adverts have paid for, and that the player doesn't have yet.</summary>
    public int Presents { get; private set; }

    private static double Now => Stopwatch.Now / 1000.0;

    /// <summary>Begins anew with what the player has now.</summary>
    [MemberNotNull(nameof(due))]
    public void Open() => (due, day, time) = (Read(), Ostrand.GetTime().Date, Now);

    /// <summary>Compares what the player has with what is due, and goes on from there.</summary>
    /// <param name="isThrowing">A launch may have cost its energy.</param>
    /// <returns>What is wrong, or null.</returns>
    public string? Close(bool isThrowing)
    {
        var now = Read();
        EnterGifts(now);
        // What comes back with time fills up what is missing, at most.
        if (hasEnergyReturned && now[Energy] > due[Energy] && now[Energy] <= Math.Max(due[Energy], energy.MaxSegments))
            due[Energy] = now[Energy];
        else if (isThrowing && now[Energy] == due[Energy] - 1)
            due[Energy]--;

        // The maker has shortened it.
        if (due[Chest] - Now > settings.GetIdleChestCooldown().TotalSeconds + 60 && now[Chest] < due[Chest])
            due[Chest] = Now + settings.GetIdleChestCooldown().TotalSeconds;

        // Each level has its own coins and upgrades.
        foreach (var entry in now[Level] == due[Level] ? [] : OfLevel.Append(Level))
            due[entry] = now[entry];

        var faults = due.Where(entry => Math.Abs(entry.Value - now[entry.Key]) > (Countdowns.Contains(entry.Key) ? Moment : 0.001))
            .Select(entry => $"{entry.Key} {now[entry.Key]:0.###} instead of {entry.Value:0.###}")
            .Concat(now.Where(static entry => entry.Value < 0).Select(static entry => $"{entry.Key} {entry.Value}"))
            .ToList();
        (due, time, hasEnergyReturned) = (now, Now, false);
        return faults.Count > 0 ? string.Join(", ", faults) : null;
    }

    /// <summary>For the books of a game that was started again: nothing may be lost, and nothing may be there twice.</summary>
    public string? CompareWith(PlayerBooks before)
    {
        var faults = due.Where(entry => before.due[entry.Key] is var old && entry.Key switch
        {
            Energy => energy.IsActive && entry.Value < old,
            // It may have come nearer.
            Chest => entry.Value - time > Math.Max(0, old - before.time) + 60,
            _ when Countdowns.Contains(entry.Key) => Math.Max(0, entry.Value - time) < Math.Max(0, old - before.time) - 60,
            _ => Math.Abs(entry.Value - old) > 0.001,
        });
        return string.Join(", ", faults.Select(entry => $"{entry.Key} {entry.Value:0.###} after {before.due[entry.Key]:0.###}"))
            is { Length: > 0 } text ? text : null;
    }

    private static string Name<T>(T value) where T : struct, Enum => value.ToString();

    private static string Free(ShopItemSO item) => $"free {item.Daily}";

    private static string Watched(ShopItemSO item) => $"watched {item.Daily}";

    private Dictionary<string, double> Read()
    {
        var (wallet, upgrades, taken) = (TestGame.Service<CurrencyWallet>(), TestGame.Service<UpgradeSales>(), TestGame.Service<ShopDailyStore>());
        var read = new Dictionary<string, double>
        {
            [Level] = TestGame.Service<ILevelDatabaseProvider>().GetCurrentSaveLevel(),
            [Coins] = wallet.Coins.Balance,
            [Diamonds] = wallet.Diamonds.Balance,
            [Energy] = energy.CurrentSegments,
            [Booster] = TestGame.Service<BoosterSales>().Level,
            [ClaimedQuests] = quests.Active.Count(static quest => quest.IsClaimed),
        };
        foreach (var type in Enum.GetValues<ThreeButtonUpgradeType>())
            read[Name(type)] = upgrades.LevelOf(type);

        foreach (var countdown in Countdowns)
            read[countdown] = Stopwatch.TryGet(countdown, out var watch) ? watch.EndDate / 1000.0 : 0;

        foreach (var item in dailyItems)
            (read[Free(item)], read[Watched(item)]) = (taken.Of(item.Daily).ClaimedFreeCount, taken.Of(item.Daily).ClaimedRewardedCount);

        return read;
    }

    private void EnterRun(RunResult run)
    {
        lastReward = run.TotalGranted;
        due[Coins] += run.TotalGranted;
        due[Diamonds] += run.WinBonusHardCurrency;
    }

    /// <summary>Those of quests are entered with their quest.</summary>
    private void EnterChest()
    {
        if (questChests.IsRequestActive)
            return;

        EnterCoinsOfChest(scaler.IdleChestMoneyAmount);
        due[Chest] = Now + settings.GetIdleChestCooldown().TotalSeconds;
    }

    private void EnterCoinsOfChest(double amount)
    {
        lastReward = amount * (TestGame.Service<IAutoCoinX3Service>().IsActive ? 3 : 1);
        due[Coins] += lastReward;
    }

    private (DateTime Day, int Count, double Reward) ReadQuestGroup() => (Ostrand.GetTime().Date, quests.Active.Count, quests.GroupRewardAmount);

    /// <summary>They come with a new day, and to players who have claimed all.</summary>
    private void EnterNewQuests()
    {
        if (Ostrand.GetTime().Date == questGroup.Day)
        {
            Assert.Equal(questGroup.Count, due[ClaimedQuests]);
            due[quests.GroupRewardType == RewardType.Gold ? Diamonds : Coins] += questGroup.Reward;
        }

        questGroup = ReadQuestGroup();
        due[ClaimedQuests] = 0;
    }

    private void EnterQuest(int id)
    {
        var quest = TestGame.Service<SpinnerQuestDatabaseSO>().GetDailyQuests().Single(quest => quest.QuestID == id);
        if (quest.RewardType == RewardType.Gold)
            due[Diamonds] += quest.RewardAmount;
        else
            EnterCoinsOfChest(scaler.QuestMoneyAmount);

        // The day may turn before its chest opens. Then it is none of those that the player has now.
        if (quest.RewardType == RewardType.Gold || quests.Active.Any(quest => quest.Id == id && quest.IsClaimed))
            due[ClaimedQuests]++;
    }

    /// <summary>Diamonds are entered with the report of the purchase.</summary>
    private void EnterUpgrade(UpgradeStep step)
    {
        due[Name(step.Type)]++;
        if (step.IsPresent)
            Presents--;
        else if (step.Diamonds == 0)
            due[Coins] -= TestGame.Service<ILevelSettingsProvider>().UpgradeCost(step.Type, step.OldLevel);
    }

    /// <summary>Nobody reports gifts, but the shop counts them.</summary>
    private void EnterGifts(Dictionary<string, double> now)
    {
        if (Ostrand.GetTime().Date is var today && today != day)
        {
            day = today;
            foreach (var item in dailyItems)
                due[Free(item)] = due[Watched(item)] = 0;
        }

        foreach (var item in dailyItems.Where(item => now[Free(item)] == due[Free(item)] + 1 && now[Free(item)] <= item.FreeADay))
        {
            due[Free(item)]++;
            Enter(item.Reward);
        }
    }

    private void Enter(string report, IReadOnlyDictionary<string, string> values)
    {
        switch (report)
        {
            case "transComp":
                EnterPurchase(values["transName"], Number("transPrice"));
                break;
            case "rwAdComp":
                EnterAdvert(values["adName"]);
                break;
            case "questComp":
                EnterQuest((int)Number("questId"));
                break;
            case "tripleItRw":
                var total = lastReward * Number("tripleItMult");
                // Half coins are rounded, so that players can check the sum.
                due[Coins] += (Number("tripleItMult") % 1 == 0 ? total : Math.Round(total, MidpointRounding.AwayFromZero)) - lastReward;
                lastReward = 0;
                break;
        }

        double Number(string name) => double.Parse(values[name], CultureInfo.InvariantCulture);
    }

    private void EnterPurchase(string product, double price)
    {
        due[Diamonds] -= price;
        if (product is "outOfRefill" or "keepPlyRefill")
            due[Energy] = Math.Max(due[Energy], energy.MaxSegments);
        else if (shop.SingleOrDefault(item => item.Reward.AnalyticParameterName == product) is { } item)
        {
            Assert.Equal(item.Reward.Price, price);
            Enter(item.Reward);
        }
    }

    private void EnterAdvert(string name)
    {
        if (name.StartsWith("rwBtn3Upg", StringComparison.Ordinal))
            Presents++;
        else if (name == "rwIdleIncomex2")
            Extend(Name(BoostType.IncomeBoost), settings.GetIncomeBoostSettings().DurationMinutes * 60);
        else if (name == "rwOutOfFuel")
            AddEnergy(1);
        else if (name == "rwKeepPlyFuel")
            AddEnergy(2);
        else if (dailyItems.SingleOrDefault(item => name == $"rwShop{item.Daily}" && due[Watched(item)] < item.AdvertsADay) is { } item)
        {
            due[Watched(item)]++;
            Enter(item.Reward);
        }

        // Presents only fill up what is missing.
        void AddEnergy(int amount) => due[Energy] = Math.Max(due[Energy], Math.Min(due[Energy] + amount, energy.MaxSegments));
    }

    private void Extend(string countdown, double seconds) => due[countdown] = Math.Max(Now, due[countdown]) + seconds;

    private void Enter(IAPReward bundle)
    {
        foreach (var reward in bundle.Rewards)
        {
            switch (reward.RewardType)
            {
                case RewardType.Gold:
                    due[Diamonds] += reward.Quantity;
                    break;
                case RewardType.Energy:
                    due[Energy] += reward.Quantity;
                    break;
                case RewardType.Money:
                    due[Coins] += scaler.ShopMoneyAmount;
                    break;
                case RewardType.AutoCoinX3:
                    Extend(TripleCoins, reward.Quantity * 3600);
                    break;
                case RewardType.X2Timer or RewardType.X5Timer:
                    Extend(Name(reward.BoostType), reward.Quantity * 60);
                    break;
                default:
                    throw new NotSupportedException($"The books don't know {reward.RewardType}.");
            }
        }
    }
}
