using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace QuestSystem;

/// <summary>
/// A ring around something that advances quests of some types.
/// It lights up when <see cref="SpinnerQuestEvents.HighlightProgressType"/> asks for it.
/// </summary>
public sealed class SpinnerQuestHighlight : Component
{
    private const float FadeSeconds = 0.5f;
    private const float FlashSeconds = 2;

    /// <summary>Leaves room for the outline of what is lit.</summary>
    private const float Gap = 8;

    private Tween? flash;
    private ProgressType? steady;

    public required IReadOnlyList<ProgressType> ProgressTypes { get; init; }

    public required CanvasGroup Light { get; init; }

    /// <summary>Puts out a light that stays, since the player has understood.</summary>
    public Button? Button { get; init; }

    /// <summary>Whether the light goes out by itself. Null leaves that to <see cref="QuestSettings.IntervalHighlight"/>.</summary>
    public bool? IntervalHighlight { get; init; }

    private bool Flashes => IntervalHighlight ?? World.Settings<QuestSettings>().IntervalHighlight ?? Button is null;

    /// <param name="radius">Of the corners of what is lit.</param>
    /// <param name="button">See <see cref="Button"/>.</param>
    /// <param name="intervalHighlight">See <see cref="IntervalHighlight"/>.</param>
    public static SpinnerQuestHighlight Add(
        UiRect lit, float radius, IReadOnlyList<ProgressType> types, Button? button = null, bool? intervalHighlight = null)
    {
        var light = lit.NewChild<CanvasGroup>("Light");
        light.Rect.Fill(-Gap, -Gap, -Gap, -Gap);
        light.Rect.AddImage("Ring", new FocusRingSprite(radius + Gap)).Rect.Fill();
        return lit.Object.Add(new SpinnerQuestHighlight
        {
            ProgressTypes = types, Light = light, Button = button, IntervalHighlight = intervalHighlight,
        });
    }

    protected override void OnCreated() => Hide();

    protected override void OnEnabled()
    {
        SpinnerQuestEvents.HighlightProgressType += OnHighlightRequested;
        SpinnerQuestEvents.QuestClaimed += OnQuestClaimed;
        Button?.Clicked += OnButtonClicked;
    }

    protected override void OnDisabled()
    {
        SpinnerQuestEvents.HighlightProgressType -= OnHighlightRequested;
        SpinnerQuestEvents.QuestClaimed -= OnQuestClaimed;
        Button?.Clicked -= OnButtonClicked;
    }

    private void OnHighlightRequested(ProgressType type, bool isOn)
    {
        if (!ProgressTypes.Contains(type))
            return;

        if (isOn && Object.GetInChildren<Control>() is { } lit)
            World.Get<UserInterface>().Focus.LeadBesideWorld(lit);

        if (!isOn)
            Hide();
        else if (Flashes)
            Flash();
        else
            (steady, Light.Alpha, Light.Object.IsActiveSelf) = (type, 1, true);
    }

    private void OnQuestClaimed(Quest quest)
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
