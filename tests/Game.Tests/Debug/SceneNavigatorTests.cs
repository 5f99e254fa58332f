/*
 * Builds two small scenes that hold nothing but a navigator and clicks through them. The active
 * scene and the buttons that can be pressed must follow: back is off in the first scene, forward
 * is off in the last.
 */
using Engine.UI;
using Game.Debug.Walk;
using Game.Tests.UI;

namespace Game.Tests.Debug;

public sealed class SceneNavigatorTests : IDisposable
{
    private static readonly string[] Scenes = ["one", "two"];

    private readonly UiWorld ui = new();

    /// <summary>
    /// Looked up anew each time, because a loaded scene brings a navigator of its own. Single fails
    /// if the one of the scene before is still there.
    /// </summary>
    private Button[] Buttons => [.. ui.World.FindAll<SceneNavigator>().Single().Object.GetAllInChildren<Button>()];

    public void Dispose() => ui.Dispose();

    [Fact]
    public void Its_buttons_lead_from_scene_to_scene_and_end_with_the_last()
    {
        foreach (var name in Scenes)
            ui.World.Scenes.Register(name, static root => SceneNavigator.AddTo(root.World, Scenes));

        ui.World.Run(() => ui.World.Scenes.Load("one", additive: false));
        ui.Run(0.1);
        Assert.Equal([false, true], Buttons.Select(button => button.Interactable));

        Click(Buttons[1]);
        Assert.Equal("two", ui.World.Scenes.Active.Name);
        Assert.Equal([true, false], Buttons.Select(button => button.Interactable));

        Click(Buttons[0]);
        Assert.Equal("one", ui.World.Scenes.Active.Name);
    }

    private void Click(Button button)
    {
        ui.World.Run(button.Click);
        // The new scene needs some time after the click before its name and buttons can be
        // checked.
        ui.Run(0.1);
    }
}
