/*
 * Checks which pointer events the running game raises for input on its interface. The constructor
 * subscribes to four static events, which write into one list, and puts a single image as a button
 * in the middle of the canvas. Each test sends input through Send, which also runs the frame that
 * handles it, and then compares the list.
 */
using System.Numerics;
using Engine.Input;
using Engine.UI;
using Game.Core;

namespace Game.Tests.UI;

public sealed class UIAnyInputDetectorTests : IDisposable
{
    private static readonly Vector2 Outside = new(100, 1800);

    private readonly TestScreens game = new();
    private readonly List<string> heard = [];
    private Vector2 button;

    public UIAnyInputDetectorTests()
    {
        GameEvents.UiPointerDown += () => heard.Add("down");
        GameEvents.UiPointerUp += () => heard.Add("up");
        GameEvents.UiClick += () => heard.Add("click");
        GameEvents.UiScroll += () => heard.Add("scroll");
        game.Do(() =>
        {
            var canvas = new SceneObject("Canvas", game.World.Scenes.Active).Add<Canvas>();
            canvas.Rect.Fill().NewChild<Image>("Button").Rect.Around(540, 960, 200, 200);
            button = game.World.Get<UserInterface>().Space.ToPixels(new Vector2(540, 960));
        });
        // One frame with the button in place comes before any input.
        game.RunFrames(1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A release after 5 more frames still makes a click, one after 20 does not. The other mouse
    /// buttons follow the same rule.
    /// </summary>
    [Theory]
    [InlineData(0, 5, "down up click")]
    [InlineData(0, 20, "down up")]
    [InlineData(1, 5, "down up click")]
    [InlineData(2, 5, "down up click")]
    public void A_mouse_button_clicks_when_it_is_quick(int mouseButton, int frames, string expected)
    {
        Send(InputEvent.Move(button), PressOf(mouseButton));
        game.RunFrames(frames);
        Send(mouseButton == 0 ? InputEvent.Release() : InputEvent.Button(mouseButton, down: false));

        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void What_begins_beside_the_interface_is_no_click_on_it()
    {
        // Neither the press nor the wheel is heard outside the button.
        Send(InputEvent.Press(Outside), InputEvent.Wheel(Vector2.UnitY));
        // The release over the button is heard as "up", but there is no click, because the press
        // began elsewhere.
        Send(InputEvent.Move(button), InputEvent.Release());
        Send(InputEvent.Wheel(Vector2.UnitY));

        Assert.Equal(["up", "scroll"], heard);
    }

    [Fact]
    public void A_second_finger_counts_as_well()
    {
        Send(InputEvent.Press(Outside, id: 0));
        Send(InputEvent.Press(button, id: 1));
        // The second finger is heard going down and up on the button, yet no click follows while
        // the first is still held outside.
        Send(InputEvent.Release(id: 1));

        Assert.Equal(["down", "up"], heard);
    }

    /// <summary>
    /// A press of the first button carries its place, while the others carry none, so the pointer
    /// has to be moved there beforehand.
    /// </summary>
    private InputEvent PressOf(int mouseButton) => mouseButton == 0 ? InputEvent.Press(button) : InputEvent.Button(mouseButton, down: true);

    /// <summary>
    /// Events given in one call fall into the same frame; separate calls put a frame between them.
    /// </summary>
    private void Send(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var each in events)
            game.World.Get<PlayerInput>().Send(each);

        game.RunFrames(1);
    }
}
