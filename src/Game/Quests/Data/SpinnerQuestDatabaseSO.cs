using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Game.Economy;
using Scriptables;

namespace QuestSystem;

public enum QuestType
{
    /// <summary>Drawn on some days.</summary>
    Random = 0,

    /// <summary>There every day.</summary>
    Perma = 1,
}

/// <summary>All quests that there are, and what the player gets for a whole day's.</summary>
[SettingsFile("Quests")]
public sealed record SpinnerQuestDatabaseSO
{
    public SpinnerQuestGroupSettings Group { get; init; } = new();

    /// <summary>One for each progress type: all that share one would advance together.</summary>
    public IReadOnlyList<SpinnerQuestData> Quests { get; init; } = [];

    /// <summary>Otherwise only those are asked to watch adverts who have done so on their last day.</summary>
    public bool OffersAdvertQuestsToAll { get; init; } = true;

    /// <summary>How many quests that aren't done yet the player is told of after a run; 0 for all.</summary>
    [From(0)]
    public int MostMessagesAfterRun { get; init; }

    /// <summary>After a run the player is told of each such part of a quest: 4 for the quarters, 0 for whatever can be seen.</summary>
    [From(0)]
    public int MessageSteps { get; init; }
}

public sealed record SpinnerQuestData : IJsonOnDeserialized
{
    /// <summary>Saved, and the order in lists. Never renumber.</summary>
    public int QuestID { get; init; }

    public ProgressType ProgressType { get; init; }

    /// <summary>In the first wave of a day.</summary>
    [From(1)]
    public double TargetValue { get; init; }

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

    /// <summary>The name of a file in content/icons; empty for that of its kind, see <see cref="UISpriteMappingSO.ChallengeIcons"/>.</summary>
    public string Icon { get; init; } = "";

    public bool IsPaidFromChest => RewardType == RewardType.Money;

    public bool IsInWave(int wave) => wave == 0 || Multiplier > 0;

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (TargetValue <= 0)
            throw new JsonException("It needs a 'targetValue'.");

        if (!IsPaidFromChest && RewardAmount <= 0)
            throw new JsonException("It needs a 'rewardAmount'.");
    }
}

/// <summary>A day's quests together. Who has done them all gets a reward, and harder ones.</summary>
public sealed record SpinnerQuestGroupSettings
{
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

    public double GetRewardAmountForWave(int wave) => RewardAmount * Math.Pow(Multiplier > 0 ? Multiplier : 1, wave);
}
