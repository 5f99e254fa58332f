using Engine.Content;

namespace Tutorial.Scriptables;

/// <summary>What a message does once it is shown.</summary>
public enum TutorialActionType
{
    /// <summary>It waits for the button that leads on.</summary>
    None = 0,

    /// <summary>It stays while the player is shown what to press.</summary>
    HighlightWithKate = 1,

    /// <summary>It goes on by itself.</summary>
    AutoProceed = 2,

    /// <summary>There is no text, only what to press.</summary>
    Highlight = 3,

    /// <summary>The tutorial is over, and what to press stays marked until that is done.</summary>
    HighlightWithoutForce = 4,

    /// <summary>It waits for the button that leads on, while the player sees what it is about.</summary>
    Explain = 5,
}

/// <summary>A tutorial: messages of the guide, some of which show a button to press.</summary>
[SettingsFile("Tutorials/*")]
[UnusedFields("buttonMappings", "isCompleted")]
public sealed record TutorialDataSO
{
    public TutorialType TutorialType { get; init; }

    /// <summary>The name under which the player's data remembers that it is done: never change it.</summary>
    public string SaveKey { get; init; } = "";

    /// <summary>The terms of what the guide says.</summary>
    public IReadOnlyList<string> TutorialMessages { get; init; } = [];

    /// <summary>By the number of the message, from 0 on. Others have none.</summary>
    public IReadOnlyDictionary<int, TutorialActionType> MessageActions { get; init; } = new Dictionary<int, TutorialActionType>();

    /// <summary>How far the box of the messages hangs below the upper edge.</summary>
    public float AnaYPos { get; init; } = 1000;

    public TutorialActionType ActionOf(int message) => MessageActions.GetValueOrDefault(message);
}
