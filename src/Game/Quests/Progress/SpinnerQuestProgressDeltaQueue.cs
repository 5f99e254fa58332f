using Kestrun.Whirlix;

namespace QuestSystem;

/// <summary>
/// Watches what a run does for the quests, and tells of it in one go when the whirlix is back on its launcher. After a win that is the next level's.
/// </summary>
public sealed class SpinnerQuestProgressDeltaQueue : IDisposable
{
    private readonly SpinnerQuestManager quests;
    private readonly QuestProgressFormat format;
    private readonly IRunProgressTracker run;
    private readonly CurrentWhirlix whirlix = CurrentWhirlix.Instance;
    private readonly List<(Quest Quest, double Progress)> before = [];

    public SpinnerQuestProgressDeltaQueue(SpinnerQuestManager quests, QuestProgressFormat format, IRunProgressTracker run)
    {
        (this.quests, this.format, this.run) = (quests, format, run);
        whirlix.PhaseChanged += OnPhaseChanged;
        SpinnerQuestEvents.ActiveGroupChanged += OnActiveGroupChanged;
    }

    /// <summary>From the launch until the whirlix is back. Whatever advances meanwhile is told at the end.</summary>
    public bool IsCapturing
    {
        get;
        private set
        {
            if (field == value)
                return;

            field = value;
            SpinnerQuestEvents.RunProgressCaptureChanged.Raise(value);
        }
    }

    public void Dispose()
    {
        whirlix.PhaseChanged -= OnPhaseChanged;
        SpinnerQuestEvents.ActiveGroupChanged -= OnActiveGroupChanged;
    }

    private void OnPhaseChanged(WhirlixPhase phase)
    {
        if (phase == WhirlixPhase.Spinning)
        {
            Capture();
            SpinnerQuestEvents.RunStarted.Raise();
        }
        else if (phase == WhirlixPhase.Upgrade && IsCapturing && whirlix.Controller is not null)
        {
            SpinnerQuestEvents.RunReturnedToIdle.Raise();
            Tell();
        }
    }

    /// <summary>Other quests have taken the place of those that the run began with.</summary>
    private void OnActiveGroupChanged(int group) => Cancel();

    private void Capture()
    {
        Cancel();
        before.AddRange(quests.Active.Where(static quest => !quest.IsClaimed).Select(static quest => (quest, quest.Progress)));
        IsCapturing = true;
    }

    private void Cancel()
    {
        before.Clear();
        IsCapturing = false;
    }

    private void Tell()
    {
        run.Flush();
        var deltas = before.Select(static entry => DeltaOf(entry.Quest, entry.Progress)).Where(format.IsVisibleChange).ToList();
        Cancel();
        if (deltas.Count > 0)
            SpinnerQuestEvents.RunProgressDeltasReady.Raise(deltas);
    }

    private static SpinnerQuestProgressDelta DeltaOf(Quest quest, double from) =>
        new(quest, from, Math.Min(quest.Progress, quest.TargetValue), BecameClaimable: quest.CanClaim);
}
