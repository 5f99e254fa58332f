/*
 * Polls three mouse buttons, the touches and the wheel each frame and raises the matching game
 * event when they meet the interface. Mouse and fingers take separate paths: only the mouse path
 * remembers a press, from which it works out clicks. OnCreated must have run before the first
 * FrameUpdate, as it fetches what both paths read.
 */
using Engine.Input;
using Engine.UI;

namespace Game.UI;

/// <summary>Tells the hub of every press, release, click and turn of the wheel that meets the interface, wherever that is.</summary>
public sealed class UIAnyInputDetector : Component, IFrameUpdate
{
    private const int MouseButtons = 3;
    private const double LongestClickSeconds = 0.25;

    private PlayerInput input = null!;
    private UserInterface userInterface = null!;
    /// <summary>
    /// One slot for all buttons: a press of another button replaces it, and a press beside the
    /// interface empties it.
    /// </summary>
    private (int Button, double Time)? press;

    public void FrameUpdate()
    {
        for (var button = 0; button < MouseButtons; button++)
            FollowMouse(button);

        for (var i = 0; i < input.Touches.Count; i++)
            FollowFinger(input.Touches[i]);

        if (input.Wheel != Vector2.Zero && userInterface.IsPointerOver())
            GameEvents.UiScroll.Raise();
    }

    protected override void OnCreated() => (input, userInterface) = (World.Get<PlayerInput>(), World.Get<UserInterface>());

    private bool IsOverUi(Vector2 position) => userInterface.TopmostAt(position) is not null;

    private void FollowMouse(int button)
    {
        if (input.IsButtonPressed(button))
        {
            press = userInterface.IsPointerOver() ? (button, World.Clock.UnscaledTime) : null;
            if (press is not null)
                GameEvents.UiPointerDown.Raise();
        }

        // Tested after the press, so down and up within one frame still make a click.
        if (input.IsButtonReleased(button) && userInterface.IsPointerOver())
            Release(button);
    }

    private void Release(int button)
    {
        GameEvents.UiPointerUp.Raise();
        // Pressed at 10.0 s, a release at 10.2 s clicks and one at 10.3 s doesn't.
        if (press is { } begun && begun.Button == button && World.Clock.UnscaledTime - begun.Time <= LongestClickSeconds)
            GameEvents.UiClick.Raise();
    }

    /// <summary>Fingers tap, they don't click.</summary>
    private void FollowFinger(in PointerState finger)
    {
        if (finger.IsPressed && IsOverUi(finger.PressPosition))
            GameEvents.UiPointerDown.Raise();

        if (finger.IsReleased && IsOverUi(finger.Position))
            GameEvents.UiPointerUp.Raise();
    }
}
