using Engine.Localization;
using Engine.UI;
using Game.UI;
using QL.Sound;

namespace Tutorial.UI;

/// <summary>
/// Stands in the place of a button that the player doesn't have yet. Pressed, it tells when that will come.
/// Nothing in the game shows it yet; the gallery does, on its page SIDE BUTTONS.
/// </summary>
public sealed class LockedButton : UiComponent
{
    /// <summary>The term of what it tells, with a place for the level.</summary>
    public string Message { get; set; } = "Idle/UnlocksAt";

    private int Level { get; init; }

    private IconButton Button { get; init; } = null!;

    /// <param name="level">That brings the button.</param>
    public static LockedButton Add(UiRect parent, string name, string icon, int level, float size = 144)
    {
        var button = IconButton.Add(parent, name, Tone.Grey, icon, size);
        button.IsLocked = true;
        button.Button.Sound = SoundPresetId.Locked;
        return button.Object.Add(new LockedButton { Level = level, Button = button });
    }

    protected override void OnEnabled() => Button.Button.Clicked += Tell;

    protected override void OnDisabled() => Button.Button.Clicked -= Tell;

    private void Tell()
    {
        Button.Lock!.Transform.Punch(1.2f, 0.08f, 0.2f);
        GameEvents.LockedButtonTapped.Raise(World.Get<Texts>().Get(Message, ("Level", Level.ToString(CultureInfo.CurrentCulture))), Rect);
    }
}
