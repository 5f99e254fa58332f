using Tutorial;
using Tutorial.Scriptables;

namespace Game.Core;

/// <summary>What the tutorials say to each other, with types that only they know.</summary>
public static partial class GameEvents
{
    /// <summary>It is on its screen.</summary>
    public static Action<TutorialDataSO>? TutorialShown;

    /// <summary>With the number of a message that is about to be told. What that shows is marked then.</summary>
    public static Action<TutorialDataSO, int>? TutorialMessageReached;

    /// <summary>The player has seen it, and it is done.</summary>
    public static Action<TutorialDataSO>? TutorialFinished;

    /// <summary>What the last message shows, if it shows anything that is there.</summary>
    public static Func<TutorialStep?>? GetActiveTutorialTrigger;

    /// <summary>True when something that a tutorial can show is there, false when it is gone.</summary>
    public static Action<TutorialStep, bool>? TutorialTriggerAvailabilityChanged;
}
