using Engine.Localization;
using Engine.UI;
using Game.UI;
using QL.Sound;
using Tutorial.Scriptables;

namespace Tutorial.UI;

/// <summary>Stands in the place of a button that the player doesn't have yet. Pressed, it tells when that will come.</summary>
public sealed class LockedButton : UiComponent
{
    /// <summary>The term of what it tells, with a place for the level.</summary>
    public string Message { get; set; } = "Idle/UnlocksAt";

    /// <summary>Knows the level of the feature.</summary>
    [Inject]
    public TutorialConditionDataSO Conditions { get; set; } = null!;

    private TutorialType Feature { get; init; }

    private IconButton Button { get; init; } = null!;

    public static LockedButton Add(UiRect parent, string name, string icon, TutorialType feature, float size = 144)
    {
        var button = IconButton.Add(parent, name, Tone.Grey, icon, size);
        button.IsLocked = true;
        button.Button.Sound = SoundPresetId.Locked;
        return button.Object.Add(new LockedButton { Feature = feature, Button = button });
    }

    protected override void OnEnabled() => Button.Button.Clicked += Tell;

    protected override void OnDisabled() => Button.Button.Clicked -= Tell;

    private void Tell()
    {
        Button.Lock!.Transform.Punch(1.2f, 0.08f, 0.2f);
        var level = Conditions.GetConditionValue(Feature).ToString(CultureInfo.CurrentCulture);
        GameEvents.LockedButtonTapped.Raise(World.Get<Texts>().Get(Message, ("Level", level)), Rect);
    }
}
