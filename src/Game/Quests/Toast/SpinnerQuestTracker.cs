using Game.Interruptions;
using Kestrun.Whirlix;

namespace QuestSystem;

/// <summary>
/// Tells how far a run has brought the quests, and which are done, one after another while the player pauses on the idle screen. Whoever goes on
/// playing isn't kept: what was only brought further is then old news.
/// </summary>
/// <remarks>It listens as long as it lives, since quests are also done on screens that take the place of this one.</remarks>
public sealed class SpinnerQuestTracker : Component, IFrameUpdate
{
    /// <summary>After something else had the player's attention. A tutorial that waits comes sooner.</summary>
    private const double PauseSeconds = 0.6;

    /// <summary>Of the way to the finish. Whoever has come so far may win with the next run.</summary>
    private const float NearFinish = 0.7f;

    /// <summary>The one on the screen stays the first until it is over.</summary>
    private readonly List<SpinnerQuestProgressDelta> waiting = [];

    /// <summary>Those that the player knows of, or will hear of after the run.</summary>
    private readonly HashSet<Quest> claimable = [];

    private double busyUntil;

    [Inject]
    public SpinnerQuestDatabaseSO Database { get; set; } = null!;

    [Inject]
    public QuestSettings Settings { get; set; } = null!;

    [Inject]
    public SpinnerQuestManager Quests { get; set; } = null!;

    [Inject]
    public SpinnerQuestProgressDeltaQueue Run { get; set; } = null!;

    [Inject]
    public IdlePause Pause { get; set; } = null!;

    [Inject]
    public IMaxDistanceTracker? Distance { get; set; }

    public required SpinnerQuestView View { get; init; }

    /// <summary>There is something to tell, now or at the next pause.</summary>
    public bool HasNews => waiting.Count > 0;

    public void FrameUpdate()
    {
        var now = World.Clock.UnscaledTime;
        if (!Pause.IsNow)
        {
            Interrupt();
            busyUntil = now + PauseSeconds;
            // The list tells it all, also what is done while it is open.
            if (GameEvents.CurrentPopup == ScreenType.QuestList)
                waiting.Clear();
        }
        else if (waiting.Count > 0 && !View.IsShowing && now >= busyUntil)
        {
            View.Show(waiting[0], IsLostWithLevel(waiting[0].Quest) ? "Quest/ClaimBeforeWin" : null);
        }
    }

    protected override void OnCreated()
    {
        View.Finished += Finish;
        SpinnerQuestEvents.RunReturnedToIdle += Remind;
        SpinnerQuestEvents.RunProgressDeltasReady += OnRunProgressDeltasReady;
        SpinnerQuestEvents.ProgressChanged += OnProgressChanged;
        SpinnerQuestEvents.ActiveGroupChanged += OnActiveGroupChanged;
        CurrentWhirlix.Instance.PhaseChanged += OnPhaseChanged;
        OnActiveGroupChanged(SpinnerQuestDatabaseSO.DailyGroup);
    }

    protected override void OnDisabled() => View.Hide();

    protected override void OnDestroyed()
    {
        SpinnerQuestEvents.RunReturnedToIdle -= Remind;
        SpinnerQuestEvents.RunProgressDeltasReady -= OnRunProgressDeltasReady;
        SpinnerQuestEvents.ProgressChanged -= OnProgressChanged;
        SpinnerQuestEvents.ActiveGroupChanged -= OnActiveGroupChanged;
        CurrentWhirlix.Instance.PhaseChanged -= OnPhaseChanged;
    }

    private void Finish()
    {
        waiting.RemoveAt(0);
        busyUntil = World.Clock.UnscaledTime + Settings.Toast.InterToastDelay;
    }

    /// <summary>Its coins buy upgrades of this level, and there may be only one more run on it.</summary>
    private bool IsLostWithLevel(Quest quest) => quest is { CanClaim: true, Data.IsPaidFromChest: true }
        && CurrentWhirlix.Instance.Controller is { WinDistanceMeters: > 0 and var finish } && Distance?.BestDistance >= finish * NearFinish;

    private void Remind() => waiting.AddRange(Quests.Active
        .Where(quest => claimable.Contains(quest) && IsLostWithLevel(quest) && waiting.All(delta => delta.Quest != quest))
        .Select(static quest => new SpinnerQuestProgressDelta(quest, quest.TargetValue, quest.TargetValue, BecameClaimable: true)));

    /// <summary>Those that are done come first, then those that are nearest to it.</summary>
    private void OnRunProgressDeltasReady(IReadOnlyList<SpinnerQuestProgressDelta> deltas)
    {
        var most = Database.MostMessagesAfterRun;
        waiting.RemoveAll(reminder => deltas.Any(delta => delta.Quest == reminder.Quest));
        waiting.AddRange(deltas
            .Where(delta => delta.BecameClaimable || IsNews(delta))
            .OrderByDescending(static delta => delta.ToValue / delta.Quest.TargetValue)
            .Where((delta, place) => delta.BecameClaimable || most == 0 || place < most));
    }

    private bool IsNews(SpinnerQuestProgressDelta delta)
    {
        return Database.MessageSteps == 0 || StepOf(delta.ToValue) > StepOf(delta.FromValue);

        // The first begins with the first metre, so that players learn of each quest.
        double StepOf(double value) => Math.Ceiling(Database.MessageSteps * value / delta.Quest.TargetValue);
    }

    private void OnProgressChanged(ProgressType type)
    {
        // Told all the time in a run: going through a list of this kind with foreach makes garbage.
        for (var i = 0; i < Quests.Active.Count; i++)
        {
            var quest = Quests.Active[i];
            if (quest.Data.ProgressType == type && quest.CanClaim && claimable.Add(quest) && !Run.IsCapturing)
                waiting.Add(new SpinnerQuestProgressDelta(quest, quest.TargetValue, quest.TargetValue, BecameClaimable: true));
        }
    }

    /// <summary>What can be claimed from the start is no news.</summary>
    private void OnActiveGroupChanged(int group)
    {
        View.Hide();
        waiting.Clear();
        claimable.Clear();
        claimable.UnionWith(Quests.Active.Where(static quest => quest.CanClaim));
    }

    private void OnPhaseChanged(WhirlixPhase phase)
    {
        if (phase == WhirlixPhase.Upgrade)
            return;

        Interrupt();
        waiting.RemoveAll(static delta => !delta.BecameClaimable);
    }

    /// <summary>What the player couldn't read comes again.</summary>
    private void Interrupt()
    {
        if (View.HasTold)
            waiting.RemoveAt(0);

        View.Hide();
    }
}
