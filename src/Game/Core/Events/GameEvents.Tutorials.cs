using Engine.UI;

namespace Game.Core;

public static partial class GameEvents
{
    /// <summary>Asks for a tutorial. It waits its turn while another one shows.</summary>
    public static Action<TutorialType>? RequestTutorial;

    public static Action? ShowNextTutorialMessage;
    public static Action<TutorialType>? TutorialScreenClosed;

    /// <summary>Marks a tutorial as done, shown or not.</summary>
    public static Action<TutorialType>? CompleteTutorial;

    public static Action<TutorialType>? TutorialCompleted;
    public static Func<TutorialType, bool>? IsTutorialCompleted;

    /// <summary>With the text that tells why a button can't be used, and its place.</summary>
    public static Action<string, UiRect>? LockedButtonTapped;
}
