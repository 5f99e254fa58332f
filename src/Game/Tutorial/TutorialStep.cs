using Engine.UI;
using Tutorial.Managers;
using Tutorial.UI;

namespace Tutorial;

/// <summary>Stands on something that a tutorial shows the player, and lets the tutorial go on when it is pressed.</summary>
public abstract class TutorialStep : UiComponent
{
    private TutorialHighlight? highlight;

    [Inject]
    public TutorialManager Tutorials { get; set; } = null!;

    public required TutorialType TutorialType { get; init; }

    /// <summary>The number of the message that shows it.</summary>
    public int ButtonID { get; init; }

    public required Button TargetButton { get; init; }

    /// <summary>What gets a golden ring, and is lifted above the dark layer.</summary>
    public required UiRect HighlightTarget { get; init; }

    /// <summary>Where the hand taps; otherwise in the middle of the target.</summary>
    public UiRect? Pointed { get; init; }

    public bool IsHighlighted => highlight is { IsShown: true };

    /// <param name="order">Above which canvases it is lifted; null leaves it where it is.</param>
    public void Highlight(int? order)
    {
        highlight ??= TutorialHighlight.Add(HighlightTarget, Pointed ?? HighlightTarget);
        highlight.Show(order);
    }

    public void RemoveHighlight() => highlight?.Hide();

    protected override void OnCreated() => TargetButton.Clicked += GoOn;

    protected override void OnEnabled() => Tutorials.Register(this);

    protected override void OnDisabled() => Tutorials.Unregister(this);

    /// <summary>The player has done what was shown.</summary>
    protected void GoOn()
    {
        if (!IsHighlighted)
            return;

        RemoveHighlight();
        GameEvents.ShowNextTutorialMessage.Raise();
    }
}

/// <summary>For a tutorial that somebody else asks for.</summary>
public sealed class PlainTutorialStep : TutorialStep;
