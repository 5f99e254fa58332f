/*
 * Drives the interface with presses, moves, releases and wheel turns and checks which buttons hear
 * a click. Each test builds its scene on its own Stage, sends events through Frame or Tap, and
 * compares the calls list, to which buttons made by AddButton add their name when clicked. Places
 * are given in canvas units and turned into window pixels by Pixel or by Tap. Time matters as much
 * as place: Tap first lets its pause go by in the world, and several tests depend on whether that
 * pause is the usual 0.5 seconds or a shorter one.
 */
using Engine.Input;
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// Center of the 1080 x 1920 canvas, which is pixel (270, 480) in the stage's own window.
    /// </summary>
    private static readonly Vector2 Middle = new(540, 960);

    private readonly Stage stage = new();
    /// <summary>
    /// Names of the clicked buttons in the order of their clicks. It is not emptied between the
    /// steps of a test, so later assertions repeat the earlier names.
    /// </summary>
    private readonly List<string> calls = [];

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_tap_reaches_the_topmost_button_only()
    {
        // Both buttons cover the same place, and the later sibling lies on top.
        AddButton("Behind", Middle);
        AddButton("Front", Middle);
        stage.Tap(Middle);
        Assert.Equal(["Front"], calls);

        // A canvas lifted above the others wins, wherever it stands in the tree.
        var lifted = stage.AddCanvas("Lifted", stage.Root.Transform, order: 100, overrides: true);
        AddButton("Lifted", Middle, lifted.Transform);
        AddButton("Last", Middle);
        stage.Tap(Middle);
        Assert.Equal(["Front", "Lifted"], calls);
    }

    [Theory]
    [InlineData(540, 960, 0, 0)]
    [InlineData(1600, 900, 0, 0)]
    [InlineData(360, 800, 0, 60)]
    public void A_tap_hits_what_is_seen_in_every_window(int width, int height, int bottom, int top)
    {
        stage.Screen.Resize(width, height, new Rect(0, bottom, width, height - top - bottom));
        // Reaches from 980 to 1080 and from 1820 to 1920, so it fills the upper right corner of
        // the 1080 x 1920 area.
        AddButton("Corner", new Vector2(1030, 1870));
        // The area is fitted whole into what the safe rectangle leaves and centered there. At 1600
        // x 900 the height decides: the scale is 900 / 1920 = 0.46875, the area is 506.25 pixels
        // wide and its right edge lies at 1053.125. At 360 x 800 with 60 taken off the top the
        // width decides, and the upper edge lies at (740 + 640) / 2 = 690.
        var scale = Math.Min(width / 1080f, (height - top) / 1920f);
        var corner = new Vector2((width + (1080 * scale)) / 2, (height - top + (1920 * scale)) / 2);

        // 50 units in from the corner is the middle of the button; the second press, 120 units in,
        // is 20 past its left edge and must miss.
        stage.Frame(InputEvent.Press(corner - (new Vector2(50) * scale)));
        stage.Frame(InputEvent.Release());
        stage.Frame(InputEvent.Press(corner - (new Vector2(120, 50) * scale)));
        stage.Frame(InputEvent.Release());

        Assert.Equal(["Corner"], calls);
    }

    [Fact]
    public void A_press_that_leaves_the_button_is_no_click()
    {
        var button = AddButton("Button", Middle);
        stage.Frame(InputEvent.Press(Pixel(Middle)));
        Assert.Equal(ControlState.Pressed, button.State);

        // The button reaches 50 units from its center, so 200 is well outside when the release
        // comes.
        stage.Frame(InputEvent.Move(Pixel(Middle + new Vector2(200, 0))));
        stage.Frame(InputEvent.Release());

        Assert.Empty(calls);
        Assert.Equal(ControlState.Normal, button.State);
    }

    [Fact]
    public void A_press_that_the_system_takes_away_is_no_click()
    {
        var button = AddButton("Button", Middle);
        stage.Frame(InputEvent.Press(Pixel(Middle)), InputEvent.Cancel());
        stage.Frame();
        // The press is gone but the pointer still rests on the button, hence Highlighted and not
        // Normal.
        Assert.Equal((0, ControlState.Highlighted), (calls.Count, button.State));

        stage.Frame(InputEvent.Press(Pixel(Middle)));
        stage.Frame(InputEvent.Release());
        Assert.Single(calls);
    }

    [Fact]
    public void Tapping_on_does_not_press_what_the_first_tap_has_brought()
    {
        AddButton("Buy", Middle);
        var leave = AddButton("Leave", Middle);
        leave.Clicked += () => leave.Object.IsActiveSelf = false;
        // The first tap hides Leave and uncovers Buy. The other four land on Buy after only 0.2
        // seconds each and must not count.
        for (var i = 0; i < 5; i++)
            stage.Tap(Middle, pause: 0.2);

        Assert.Equal(["Leave"], calls);
        // The usual pause of 0.5 seconds is long enough for Buy to take the tap.
        stage.Tap(Middle);
        Assert.Equal(["Leave", "Buy"], calls);
    }

    [Fact]
    public void Nothing_is_sold_before_one_can_have_read_what_it_costs()
    {
        var buy = AddButton("Buy", Middle + new Vector2(0, 300));
        buy.IsCostly = true;
        buy.Object.IsActiveSelf = false;
        AddButton("Leave", Middle).Clicked += () => buy.Object.IsActiveSelf = true;
        stage.Tap(Middle, pause: 0.3);
        // Buy has been in sight for little more than 0.3 seconds, too short for a costly button
        // even though the pointer had to travel to it.
        stage.Tap(Middle + new Vector2(0, 300), pause: 0.3);
        Assert.Equal(["Leave"], calls);

        stage.Tap(Middle + new Vector2(0, 300));
        Assert.Equal(["Leave", "Buy"], calls);
    }

    [Fact]
    public void What_comes_under_a_resting_pointer_is_not_bought_by_clicking_on_at_a_quiet_pace()
    {
        var buy = AddButton("Buy", Middle);
        buy.IsCostly = true;
        buy.Object.IsActiveSelf = false;
        var leave = AddButton("Leave", Middle);
        leave.Clicked += () => leave.Object.IsActiveSelf = false;
        stage.Tap(Middle);
        stage.World.Frame(1);
        buy.Object.IsActiveSelf = true;
        // A full second would do for an ordinary button. This one is costly and came up under a
        // pointer that has not moved since the last tap, so the first tap on it is not taken; the
        // next one is.
        stage.Tap(Middle, pause: 1);
        Assert.Equal(["Leave"], calls);

        stage.Tap(Middle);
        Assert.Equal(["Leave", "Buy"], calls);

        // Whoever goes to it wants it.
        leave.Object.IsActiveSelf = true;
        // Leave was added after Buy and covers it again, so this tap hides Leave and brings Buy
        // back under the pointer.
        stage.Tap(Middle);
        // 45 units up is still inside the button's 50, but the pointer has moved, and Buy takes
        // the very first tap.
        stage.Tap(Middle + new Vector2(0, 45));
        Assert.Equal(["Leave", "Buy", "Leave", "Buy"], calls);
    }

    [Fact]
    public void In_a_list_that_allows_it_players_may_tap_on_as_the_rows_come()
    {
        var list = stage.AddImage("List", Middle, new Vector2(900)).Object.Add<ScrollView>();
        list.TakesHastyTaps = true;
        // The last one added lies on top, so the names are listed from the bottom up. Each click
        // hides its row and uncovers the next.
        foreach (var name in (string[])["Third", "Second", "First"])
        {
            var row = AddButton(name, Middle, list.Transform);
            row.Clicked += () => row.Object.IsActiveSelf = false;
        }

        for (var i = 0; i < 3; i++)
            stage.Tap(Middle, pause: 0.2);

        Assert.Equal(["First", "Second", "Third"], calls);
    }

    [Fact]
    public void Whoever_goes_on_tapping_is_heard_in_the_end()
    {
        AddButton("Buy", Middle);
        var leave = AddButton("Leave", Middle);
        leave.Clicked += () => leave.Object.IsActiveSelf = false;
        // One tap for Leave and twelve in haste. Four of those were not enough in the shorter test
        // above, so the point at which Buy gives in must lie between the two.
        for (var i = 0; i < 13; i++)
            stage.Tap(Middle, pause: 0.2);

        Assert.Contains("Buy", calls);
    }

    [Fact]
    public void Whoever_taps_while_waiting_for_a_button_is_heard_soon_after_it_comes()
    {
        stage.AddImage("Screen", Middle, new Vector2(900));
        // This tap meets only the image, so the player is already tapping when the button appears.
        stage.Tap(Middle);
        AddButton("Continue", Middle);
        for (var i = 0; i < 8; i++)
            stage.Tap(Middle, pause: 0.2);

        Assert.NotEmpty(calls);
    }

    [Fact]
    public void In_a_slow_frame_a_press_counts_where_it_began()
    {
        AddButton("Button", Middle);

        // Both events come in one frame. The press is judged at its own place, 400 units above the
        // button, and the move shows only after the next frame.
        stage.Frame(InputEvent.Press(Pixel(Middle + new Vector2(0, 400))), InputEvent.Move(Pixel(Middle)));
        Assert.False(stage.Ui.IsPointerOver());

        stage.Frame();
        Assert.True(stage.Ui.IsPointerOver());
    }

    [Fact]
    public void Groups_lock_and_open_everything_below()
    {
        AddButton("Behind", Middle);
        var group = stage.New<CanvasGroup>("Group", stage.Root.Transform);
        group.Object.Add<UiRect>();
        var button = AddButton("Front", Middle, group.Transform);

        group.Interactable = false;
        Assert.Equal(ControlState.Disabled, button.State);
        // A locked group still stops the pointer, so the tap reaches neither its own button nor
        // the one behind.
        stage.Tap(Middle);
        Assert.Empty(calls);

        // Now the pointer passes through the group, and the button behind gets the tap.
        group.BlocksPointer = false;
        stage.Tap(Middle);
        Assert.Equal(["Behind"], calls);
    }

    [Fact]
    public void Drawing_a_list_takes_the_press_from_its_button()
    {
        var scroll = AddList();
        var content = scroll.Content!;
        AddButton("Row", Middle, content.Transform);

        stage.Tap(Middle);
        Assert.Equal(["Row"], calls);
        // 1 is the top of the list: the tap has not moved it.
        Assert.Equal(1, scroll.NormalizedPosition.Y);

        stage.Frame(InputEvent.Press(Pixel(Middle)));
        for (var i = 1; i <= 10; i++)
            stage.Frame(InputEvent.Move(Pixel(Middle + new Vector2(0, i * 20))));

        stage.Frame(InputEvent.Release());
        Assert.Equal(["Row"], calls);
        // The content starts at 200 and the finger moves up by 200, which makes 400 at most
        // without any swing; the range allows for some loss or gain on the way.
        Assert.InRange(content.AnchoredPosition.Y, 360, 420);

        // It swings on, comes to rest and never ends up past its end.
        for (var i = 0; i < 300; i++)
            stage.Frame();

        Assert.Equal(Vector2.Zero, scroll.Velocity);
        // The lower end is at 200 + (1000 - 400) = 800. At least 450 shows that the list went on
        // after the release.
        Assert.InRange(content.AnchoredPosition.Y, 450, 800.5f);
    }

    [Fact]
    public void The_wheel_moves_a_list_smoothly_and_never_past_its_ends()
    {
        var list = AddList();
        AddButton("Row", Middle, list.Content!.Transform);

        // A fast turn goes as far as its single lines.
        Assert.Equal([150, 450, 600, 450, 0], new[] { -1, -2, -9, 1, 9 }.Select(Turn));
        Assert.Empty(calls);

        // Turns the wheel once, lets 60 frames pass and gives the distance from the top. A line is
        // worth 150 units and the way ends at 600, so -1, -2 and -9 lead to 150, 450 and 600. Each
        // turn starts where the last one ended, so their order counts.
        double Turn(int lines)
        {
            var before = Top();
            stage.Frame(InputEvent.Move(Pixel(Middle)), InputEvent.Wheel(new Vector2(0, lines)));
            // Smooth means that the first frame moves the list by more than one unit and still
            // leaves more than one for the frames after it.
            Assert.NotInRange(Math.Abs(Top() - before), 0, 1);
            var first = Top();
            for (var i = 0; i < 60; i++)
                stage.Frame();

            Assert.NotInRange(Math.Abs(Top() - first), 0, 1);
            return Math.Round(Top());
        }

        float Top() => list.Content!.AnchoredPosition.Y - 200;
    }

    [Fact]
    public void Two_fingers_press_two_buttons()
    {
        var left = new Vector2(200, 300);
        var right = new Vector2(800, 300);
        AddButton("Left", left);
        AddButton("Right", right);

        stage.Frame(InputEvent.Press(Pixel(left), 0), InputEvent.Press(Pixel(right), 1));
        stage.Frame(InputEvent.Release(1));
        stage.Frame(InputEvent.Release(0));

        // Clicks come with the release, so the finger lifted first is heard first.
        Assert.Equal(["Right", "Left"], calls);
    }

    [Fact]
    public void Two_fingers_at_once_tap_once_but_one_that_rests_leaves_the_button_to_others()
    {
        AddButton("Button", Middle);
        stage.Frame(InputEvent.Press(Pixel(Middle), 0));
        stage.Frame(InputEvent.Press(Pixel(Middle), 1));
        // The first finger is still down and only a frame older, so the two count as one touch and
        // this release alone gives no click.
        stage.Frame(InputEvent.Release(1));
        Assert.Empty(calls);

        // Finger 0 is never lifted. After half a second it counts as resting, and finger 1 can tap
        // the button by itself.
        stage.World.Frame(0.5);
        stage.Frame(InputEvent.Press(Pixel(Middle), 1));
        stage.Frame(InputEvent.Release(1));
        Assert.Single(calls);
    }

    [Fact]
    public void After_a_touch_nothing_is_lit_under_the_mouse_until_it_moves()
    {
        var button = AddButton("Button", Middle);
        stage.Frame(InputEvent.Move(Pixel(Middle)));
        Assert.Equal(ControlState.Highlighted, button.State);

        // A press with a finger number is a touch, while the move above was the mouse, whose last
        // place is still over the button.
        stage.Frame(InputEvent.Press(Pixel(new Vector2(100)), 0));
        stage.Frame(InputEvent.Release(0));
        Assert.Equal(ControlState.Normal, button.State);

        stage.Frame(InputEvent.Move(Pixel(Middle + Vector2.One)));
        Assert.Equal(ControlState.Highlighted, button.State);
    }

    [Fact]
    public void Nothing_is_lit_that_a_held_mouse_only_crosses()
    {
        var button = AddButton("Button", Middle);
        stage.Frame(InputEvent.Press(Pixel(new Vector2(100))));
        stage.Frame(InputEvent.Move(Pixel(Middle)));
        Assert.Equal(ControlState.Normal, button.State);

        stage.Frame(InputEvent.Release());
        Assert.Equal(ControlState.Highlighted, button.State);
    }

    [Fact]
    public void A_drag_that_fails_is_reported_and_the_frame_goes_on()
    {
        var reported = new List<string>();
        // The stage's own handler throws, which would end the test at the first failure.
        stage.World.OnComponentFailed = (component, _) => reported.Add(component.GetType().Name);
        stage.AddImage("Stick", Middle, new Vector2(100)).Object.Add<BrokenStick>();

        stage.Frame(InputEvent.Press(Pixel(Middle)));
        stage.Frame(InputEvent.Move(Pixel(Middle + new Vector2(50, 0))));
        stage.Frame(InputEvent.Release());

        // One failure comes from the move and one from the release: the end of a drag is still
        // told to a component whose drag has failed.
        Assert.Equal([nameof(BrokenStick), nameof(BrokenStick)], reported);
    }

    /// <summary>
    /// Events carry window pixels while the tests reckon in canvas units. The space is asked at
    /// each call, so the result follows the current window.
    /// </summary>
    private Vector2 Pixel(Vector2 point) => stage.Ui.Space.ToPixels(point);

    /// <summary>400 high, with a content of 1000.</summary>
    private ScrollView AddList()
    {
        var view = stage.AddImage("View", Middle, new Vector2(400));
        view.Object.Add<RectMask>();
        var scroll = view.Object.Add<ScrollView>();
        // With the pivot on its upper edge and 200 above the center of the view, the content
        // starts flush with the top. Scrolling raises its anchored Y from 200 to 800.
        var content = stage.AddImage("Content", Middle, new Vector2(400, 1000), view.Transform).Rect;
        (content.Pivot, content.AnchoredPosition) = (new Vector2(0.5f, 1), new Vector2(0, 200));
        scroll.Content = content;
        return scroll;
    }

    /// <summary>
    /// The center is a point of the canvas whatever the parent is. The name is noted by the first
    /// handler, so it is in the list before a handler added by a test hides the button.
    /// </summary>
    private Button AddButton(string name, Vector2 center, Transform? parent = null)
    {
        var button = stage.AddImage(name, center, new Vector2(100), parent).Object.Add<Button>();
        button.Clicked += () => calls.Add(name);
        return button;
    }

    private sealed class BrokenStick : Component, IPointerDrag
    {
        public void PointerDrag(in PointerEvent pointer) => throw new InvalidOperationException("broken");

        public void PointerDragEnd(in PointerEvent pointer) => throw new InvalidOperationException("broken");
    }
}
