/*
 * Checks how PlayerInput turns a stream of events into what a game can ask during one frame.
 * Events are sent at any time and take effect at BeginFrame, and the helper Frame does both. The
 * tests cover events that come too fast for the frame rate, the choice of the finger that acts as
 * pointer, the device the player uses, and controllers that come, go and stand in for keys. xUnit
 * makes a new instance per test, so each starts with untouched input.
 */
using Engine.Input;

namespace Engine.Tests.Input;

public sealed class PlayerInputTests
{
    private readonly PlayerInput input = new();

    [Fact]
    public void Press_and_drag_may_share_a_frame()
    {
        Frame(InputEvent.Press(new(10, 20)), InputEvent.Move(new(10, 50)));

        Assert.True(input.Pointer is { IsPressed: true, IsHeld: true });
        Assert.Equal((new Vector2(10, 20), new Vector2(10, 50)), (input.Pointer.PressPosition, input.Pointer.Position));
        // Movement counts from the press at (10, 20), so the drag to (10, 50) isn't lost although
        // both came in one frame.
        Assert.Equal(new Vector2(0, 30), input.Pointer.Delta);
    }

    [Fact]
    public void Two_quick_clicks_between_two_frames_are_both_seen()
    {
        // Four changes in one frame are handed out one per frame, so that no click is swallowed.
        // The first is visible at once, which is why the loop reads before it moves on.
        Frame(InputEvent.Press(default), InputEvent.Release(), InputEvent.Press(default), InputEvent.Release());

        var phases = new List<PointerPhase>();
        for (var i = 0; i < 5; i++)
        {
            phases.Add(input.Pointer.Phase);
            Frame();
        }

        Assert.Equal(
            [PointerPhase.Pressed, PointerPhase.Released, PointerPhase.Pressed, PointerPhase.Released, PointerPhase.Up], phases);
    }

    [Fact]
    public void A_key_tapped_between_two_frames_is_seen()
    {
        Frame(InputEvent.Key(Key.B, true), InputEvent.Key(Key.B, false));
        // The key is already up again, but counts as held for this frame. Its release is told in
        // the next one, and only there.
        Assert.True(input.IsPressed(Key.B) && input.IsHeld(Key.B));

        Frame();
        Assert.True(input.IsReleased(Key.B) && !input.IsHeld(Key.B));

        Frame();
        Assert.False(input.IsReleased(Key.B));
    }

    [Fact]
    public void The_left_button_is_the_pointer_and_the_others_are_their_own()
    {
        Frame(InputEvent.Press(default), InputEvent.Button(2, true));
        // Press without an id is the left button, number 0, so it shows among the buttons as well
        // as in the pointer.
        Assert.Equal([true, false, true], Enumerable.Range(0, 3).Select(input.IsButtonPressed));

        Frame(InputEvent.Release());
        Assert.Equal([false, false, true], Enumerable.Range(0, 3).Select(input.IsButtonHeld));
        Assert.True(input.IsButtonReleased(0));
    }

    [Fact]
    public void The_first_finger_stays_in_charge_while_others_come_and_go()
    {
        Frame(InputEvent.Press(new(1, 1), id: 0));
        Frame(InputEvent.Press(new(9, 9), id: 1), InputEvent.Move(new(2, 2), id: 0));
        Assert.Equal((0, new Vector2(2, 2)), (input.Pointer.Id, input.Pointer.Position));
        Assert.Equal([0, 1], input.Touches.Select(touch => touch.Id));

        Frame(InputEvent.Release(id: 0));
        // A lifted finger stays in the list for one frame, so that its release can be seen.
        Assert.True(input.Pointer.IsReleased && input.Touches[0].IsReleased && input.Touches[1].IsHeld);

        Frame();
        Assert.Equal([1], input.Touches.Select(touch => touch.Id));
        // The second finger still rests on the screen, but doesn't inherit the pointer.
        Assert.False(input.Pointer.IsHeld);
    }

    [Fact]
    public void A_finger_that_only_rests_gives_way_to_one_that_is_drawn()
    {
        Frame(InputEvent.Press(new(1, 1), id: 0));
        Frame(InputEvent.Press(new(90, 90), id: 1));
        // Moves of 1 and 2 are too small to count as drawing, so the first finger keeps the
        // pointer.
        Frame(InputEvent.Move(new(2, 1), id: 0), InputEvent.Move(new(88, 90), id: 1));
        Assert.Equal(0, input.Pointer.Id);

        Frame(InputEvent.Move(new(90, 50), id: 1));
        // At 40 from where it went down, the second finger takes over. The pointer reports a new
        // press, at the place where that finger first touched and not where it is now.
        Assert.Equal((1, true, new Vector2(90, 90)), (input.Pointer.Id, input.Pointer.IsPressed, input.Pointer.PressPosition));

        // The first finger now moves far as well, but comes too late: the pointer isn't handed
        // back, and its release doesn't end the hold.
        Frame(InputEvent.Move(new(50, 1), id: 0), InputEvent.Release(id: 0));
        Assert.Equal((1, PointerPhase.Held), (input.Pointer.Id, input.Pointer.Phase));
    }

    [Fact]
    public void The_mouse_is_back_as_soon_as_it_moves_after_a_touch()
    {
        Frame(InputEvent.Press(new(1, 1), id: 0));
        Frame(InputEvent.Release(id: 0));
        // A move without an id comes from the mouse.
        Frame(InputEvent.Move(new(9, 9)));

        Assert.Equal((PlayerInput.Mouse, new Vector2(9, 9)), (input.Pointer.Id, input.Pointer.Position));
    }

    [Fact]
    public void The_last_press_tells_what_the_player_plays_with()
    {
        Frame(InputEvent.Key(Key.B, true));
        // Letting go of a key, moving the mouse and a slight push of the stick are no presses, so
        // the keys stay in use.
        Frame(InputEvent.Key(Key.B, false), InputEvent.Move(new(9, 9)), InputEvent.Stick(new(0.1f, 0)));
        Assert.Equal(InputDevice.Keys, input.Device);

        Frame(InputEvent.Key(Key.PadSouth, true));
        Assert.Equal(InputDevice.Controller, input.Device);

        Frame(InputEvent.Press(default));
        Frame(InputEvent.Release());
        Assert.Equal(InputDevice.Pointer, input.Device);
    }

    [Fact]
    public void Only_a_controller_that_is_there_can_be_expected()
    {
        input.Expect(InputDevice.Keys);
        // No controller has been reported yet, so this wish is ignored and the keys remain.
        input.Expect(InputDevice.Controller);
        Assert.Equal(InputDevice.Keys, input.Device);

        Frame(InputEvent.Controller(ControllerKind.Letters));
        input.Expect(InputDevice.Controller);
        Assert.Equal(InputDevice.Controller, input.Device);
    }

    [Fact]
    public void A_controller_that_is_gone_holds_nothing_and_lets_nothing_go()
    {
        Frame(InputEvent.Controller(ControllerKind.Letters), InputEvent.Key(Key.PadSouth, true), InputEvent.Stick(new(0, -1)));
        Frame(InputEvent.Controller(ControllerKind.None));
        Assert.True(input.HasLostController);
        // The button is neither held nor released. A release would set off whatever the game does
        // when a button is let go.
        Assert.False(input.IsHeld(Key.PadSouth) || input.IsReleased(Key.PadSouth));
        Assert.Equal(Vector2.Zero, input.Stick);

        Frame(InputEvent.Key(Key.Escape, true));
        // A press on another device shows that the player goes on without the controller.
        Assert.False(input.HasLostController);
    }

    [Fact]
    public void Buttons_of_a_controller_do_what_a_key_does_but_write_nothing()
    {
        Frame(InputEvent.Key(Key.PadWest, true));
        // The west button acts as the space key, but types no space into a text.
        Assert.Equal((true, true, false), (input.IsPressed(Key.Space), input.IsHeld(Key.Space), input.IsTyped(Key.Space)));

        Frame(InputEvent.Key(Key.Space, true), InputEvent.Key(Key.PadWest, false));
        // Two sources hold the same key. Letting go of one while the other is down is no release;
        // that comes when the last is up.
        Assert.Equal((true, false), (input.IsHeld(Key.Space), input.IsReleased(Key.Space)));

        Frame(InputEvent.Key(Key.Space, false));
        Assert.True(input.IsReleased(Key.Space));
    }

    /// <summary>
    /// Stands for one frame: what came in since the last one, then the step that makes it visible.
    /// Without events, time just moves on by a frame.
    /// </summary>
    private void Frame(params InputEvent[] events)
    {
        foreach (var each in events)
            input.Send(each);

        input.BeginFrame();
    }
}
