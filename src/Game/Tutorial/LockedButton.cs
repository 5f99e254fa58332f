using Engine.Localization;
using Engine.UI;
using Game.UI;

namespace Tutorial.UI;

/// <summary>Stands in the place of a button that the player doesn't have yet. Pressed, it tells when that will come.</summary>
public sealed class LockedButton : UiComponent
{
    /// <summary>What it tells, with a place for the level.</summary>
    public string Message { get; init; } = "Idle/UnlocksAt";

    /// <summary>From which on the player has the button.</summary>
    public int Level { get; set; }

    private IconButton Button { get; init; } = null!;

    private Image Lock { get; init; } = null!;

    public static LockedButton Add(UiRect parent, string name, string icon, float size = 144)
    {
        var button = IconButton.Add(parent, name, Tone.Grey, icon, size);
        button.Icon.Alpha = 0.55f;
        var sign = button.Block.Face.AddIcon("lock");
        sign.Rect.Hang(new Vector2(0.5f), 0, -3, size * 0.58f, size * 0.58f);
        return button.Object.Add(new LockedButton { Button = button, Lock = sign });
    }

    protected override void OnEnabled() => Button.Button.Clicked += Tell;

    protected override void OnDisabled() => Button.Button.Clicked -= Tell;

    private void Tell()
    {
        Lock.Transform.Punch(1.2f, 0.08f, 0.2f);
        var text = World.Get<Texts>().Get(Message, ("Level", Level.ToString(CultureInfo.CurrentCulture)));
        GameEvents.LockedButtonTapped.Raise(text, Rect);
    }
}
