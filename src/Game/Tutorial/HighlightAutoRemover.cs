using Engine.Motion;
using Engine.UI;
using Tutorial.Scriptables;

namespace Tutorial.UI;

/// <summary>Lets the object beside it, such as a mark, fade away once the player has seen a tutorial.</summary>
public sealed class HighlightAutoRemover : UiComponent
{
    private const float FadeSeconds = 0.5f;

    private Tween? fade;

    public required TutorialType TutorialType { get; init; }

    protected override void OnEnabled() => GameEvents.TutorialFinished += Leave;

    protected override void OnDisabled()
    {
        GameEvents.TutorialFinished -= Leave;
        fade?.Kill();
    }

    private void Leave(TutorialDataSO finished)
    {
        if (finished.TutorialType != TutorialType)
            return;

        var group = Object.GetOrAdd<CanvasGroup>();
        group.Interactable = group.BlocksPointer = false;
        fade?.Kill();
        fade = group.FadeTo(0, FadeSeconds).Unscaled().OnComplete(() => Object.IsActiveSelf = false);
    }
}
