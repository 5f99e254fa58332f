namespace QuestSystem;

/// <summary>How far a run has brought a quest.</summary>
/// <param name="ToValue">At most the target.</param>
/// <param name="BecameClaimable">The target was reached.</param>
public readonly record struct SpinnerQuestProgressDelta(Quest Quest, double FromValue, double ToValue, bool BecameClaimable);
