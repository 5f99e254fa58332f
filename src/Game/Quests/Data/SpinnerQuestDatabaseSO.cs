using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Localization;
using Game.Economy;
using GameData;
using Scriptables;

namespace QuestSystem;

public enum QuestType
{
    /// <summary>Drawn on some days.</summary>
    Random = 0,

    /// <summary>There every day.</summary>
    Perma = 1,
}

/// <summary>All quests that there are, in groups, and what the player gets for a whole day's.</summary>
[SettingsFile("Quests")]
[FormerField("groupCurrencyRewards", nameof(GroupSettings))]
[FormerField("group", nameof(FormerGroup))]
[FormerField("quests", nameof(FormerQuests))]
[UnusedFields("questVisualMapping", "excelData")]
public sealed record SpinnerQuestDatabaseSO
{
    /// <summary>The group that the quests of a day come from. All others are in reserve.</summary>
    public const int DailyGroup = 0;

    /// <summary>By number. A group has one for each progress type: all that share one would advance together.</summary>
    public IReadOnlyDictionary<int, IReadOnlyList<SpinnerQuestData>> QuestGroups { get; init; } =
        new Dictionary<int, IReadOnlyList<SpinnerQuestData>>();

    /// <summary>By the same numbers. A group without any has all its quests at once, and no reward for all.</summary>
    public IReadOnlyDictionary<int, SpinnerQuestGroupSettings> GroupSettings { get; init; } = new Dictionary<int, SpinnerQuestGroupSettings>();

    /// <summary>Some older files have only that of the day.</summary>
    [JsonIgnore]
    public SpinnerQuestGroupSettings FormerGroup
    {
        init => GroupSettings = new Dictionary<int, SpinnerQuestGroupSettings> { [DailyGroup] = value };
    }

    /// <inheritdoc cref="FormerGroup"/>
    [JsonIgnore]
    public IReadOnlyList<SpinnerQuestData> FormerQuests
    {
        init => QuestGroups = new Dictionary<int, IReadOnlyList<SpinnerQuestData>> { [DailyGroup] = value };
    }

    /// <summary>The numbers of those that take part; all do when it is empty. Without 0 among them there are no quests.</summary>
    public IReadOnlyList<int> ActiveQuestGroups { get; init; } = [];

    /// <summary>
    /// These are counted anew on each level. A quest for one of them has to be done within a level, and its reward fetched there. Each day begins
    /// at 0 all the same.
    /// </summary>
    public IReadOnlyList<ProgressType> LevelBasedProgressTypes { get; init; } = [];

    /// <summary>Otherwise only those are asked to watch adverts who have done so on their last day.</summary>
    public bool OffersAdvertQuestsToAll { get; init; } = true;

    /// <summary>How many quests that aren't done yet the player is told of after a run; 0 for all.</summary>
    [From(0)]
    public int MostMessagesAfterRun { get; init; }

    /// <summary>After a run the player is told of each such part of a quest: 4 for the quarters, 0 for whatever can be seen.</summary>
    [From(0)]
    public int MessageSteps { get; init; }

    /// <summary>For whoever fills groups from the designers' table. Its headers are texts, and so not part of a quest.</summary>
    public static SpinnerQuestData CreateQuestFromRow(QuestDataRow row) => new()
    {
        GroupID = row.GroupID,
        LevelID = row.LevelID,
        QuestID = row.QuestID,
        ProgressType = row.ProgressType,
        TargetValue = row.TargetValue,
        Multiplier = row.Multiplier,
        QuestType = row.QuestType,
        RewardType = row.RewardType,
        RewardAmount = row.RewardAmount,
        ColorValue = row.ColorValue,
    };

    /// <summary>In their order in the file, in a list for the caller. None for a group that doesn't exist.</summary>
    public List<SpinnerQuestData> GetGroupQuestsCopy(int group) => [.. QuestGroups.GetValueOrDefault(group, [])];

    /// <summary>Null for a group without any.</summary>
    public SpinnerQuestGroupSettings? GetGroupSettings(int group) => GroupSettings.GetValueOrDefault(group);

    /// <summary>Without those that don't take part.</summary>
    public IReadOnlyDictionary<int, IReadOnlyList<SpinnerQuestData>> BuildActiveQuestGroups() =>
        QuestGroups.Where(group => ActiveQuestGroups.Count == 0 || ActiveQuestGroups.Contains(group.Key)).ToDictionary();

    /// <summary>Those that a day can have.</summary>
    public IReadOnlyList<SpinnerQuestData> GetDailyQuests() => BuildActiveQuestGroups().GetValueOrDefault(DailyGroup, []);

    public SpinnerQuestGroupSettings GetDailySettings() => GetGroupSettings(DailyGroup) ?? SpinnerQuestGroupSettings.None;
}

[FormerField("baseTargetValue", nameof(FormerTarget))]
[UnusedFields("isCompleted", "goCompleted", "isDroppedFromWave")]
public sealed record SpinnerQuestData : IJsonOnDeserialized
{
    /// <summary>Saved, and the order in lists. Never renumber.</summary>
    public int QuestID { get; init; }

    /// <summary>Only for the name of its title.</summary>
    public int GroupID { get; init; }

    /// <summary>For the name of its title. What it counts on a level of its own is that of the level being played.</summary>
    public int LevelID { get; init; }

    /// <summary>
    /// A term. Without one its title is <c>Quest/Group0_Level0_Id5</c>, with its numbers, where the texts have that; otherwise that of its kind.
    /// </summary>
    public string Title { get; init; } = "";

    /// <summary>The colours of words in the title, see <see cref="SpinnerQuestVisualMappingSO.FormatColoredHeader"/>.</summary>
    public string ColorValue { get; init; } = "";

    public ProgressType ProgressType { get; init; }

    /// <summary>In the first wave of a day.</summary>
    [From(1)]
    public double TargetValue { get; init; }

    /// <summary>Where some older files have the target of the first wave. At 0 it is the <see cref="TargetValue"/>.</summary>
    [JsonIgnore]
    public double FormerTarget
    {
        init => TargetValue = value > 0 ? value : TargetValue;
    }

    /// <summary>
    /// By how much the target grows with each wave. What the player has done counts on, so a quest that is to come again needs well above 1.
    /// One with 0 is only there in the first wave.
    /// </summary>
    [From(0)]
    public double Multiplier { get; init; }

    public QuestType QuestType { get; init; }

    /// <summary>Coins come out of a chest, and follow the prices of the upgrades.</summary>
    [UsableReward]
    public RewardType RewardType { get; init; }

    /// <summary>Of all but coins.</summary>
    [From(1)]
    public double RewardAmount { get; init; }

    /// <summary>
    /// The name of a file in content/icons. Empty for that in <see cref="SpinnerQuestVisualMappingSO.QuestTaskIcons"/>, or else that of its kind, see
    /// <see cref="UISpriteMappingSO.ChallengeIcons"/>.
    /// </summary>
    public string Icon { get; init; } = "";

    public bool IsPaidFromChest => RewardType == RewardType.Money;

    /// <summary>The term of its title.</summary>
    public string FindTitle(Texts texts)
    {
        if (Title.Length > 0)
            return Title;

        var own = $"Quest/Group{GroupID}_Level{LevelID}_Id{QuestID}";
        return texts.Find(own) is null ? $"Quest/{ProgressType}" : own;
    }

    public bool IsInWave(int wave) => wave == 0 || Multiplier > 0;

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (TargetValue <= 0)
            throw new JsonException("It needs a 'targetValue'.");

        if (!IsPaidFromChest && RewardAmount <= 0)
            throw new JsonException("It needs a 'rewardAmount'.");
    }
}

/// <summary>The quests of a group together. Who has done them all gets a reward, and harder ones.</summary>
public sealed record SpinnerQuestGroupSettings
{
    public static readonly SpinnerQuestGroupSettings None = new() { QuestNumber = 0 };

    /// <summary>Diamonds or coins.</summary>
    [UsableReward]
    public RewardType RewardType { get; init; } = RewardType.Money;

    /// <summary>In the first wave.</summary>
    [From(1)]
    public double RewardAmount { get; init; }

    /// <summary>By how much the reward grows with each wave.</summary>
    [From(0)]
    public double Multiplier { get; init; } = 1;

    /// <summary>How many quests a day has; 0 for all. Permanent ones count, and are never left out.</summary>
    [From(0)]
    public int QuestNumber { get; init; } = 10;

    public double GetRewardAmountForWave(int wave) => RewardAmount * Math.Pow(Multiplier > 0 ? Multiplier : 1, Math.Max(0, wave));
}
