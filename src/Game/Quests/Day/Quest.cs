namespace QuestSystem;

/// <summary>A quest of today, in one wave. The next wave brings a new one.</summary>
public sealed class Quest(SpinnerQuestData data, int wave, SpinnerQuestProgressService progress)
{
    public int Id => Data.QuestID;

    /// <summary>Designers may change what it asks for and brings while it is there.</summary>
    public SpinnerQuestData Data { get; internal set; } = data;

    public double TargetValue => Data.TargetValue * Math.Pow(Data.Multiplier, wave);

    /// <summary>What the player has done today. It goes on beyond the target.</summary>
    public double Progress => progress.Get(Data.ProgressType, Data.LevelID);

    public bool IsClaimed { get; internal set; }

    /// <summary>Done, and the reward waits.</summary>
    public bool CanClaim => !IsClaimed && Progress >= TargetValue;

    /// <summary>What was done beyond the target doesn't count for the next wave.</summary>
    public void DropSurplus()
    {
        if (Progress > TargetValue)
            progress.Set(Data.ProgressType, TargetValue, Data.LevelID);
    }

    /// <summary>Brings it to its target, as if the player had done what is missing.</summary>
    public void ReachTarget() => progress.Reach(Data.ProgressType, TargetValue, Data.LevelID);
}
