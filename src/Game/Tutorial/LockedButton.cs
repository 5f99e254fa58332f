using Engine.Localization;
using Engine.UI;
using Game.UI;
using QL.Sound;
using Tutorial.Scriptables;

namespace Tutorial.UI;

/// <summary>
/// Stands in the place of a button that the player doesn't have yet. Pressed, it tells when that will come.
/// Nothing in the game shows it yet; the gallery does, on its page SIDE BUTTONS.
/// </summary>
public sealed class LockedButton : UiComponent
{
    [Inject]
    public ITutorialConditions Conditions { get; set; } = null!;

    /// <summary>What comes with the button.</summary>
    public TutorialType TutorialType { get; private init; }

    /// <summary>It tells the level that brings the button, in place of a <see cref="Message"/> of its own.</summary>
    public bool OverrideMessage { get; set; } = true;

    /// <summary>A term.</summary>
    public string Message { get; set; } = "";

    private Button Button { get; init; } = null!;

    private Image Lock { get; init; } = null!;

    public static LockedButton Add(UiRect parent, string name, string icon, TutorialType tutorialType, float size = 144)
    {
        var button = IconButton.Add(parent, name, Tone.Grey, icon, size);
        button.Icon.Alpha = Parts.LockedAlpha;
        button.Button.Sound = SoundPresetId.Locked;
        return button.Object.Add(new LockedButton { TutorialType = tutorialType, Button = button.Button, Lock = button.Block.Face.AddLock(size) });
    }

    protected override void OnEnabled() => Button.Clicked += Tell;

    protected override void OnDisabled() => Button.Clicked -= Tell;

    private void Tell()
    {
        Lock.Transform.Punch(1.2f, 0.08f, 0.2f);
        var texts = World.Get<Texts>();
        GameEvents.LockedButtonTapped.Raise(OverrideMessage ? TellLevel(texts) : texts.Get(Message), Rect);
    }

    private string TellLevel(Texts texts) =>
        texts.Get("Idle/UnlocksAt", ("Level", Conditions.GetConditionValue(TutorialType).ToString(CultureInfo.CurrentCulture)));
}
