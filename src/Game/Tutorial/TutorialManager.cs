using Engine.Content;
using Game.Interruptions;
using Scriptables;
using Tutorial.Scriptables;

namespace Tutorial.Managers;

/// <summary>A tutorial that the player has left behind, as it is saved.</summary>
[SavedRecord("TutorialProgressEntry")]
public sealed record TutorialProgressEntry(string SaveKey, bool IsCompleted);

/// <summary>
/// Shows the tutorials that others ask for, one after another, and remembers which are done. Each waits until the player pauses on the idle
/// screen, so that none comes between a player and what they are about to press.
/// </summary>
public sealed class TutorialManager : IDisposable
{
    private const string ProgressKey = "tutorial_progress";
    private const double PauseSeconds = 0.5;

    private readonly GameWorld world;
    private readonly SettingsStore store;
    private readonly GameSetttingsSO settings;
    private readonly FeatureDataSO features;
    private readonly PlayerPause pause;
    private readonly HashSet<string> completed = [];
    private readonly List<TutorialStep> steps = [];
    private readonly CancellationTokenSource end = new();

    /// <summary>The one that is shown stays the first until it is over.</summary>
    private readonly List<TutorialDataSO> queue = [];
    private List<TutorialDataSO> tutorials = [];
    private TutorialStep? activeTrigger;
    private bool isWaiting;

    public TutorialManager(GameWorld world, SettingsStore store, GameSetttingsSO settings, FeatureDataSO features, IdlePause idle)
    {
        (this.world, this.store, this.settings, this.features) = (world, store, settings, features);
        pause = new PlayerPause(world, idle, PauseSeconds);
        store.Changed += ReadTutorials;
        GameEvents.TutorialTriggerAvailabilityChanged += Register;
        GameEvents.TutorialMessageReached += PointOut;
        GameEvents.GetActiveTutorialTrigger += GetActiveTrigger;
        GameEvents.RequestTutorial += Request;
        GameEvents.CompleteTutorial += Complete;
        GameEvents.IsTutorialCompleted += IsCompleted;
        GameEvents.ReloadLevelData += LoadProgress;
        GameEvents.ScreenChanged += FollowScreen;
        ReadTutorials();
        LoadProgress();
    }

    /// <summary>The one on the screen.</summary>
    public TutorialDataSO? Current { get; private set; }

    /// <summary>A tutorial is being shown, or will be at the next pause.</summary>
    public bool IsBusy => queue.Count > 0;

    public bool IsCompleted(TutorialType type) =>
        features.IsTutorialFeatureUnlocked(type) || tutorials.Find(tutorial => tutorial.TutorialType == type) is { } found && IsDone(found);

    /// <summary>The player still has it before them. Also false for one that doesn't exist.</summary>
    public bool IsAhead(TutorialType type) =>
        !settings.ShouldSkipTutorials && tutorials.Exists(tutorial => tutorial.TutorialType == type) && !IsCompleted(type);

    /// <summary>Shows it once the player pauses, after those that wait already.</summary>
    public void Request(TutorialDataSO tutorial)
    {
        if (settings.ShouldSkipTutorials || queue.Contains(tutorial))
            return;

        queue.Add(tutorial);
        if (isWaiting)
            return;

        pause.Restart();
        ShowAll().Forget("The tutorials");
    }

    /// <summary>Leaves the tutorial on the screen for the next pause, since the player was about to do something else.</summary>
    public void PutOff()
    {
        Current = null;
        pause.Restart();
        GameEvents.CloseScreen.Raise(ScreenType.TutorialScreen);
    }

    public void Dispose()
    {
        end.Cancel();
        end.Dispose();
        store.Changed -= ReadTutorials;
        GameEvents.TutorialTriggerAvailabilityChanged -= Register;
        GameEvents.TutorialMessageReached -= PointOut;
        GameEvents.GetActiveTutorialTrigger -= GetActiveTrigger;
        GameEvents.RequestTutorial -= Request;
        GameEvents.CompleteTutorial -= Complete;
        GameEvents.IsTutorialCompleted -= IsCompleted;
        GameEvents.ReloadLevelData -= LoadProgress;
        GameEvents.ScreenChanged -= FollowScreen;
    }

    /// <summary>Those that are there keep their records; files may come and go.</summary>
    private void ReadTutorials() => tutorials = [.. store.Keys<TutorialDataSO>().Order(StringComparer.Ordinal).Select(store.Get<TutorialDataSO>)];

    private void Register(TutorialStep step, bool isThere)
    {
        if (isThere)
            steps.Add(step);
        else
            steps.Remove(step);
    }

    /// <summary>Marks what a message shows, unless that isn't on the screen.</summary>
    private void PointOut(TutorialDataSO tutorial, int message)
    {
        var action = tutorial.ActionOf(message);
        activeTrigger = action is TutorialActionType.None or TutorialActionType.AutoProceed
            ? null
            : steps.Find(step => step.TutorialType == tutorial.TutorialType && step.ButtonID == message);
        if (action == TutorialActionType.HighlightWithoutForce)
            activeTrigger?.HighlightWithoutForce();
        else
            activeTrigger?.Highlight(isToPress: action != TutorialActionType.Explain);
    }

    private TutorialStep? GetActiveTrigger() => activeTrigger.OrNull();

    private bool IsDone(TutorialDataSO tutorial) => completed.Contains(tutorial.SaveKey);

    private void Request(TutorialType type)
    {
        if (tutorials.Find(tutorial => tutorial.TutorialType == type && !IsDone(tutorial)) is { } wanted)
            Request(wanted);
    }

    private async Task ShowAll()
    {
        isWaiting = true;
        try
        {
            while (queue.Count > 0)
            {
                await world.Tasks.Until(() => queue.Count == 0 || pause.HasLasted, end.Token);
                if (queue.Count > 0)
                    Show(queue[0]);
            }
        }
        finally
        {
            isWaiting = false;
        }
    }

    private void Show(TutorialDataSO tutorial)
    {
        Current = tutorial;
        GameEvents.OpenScreen.Raise(ScreenType.TutorialScreen);
        if (GameEvents.IsScreenOpen?.Invoke(ScreenType.TutorialScreen) == true)
        {
            GameEvents.TutorialShown.Raise(tutorial);
            return;
        }

        // The next start tries it again.
        Current = null;
        queue.Remove(tutorial);
    }

    /// <summary>However its screen was closed, a tutorial that the player has seen is done.</summary>
    private void FollowScreen(ScreenType changed)
    {
        if (Current is not { } left || GameEvents.IsScreenOpen?.Invoke(ScreenType.TutorialScreen) == true)
            return;

        Current = null;
        GameEvents.TutorialScreenClosed.Raise(left.TutorialType);
        Complete(left);
        GameEvents.TutorialFinished.Raise(left);
    }

    private void Complete(TutorialType type)
    {
        if (Current?.TutorialType == type)
            GameEvents.CloseScreen.Raise(ScreenType.TutorialScreen);
        else if (tutorials.Find(tutorial => tutorial.TutorialType == type) is { } found && !IsDone(found))
            Complete(found);
    }

    private void Complete(TutorialDataSO tutorial)
    {
        queue.Remove(tutorial);
        completed.Add(tutorial.SaveKey);
        SaveStore.Save(ProgressKey, tutorials.Where(IsDone).Select(static done => new TutorialProgressEntry(done.SaveKey, true)).ToList());
        features.UnlockFeaturesOfTutorial(tutorial.TutorialType);
        GameEvents.TutorialCompleted.Raise(tutorial.TutorialType);
    }

    private void LoadProgress()
    {
        completed.Clear();
        var entries = SaveStore.LoadOrNew<List<TutorialProgressEntry>>(ProgressKey);
        completed.UnionWith(entries.Where(static entry => entry.IsCompleted).Select(static entry => entry.SaveKey));
    }
}
