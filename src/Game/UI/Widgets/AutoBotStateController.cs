using Engine.UI;

namespace Game.UI;

/// <summary>
/// A button for the bot that buys upgrades. It lights up while it is on, but doesn't switch the bot yet.
/// Nothing in the game shows it either; the gallery does, on its page MOTION.
/// </summary>
public sealed class AutoBotStateController : UiComponent
{
    private SceneObject activeState = null!;

    public QLButton Button { get; private set; } = null!;

    public static AutoBotStateController Add(UiRect parent)
    {
        var button = IconButton.Add(parent, "Auto bot", Tone.Blue, "replay");
        var light = button.Block.Face.AddImage("Active", new BoxSprite(Tone.Green.Top, Tone.Green.Bottom, radius: 22, rim: 5));
        light.Rect.Hang(Vector2.One, -8, -6, 44, 44);
        light.Object.IsActiveSelf = false;
        return button.Object.Add(new AutoBotStateController { Button = button.Button, activeState = light.Object });
    }

    protected override void OnCreated() => Button.Clicked += () => activeState.IsActiveSelf = !activeState.IsActiveSelf;
}
