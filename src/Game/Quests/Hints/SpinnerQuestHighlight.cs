using Engine.Motion;
using Engine.UI;

namespace QuestSystem;

/// <summary>Points to something that advances quests of some types, when <see cref="SpinnerQuestEvents.HighlightProgressType"/> asks for it.</summary>
public sealed class SpinnerQuestHighlight : Component
{
    private const float FadeSeconds = 0.5f;
    private const float FlashSeconds = 2;

    private Tween? flash;
    private ProgressType? steady;

    public required IReadOnlyList<ProgressType> ProgressTypes { get; init; }

    public required CanvasGroup Light { get; init; }

    /// <summary>A tap on it ends a light that stays.</summary>
    public required Button Button { get; init; }

    /// <summary>The light goes by itself.</summary>
    public bool IsFlash { get; init; }

    protected override void OnCreated() => Hide();

    protected override void OnEnabled()
    {
        SpinnerQuestEvents.HighlightProgressType += OnHighlightRequested;
        SpinnerQuestEvents.QuestClaimed += OnQuestClaimed;
        Button.Clicked += OnButtonClicked;
    }

    protected override void OnDisabled()
    {
        SpinnerQuestEvents.HighlightProgressType -= OnHighlightRequested;
        SpinnerQuestEvents.QuestClaimed -= OnQuestClaimed;
        Button.Clicked -= OnButtonClicked;
    }

    private void OnHighlightRequested(ProgressType type, bool isOn)
    {
        if (!ProgressTypes.Contains(type))
            return;

        if (!isOn)
            Hide();
        else if (IsFlash)
            Flash();
        else
            (steady, Light.Alpha, Light.Object.IsActiveSelf) = (type, 1, true);
    }

    private void OnQuestClaimed(SpinnerQuest quest)
    {
        if (ProgressTypes.Contains(quest.Data.ProgressType))
            Hide();
    }

    /// <summary>The player has understood, so all lights of this type may go.</summary>
    private void OnButtonClicked()
    {
        if (steady is { } type)
            SpinnerQuestEvents.HighlightProgressType.Raise(type, false);
    }

    /// <summary>One that is still there goes on from where it is.</summary>
    private void Flash()
    {
        flash?.Kill();
        Light.Object.IsActiveSelf = true;
        flash = World.Get<Tweens>().Sequence().LinkedTo(Light.Object)
            .Append(Light.FadeTo(1, FadeSeconds).WithEase(Ease.Linear))
            .AppendPause(FlashSeconds - FadeSeconds)
            .Append(Light.FadeTo(0, FadeSeconds).WithEase(Ease.Linear))
            .OnComplete(Hide);
    }

    private void Hide()
    {
        flash?.Kill();
        (steady, Light.Alpha, Light.Object.IsActiveSelf) = (null, 0, false);
    }
}
