namespace QuestSystem;

/// <summary>How players read the progress of quests: speeds as on the gauge, all in whole numbers.</summary>
public sealed class QuestProgressFormat(SpeedUnit speed)
{
    public string DisplayText(ProgressType type, double value) =>
        (type == ProgressType.ReachSpeed ? speed.FromKmh((float)value) : value).ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>Whether anybody could see the difference.</summary>
    public bool IsVisibleChange(SpinnerQuestProgressDelta delta) =>
        delta.ToValue > delta.FromValue
        && (delta.BecameClaimable || DisplayText(delta.Quest.Data.ProgressType, delta.FromValue) != DisplayText(delta.Quest.Data.ProgressType, delta.ToValue));
}
