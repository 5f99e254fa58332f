using QuestSystem;

namespace GameData;

/// <summary>A quest as the designers' table has it. The game reads its quests from <see cref="SpinnerQuestDatabaseSO"/>.</summary>
public record QuestExcelData
{
    public int GroupID { get; init; }

    public int LevelID { get; init; }

    public int QuestID { get; init; }

    public string Header { get; init; } = "";

    public ProgressType ProgressType { get; init; }

    public double TargetValue { get; init; }

    public QuestType QuestType { get; init; }

    public RewardType RewardType { get; init; } = RewardType.None;

    public double RewardAmount { get; init; }

    public string ColorValue { get; init; } = "";
}

/// <summary>The same with what makes it harder.</summary>
public sealed record QuestDataRow : QuestExcelData
{
    public double Multiplier { get; init; }
}
