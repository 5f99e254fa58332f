/*
 * Leads the focus around a Stage by keys, stick and pointer, and compares which control has it and
 * which buttons were clicked. Follow presses and releases keys one after another and returns the
 * focused name after each; buttons from AddButton write their names into calls when clicked.
 * Controls without a popup lie beside the game's world, where some keys are left to the game,
 * while AddPopup covers all that was there before. Time matters in many tests, because presses
 * that come too soon after a change are ignored, so Wait or a long World.Frame stands between the
 * steps.
 */
using Engine.Input;
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class KeyFocusTests : IDisposable
{
    /// <summary>
    /// The centre of a screen of 1080 x 1920 units, with y going up. Pointer events take pixels
    /// instead, half as many.
    /// </summary>
    private static readonly Vector2 Middle = new(540, 960);

    private readonly Stage stage = new();
    /// <summary>
    /// Names of the clicked buttons in the order of their clicks, shared by all buttons of a test.
    /// </summary>
    private readonly List<string> calls = [];

    private string? Focused => stage.Ui.Focus.Current?.Object.Name;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Arrows_lead_to_the_nearest_control_and_stay_on_the_last()
    {
        AddButton("Top left", new Vector2(200, 1700));
        AddButton("Top right", new Vector2(900, 1650));
        AddButton("Left", new Vector2(220, 300), size: 200);
        AddButton("Middle", new Vector2(540, 300), size: 200);
        AddButton("Small", new Vector2(600, 240), size: 40);
        AddButton("Off", new Vector2(540, 900)).Interactable = false;
        Assert.Null(Focused);

        // The first arrow only brings the focus, here to Left. The later Down from Top right
        // passes over Off, which would be nearer but can't be used, and at an edge the focus stays
        // where it is.
        var seen = Follow(Key.Down, Key.Right, Key.Down, Key.Left, Key.Left, Key.Up, Key.Right, Key.Right, Key.Down, Key.Down, Key.Down);

        Assert.Equal(["Left", "Middle", "Small", "Middle", "Left", "Top left", "Top right", "Top right", "Middle", "Small", "Small"], seen);
    }

    [Fact]
    public void What_lies_on_a_card_is_not_in_the_way_to_the_next_card()
    {
        AddButton("First", new Vector2(200, 300), size: 300);
        AddButton("Second", new Vector2(550, 300), size: 300);
        AddButton("On first", new Vector2(270, 380), size: 120);

        // On first lies within First, whose square reaches from 50 to 350. Sideways it is skipped
        // in both directions, though it is nearer to Second than the centre of First; only Up and
        // Down lead onto it and off again.
        Assert.Equal(["First", "Second", "First", "On first", "First"], Follow(Key.Right, Key.Right, Key.Left, Key.Up, Key.Down));
    }

    [Fact]
    public void What_lies_on_a_card_beside_the_world_has_a_way_of_its_own_that_nobody_crosses()
    {
        var card = AddButton("Card", Middle, size: 400);
        AddButton("Diamonds", Middle + new Vector2(120, -150), card.Transform);
        AddButton("Explain", Middle + new Vector2(100, 110), card.Transform);
        AddButton("Next card", Middle + new Vector2(450, 0), size: 400);
        AddButton("Above", Middle + new Vector2(0, 500));
        // The proposal decides where the first arrow brings the focus.
        stage.Ui.Focus.Proposal = card;

        // Arrows and Tab treat the card as one thing and pass over the two buttons on it. After
        // the last control Tab leads to null, which means the world.
        Assert.Equal(["Card", "Card", "Above", "Card", "Next card", null], Follow(Key.Down, Key.Down, Key.Up, Key.Down, Key.Tab, Key.Tab));
        Assert.Equal(["Above", "Card"], Follow(Key.Tab, Key.Tab));
        Assert.Equal(["Explain", "Diamonds", "Card"], Follow(Key.I, Key.I, Key.PadNorth));
        Assert.Equal(["Explain", "Card", "Explain", "Next card", "Next card"], Follow(Key.I, Key.Down, Key.I, Key.Right, Key.I));
    }

    [Theory]
    [InlineData(true, 0.2, false)]
    [InlineData(true, 0.7, true)]
    [InlineData(false, 0, true)]
    public void What_is_precious_is_paid_only_a_moment_after_an_arrow_and_a_press_before_that_is_heard(bool isPrecious, double seconds, bool isPaid)
    {
        AddButton("Beside", Middle - new Vector2(300, 0));
        var rocket = stage.AddImage("Rocket", Middle, new Vector2(100)).Object.Add(new RefusingButton { IsCostly = true, IsPrecious = isPrecious });
        rocket.Clicked += () => calls.Add("Rocket");
        // Tab lands on Beside, the left one in the row, so that an arrow is what leads to Rocket
        // and starts the delay.
        Follow(Key.Tab, Key.Right);

        Wait(seconds);
        Follow(Key.Enter);
        // A press either pays or is refused, so one of the two counts is 1 and the other 0; none
        // may vanish unheard.
        Assert.Equal((isPaid ? 1 : 0, isPaid ? 0 : 1), (calls.Count, rocket.Refusals));

        // For the refused press this makes 0.2 + 0.45 = 0.65 seconds since the arrow, enough to
        // pay. The refusal must not begin the delay anew.
        Wait(0.45);
        Follow(Key.Enter);
        Assert.Equal(isPaid ? 2 : 1, calls.Count);
    }

    [Fact]
    public void What_was_bought_beside_the_world_keeps_the_focus_when_the_next_is_too_dear()
    {
        var (first, second) = (AddButton("First", Middle), AddButton("Second", Middle + new Vector2(200, 0)));
        first.IsCostly = second.IsCostly = true;
        stage.Ui.Focus.Proposal = first;
        Follow(Key.Right, Key.Right);
        // What a shop does after a purchase: the bought item can't be used any more and another
        // one is proposed.
        second.Clicked += () => (second.Interactable, stage.Ui.Focus.Proposal) = (false, first);

        // Second keeps the focus although it is disabled and First is proposed, and an arrow can
        // even return to it.
        Assert.Equal(["Second", "First", "Second"], Follow(Key.Enter, Key.Left, Key.Right));

        // Nothing can be paid any more, and an arrow still begins there.
        first.Interactable = false;
        AddButton("Main", Middle + new Vector2(0, 300)).IsMain = true;
        // Escape drops the focus, and the next arrow goes to the proposal, disabled as it is, and
        // not to the main button.
        Assert.Equal([null, "First"], Follow(Key.Escape, Key.Up));
    }

    [Fact]
    public void Tab_reads_row_by_row_and_past_the_end_lies_the_world()
    {
        AddButton("Third", new Vector2(200, 300));
        AddButton("Second", new Vector2(900, 1700));
        AddButton("First", new Vector2(200, 1705));

        // First and Second differ by 5 units in height and still count as one row, read from left
        // to right.
        Assert.Equal(["First", "Second", "Third", null, "First"], Follow(Key.Tab, Key.Tab, Key.Tab, Key.Tab, Key.Tab));

        // Shift is never released here, so both following Tabs go backwards: from First to the
        // world, then to the last control.
        stage.Frame(InputEvent.Key(Key.Shift, true));
        Assert.Equal([null, "Third"], Follow(Key.Tab, Key.Tab));
    }

    [Fact]
    public void A_key_presses_the_control_for_as_long_as_it_is_held()
    {
        var button = AddButton("Button", Middle);
        Follow(Key.Tab);

        stage.Frame(InputEvent.Key(Key.Enter, true));
        // Going down only shows the button as pressed; the click comes with the release.
        Assert.Equal((ControlState.Pressed, 0), (button.State, calls.Count));

        stage.Frame(InputEvent.Key(Key.Enter, false));
        Assert.Equal(ControlState.Normal, button.State);
        Assert.Equal(["Button"], calls);

        stage.World.Frame(0.5);
        stage.Frame(InputEvent.Key(Key.Enter, true));
        // A cancelled key lets the button go without a click, so the count stays at 1.
        stage.Frame(InputEvent.CancelKey(Key.Enter));
        Assert.Equal((ControlState.Normal, 1), (button.State, calls.Count));
    }

    [Fact]
    public void The_focus_goes_when_the_pointer_comes_and_returns_where_it_was()
    {
        AddButton("First", new Vector2(200, 960), size: 200);
        AddButton("Second", new Vector2(800, 960));
        Follow(Key.Tab, Key.Tab);

        stage.Frame(InputEvent.Move(new Vector2(10)));
        Assert.Null(Focused);
        // Without a visible focus Enter must not press the control that had it last.
        Follow(Key.Enter);
        Assert.Empty(calls);

        // The arrow only brings the focus back. Had it moved as well, it would have arrived at
        // First.
        Assert.Equal(["Second"], Follow(Key.Left));
    }

    [Fact]
    public void A_popup_takes_the_focus_and_gives_it_back()
    {
        AddButton("Opens", new Vector2(200, 960));
        AddButton("Behind", Middle);
        Follow(Key.Tab);
        var popup = AddPopup();
        AddButton("Small", Middle, popup);
        AddButton("Large", Middle + new Vector2(0, 300), popup, size: 300);
        var cross = AddButton("Cross", Middle + new Vector2(0, 700), popup, size: 400);
        cross.Key = Key.Escape;
        cross.Clicked += () => popup.Object.IsActiveSelf = false;

        stage.Frame();
        // The popup gets the focus without a key. Large wins over Small by its size, while Cross
        // is larger still but has a key of its own.
        Assert.Equal("Large", Focused);
        Assert.Equal(["Small", "Small", "Large", "Cross", "Cross"], Follow(Key.Down, Key.Down, Key.Up, Key.Up, Key.Up));

        Follow(Key.Escape);
        Assert.Equal(["Cross"], calls);
        // Closing the popup in the click handler is enough for the focus to return to where it was
        // before.
        Assert.Equal("Opens", Focused);

        Follow(Key.Escape);
        // With the popup gone, the same key has no Cross to press and takes the focus away
        // instead.
        Assert.Equal((1, null), (calls.Count, Focused));
    }

    [Fact]
    public void A_screen_to_tap_anywhere_takes_keys_until_a_button_comes()
    {
        stage.AddImage("Anywhere", Middle, new Vector2(2000)).Object.Add(new Button { IsWholeScreen = true }).Clicked += () => calls.Add("Anywhere");
        // A button with a key of its own doesn't end the tapping anywhere; a plain one such as
        // Claim does.
        AddButton("Back", new Vector2(100)).Key = Key.Escape;
        Follow(Key.Space);
        Assert.Equal(["Anywhere"], calls);
        // A frame in which nothing happens must not allocate.
        Assert.Equal(0, Garbage.Of(() => stage.Frame()));

        AddButton("Claim", new Vector2(800, 300));
        Follow(Key.Space);
        Assert.Equal(["Anywhere", "Claim"], calls);
    }

    [Fact]
    public void Whoever_presses_on_in_haste_does_not_press_what_a_popup_has_brought()
    {
        AddButton("Opens", Middle).Clicked += () => AddButton("Buy", Middle, AddPopup());
        Follow(Key.Tab);

        // Three presses take six frames. The first opens the popup, the others fall on Buy too
        // early and are dropped.
        Follow(Key.Enter, Key.Enter, Key.Enter);
        Assert.Equal(["Opens"], calls);

        stage.World.Frame(0.5);
        Follow(Key.Enter);
        Assert.Equal(["Opens", "Buy"], calls);

        // Whoever leads the focus knows what they press.
        AddButton("Next", Middle + new Vector2(300, 0), size: 100);
        // No wait is needed here: an arrow shows that the player has looked, so Enter counts at
        // once.
        Follow(Key.Right, Key.Enter);
        Assert.Equal(["Opens", "Buy", "Next"], calls);
    }

    [Fact]
    public void Whoever_presses_on_after_a_gift_does_not_pay_for_the_next()
    {
        var gift = AddButton("Gift", Middle);
        // The same button turns from a gift into something that costs, without any change of
        // focus.
        gift.Clicked += () => gift.IsCostly = true;
        Follow(Key.Tab);

        Follow(Key.Enter);
        // 0.8 seconds are still too short. After another 1.1 the button pays, and then twice in
        // quick succession, so the delay applies to the change and not to each payment.
        Wait(0.8);
        Follow(Key.Enter);
        Assert.Equal(["Gift"], calls);

        Wait(1.1);
        Follow(Key.Enter, Key.Enter);
        Assert.Equal(["Gift", "Gift", "Gift"], calls);
    }

    [Fact]
    public void While_the_game_needs_the_keys_only_those_of_single_controls_press()
    {
        AddButton("Other", new Vector2(200, 960));
        var boost = AddButton("Boost", Middle);
        boost.Key = Key.Space;
        stage.Ui.Focus.IsOff = true;

        // With the focus off, neither Tab nor arrows bring one.
        Assert.Equal([null, null], Follow(Key.Tab, Key.Left));
        Follow(Key.Space, Key.Enter);
        // Enter presses Boost too, although its key is Space.
        Assert.Equal(["Boost", "Boost"], calls);

        // The popup covers Boost, and a covered button must not react to its key.
        AddPopup();
        Follow(Key.Space);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void Whatever_the_mouse_does_keys_of_single_controls_press_and_Enter_only_shows_the_focus()
    {
        stage.Ui.Focus.Proposal = AddButton("Buy", new Vector2(200, 960));
        AddButton("Again", Middle).Key = Key.R;
        InputEvent[] moves = [InputEvent.Move(new Vector2(10)), InputEvent.Wheel(Vector2.UnitY), InputEvent.Press(new Vector2(20))];
        foreach (var move in moves)
        {
            // The pointer event and the key share a frame, which is the hard case: the pointer
            // takes the focus away while the key still has to press.
            stage.Frame(move, InputEvent.Key(Key.R, true));
            stage.Frame(InputEvent.Key(Key.R, false));
        }

        Assert.Equal(["Again", "Again", "Again"], calls);
        stage.Frame(InputEvent.Move(new Vector2(500)), InputEvent.Key(Key.Enter, true));
        stage.Frame(InputEvent.Key(Key.Enter, false));
        // Enter clicked nothing, so the count stays at 3, and it isn't handed to the world either,
        // where it might start something.
        Assert.Equal((3, false), (calls.Count, stage.Ui.Focus.IsForWorld(Key.Enter)));
    }

    [Theory]
    [InlineData(Key.Shift, true)]
    [InlineData(Key.Control, false)]
    [InlineData(Key.Alt, false)]
    public void Shortcuts_press_no_button(Key modifier, bool isPressed)
    {
        AddButton("Again", new Vector2(200, 960)).Key = Key.R;
        AddButton("Buy", Middle, size: 200);
        Follow(Key.Tab, Key.Tab);

        // The modifier stays down during both keys. Control and Alt silence the button's own key
        // as well as Enter on the focused one; Shift changes nothing.
        stage.Frame(InputEvent.Key(modifier, true));
        Follow(Key.R, Key.Enter);

        Assert.Equal(isPressed ? ["Again", "Buy"] : [], calls);
    }

    [Fact]
    public void The_key_of_a_single_control_brings_no_focus()
    {
        var popup = AddPopup();
        AddButton("Other", Middle, popup);
        AddButton("Cross", Middle + new Vector2(0, 700), popup).Key = Key.Escape;

        // Escape clicks Cross directly, so no control of the popup may light up afterwards.
        Assert.Equal([null], Follow(Key.Escape));
        Assert.Equal(["Cross"], calls);
    }

    [Fact]
    public void A_list_scrolls_to_what_gets_the_focus()
    {
        var view = stage.AddImage("View", Middle, new Vector2(400));
        view.Object.Add<RectMask>();
        var list = view.Object.Add<ScrollView>();
        list.Content = stage.AddImage("Content", Middle, new Vector2(400, 1200), view.Transform).Rect;
        list.NormalizedPosition = new Vector2(0, 1);
        // The view shows 400 of 1200, so at first only 0 and 1 are within it. Each step from there
        // on needs scrolling.
        for (var i = 0; i < 6; i++)
            AddButton($"{i}", list.Content!.WorldCenter + new Vector2(0, 500 - (i * 200)), list.Content!.Transform);

        Assert.Equal(["0", "1", "2", "3"], Follow(Key.Tab, Key.Down, Key.Down, Key.Down));
        // Focus alone would not show that 3 is visible; being found under the pointer does,
        // because the mask hides what lies outside.
        Assert.Equal("3", stage.Ui.TopmostAt(stage.Ui.Space.ToPixels(stage.Ui.Focus.Current!.Rect.WorldCenter))?.Object.Name);

        Follow(Key.Down, Key.Down);
        Assert.Equal(0, list.NormalizedPosition.Y, 0.1);
    }

    [Fact]
    public void Where_no_control_follows_arrows_scroll_what_there_is_to_read()
    {
        var popup = AddPopup();
        AddButton("Close", new Vector2(540, 1700), popup);
        var list = AddList(popup);

        Assert.Equal(["Close", "Close", "Close"], Follow(Key.Tab, Key.Down, Key.Down));
        stage.World.Frame(1);
        // The way to scroll is 1200 - 400 = 800 units, of which two presses cover at least half.
        // The focus stays on Close all the while, since no control lies below it.
        Assert.InRange(list.NormalizedPosition.Y, 0.1f, 0.5f);

        Follow(Key.Up, Key.Up, Key.Up);
        stage.World.Frame(1);
        Assert.Equal(1, list.NormalizedPosition.Y, 0.01);
    }

    [Fact]
    public void What_was_scrolled_away_must_be_seen_again_before_it_is_pressed()
    {
        var list = AddList(AddPopup());
        AddButton("Claim", Middle + new Vector2(0, 100), list.Content!.Transform);
        Follow(Key.Tab, Key.Down, Key.Down);
        stage.World.Frame(1);
        // The arrows have scrolled the content while Claim kept the focus, so Enter would press
        // something out of sight.
        Assert.True(stage.Ui.Focus.IsScrolledAway);

        Follow(Key.Enter);
        // This Enter is spent on scrolling Claim back into view; only the next one clicks it.
        Assert.Equal((0, false), (calls.Count, stage.Ui.Focus.IsScrolledAway));
        stage.World.Frame(1);
        Follow(Key.Enter);
        Assert.Equal(["Claim"], calls);
    }

    [Fact]
    public void Rows_are_shown_whole_and_leave_the_focus_to_the_next_when_they_have_nothing_more_to_press()
    {
        var list = AddList(AddPopup());
        for (var i = 0; i < 4; i++)
        {
            var row = stage.AddImage(
                "Row", list.Content!.WorldCenter + new Vector2(0, 450 - (i * 300)), new Vector2(400, 300), list.Content!.Transform).Rect;
            var claim = AddButton($"{i}", row.WorldCenter - new Vector2(0, 100), row.Transform);
            // The list scrolls to the focus area, so the whole row comes into view and not just
            // the button at its lower end.
            claim.FocusArea = row;
            claim.Clicked += () => claim.Object.IsActiveSelf = false;
        }

        Assert.Equal(["0", "1", "2", "1"], Follow(Key.Tab, Key.Down, Key.Down, Key.Up));
        // Compares upper edges: half the list's height is 200, half the row's 150. Going up, row 1
        // ends flush with the top of the list.
        Assert.Equal(list.Rect.WorldCenter.Y + 200, stage.Ui.Focus.Current!.FocusArea.WorldCenter.Y + 150, 0.1);

        Follow(Key.Enter);
        // The click hid button 1, and the focus goes on to the next row, not back to 0.
        Assert.Equal("2", Focused);
        // The focus moved by itself, so a press right after it could be dropped as haste.
        stage.World.Frame(0.5);
        Follow(Key.Enter);
        Assert.Equal("3", Focused);
    }

    [Fact]
    public void What_is_used_up_in_a_list_keeps_the_focus_but_a_button_leaves_it_to_others()
    {
        var screen = AddPopup();
        var list = stage.AddImage("List", Middle, new Vector2(400), screen).Object.Add<ScrollView>();
        var card = AddButton("Card", Middle, list.Transform);
        AddButton("Next card", Middle + new Vector2(150, 0), list.Transform);
        var once = AddButton("Once", Middle + new Vector2(0, -400), screen, size: 300);
        Assert.Equal(["Once", "Card"], Follow(Key.Tab, Key.Up));

        card.Interactable = false;
        var popup = AddPopup();
        AddButton("Buy", Middle, popup);
        stage.Frame();
        Assert.Equal("Buy", Focused);
        popup.Object.Destroy();
        stage.Frame();
        // Card can't be used any more, but in a list it keeps its place, even across a popup.
        // Enter on it does nothing.
        Assert.Equal("Card", Focused);
        Follow(Key.Enter);
        Assert.Empty(calls);

        Assert.Equal(["Next card", "Once"], Follow(Key.Right, Key.Down));
        once.Interactable = false;
        stage.Frame();
        // Once lies outside the list. When it is used up, the focus goes back to the control it
        // came from.
        Assert.Equal("Next card", Focused);
    }

    [Fact]
    public void Text_fields_take_all_keys()
    {
        AddButton("Above", Middle);
        var field = stage.AddImage("Field", Middle - new Vector2(0, 300), new Vector2(400, 100)).Object.Add<TextField>();
        field.Text = "ab";

        // Down only puts the focus on the field; Enter starts typing, and from then on arrows
        // belong to the text.
        Assert.Equal(["Above", "Field", "Field", "Field", "Field"], Follow(Key.Tab, Key.Down, Key.Enter, Key.Up, Key.Left));
        Assert.True(field.HasFocus);
        Follow(Key.Backspace);
        // Left put the caret between a and b, so Backspace removes the a.
        Assert.Equal("b", field.Text);

        // Escape ends the typing but leaves the focus on the field, from where arrows lead on
        // again.
        Assert.Equal(["Field", "Above"], Follow(Key.Escape, Key.Up));
    }

    [Fact]
    public void Space_is_left_to_the_world_and_pays_for_nothing()
    {
        AddButton("Upgrade", Middle);
        Follow(Key.Tab);
        // Beside the world Space stays with the game even while a button has the focus; Enter
        // belongs to the button.
        Assert.Equal((true, false), (stage.Ui.Focus.IsForWorld(Key.Space), stage.Ui.Focus.IsForWorld(Key.Enter)));
        Follow(Key.Space);
        Assert.Empty(calls);

        var popup = AddPopup();
        var free = AddButton("Free", Middle, popup);
        AddButton("Energy", Middle + new Vector2(0, 300), popup, size: 300).IsCostly = true;
        stage.World.Frame(0.5);
        Assert.False(stage.Ui.Focus.IsForWorld(Key.Space));
        // Energy is the larger button, but it costs something, so the free one gets the focus.
        Assert.Equal(free, stage.Ui.Focus.Current);
        // In a popup Space presses, but only what is free: on Energy it leaves no click.
        Assert.Equal(["Free", "Energy", "Energy"], Follow(Key.Space, Key.Up, Key.Space));
        Assert.Equal(["Free"], calls);
    }

    [Theory]
    [InlineData(true, 0.2, false)]
    [InlineData(true, 0.7, true)]
    [InlineData(false, 0.2, true)]
    public void What_has_just_come_up_is_not_paid_for_by_a_press_too_many(bool isCostly, double seconds, bool isHeard)
    {
        AddButton("Beside", Middle - new Vector2(0, 300));
        // Keys are in use but nothing has the focus, so the popup will take it. After two seconds
        // these keys no longer count as a series of presses.
        Follow(Key.Tab, Key.Escape);
        Wait(2);
        AddButton("Energy", Middle, AddPopup()).IsCostly = isCostly;

        Wait(seconds);
        Follow(Key.Enter);

        Assert.Equal(isHeard, calls.Count > 0);
    }

    [Fact]
    public void What_is_proposed_has_the_focus_until_the_player_leads_it_away_or_can_not_use_it()
    {
        var (dear, cheap) = (AddButton("Dear", Middle), AddButton("Cheap", Middle - new Vector2(200, 0)));
        AddButton("Diamonds", Middle + new Vector2(0, 300)).IsCostly = true;
        AddButton("Shop", Middle + new Vector2(0, 600));
        stage.Ui.Focus.Proposal = dear;
        dear.IsCostly = true;

        // Nothing had the focus yet, so the first Enter merely shows it on the proposal; the
        // second one clicks.
        Assert.Equal(["Dear"], Follow(Key.Enter));
        Assert.Empty(calls);
        Follow(Key.Enter);
        stage.Ui.Focus.Proposal = cheap;
        stage.Frame();
        // A new proposal must not pull the focus off what the player has just pressed.
        Assert.Equal("Dear", Focused);
        Assert.Equal(["Diamonds", "Shop", "Diamonds", "Dear", "Cheap"], Follow(Key.Up, Key.Up, Key.Down, Key.Down, Key.Left));
        // Down from Diamonds leads to Dear, which lies straight below, and not back to the
        // proposed Cheap.
        Assert.Equal(["Diamonds", "Dear", "Cheap"], Follow(Key.Up, Key.Down, Key.Left));
        Assert.Equal(["Dear"], calls);

        cheap.Interactable = false;
        stage.Ui.Focus.Proposal = dear;
        stage.Frame();
        // Cheap can't be used any more, so now the focus does follow the proposal.
        Assert.Equal("Dear", Focused);

        // Whoever has just bought the last upgrade, and presses on, doesn't want to launch.
        stage.Ui.Focus.Proposal = null;
        stage.Frame();
        // Enter is held back from the world for a moment after the focus has gone, and free again
        // half a second later.
        Assert.Equal((null, false), (Focused, stage.Ui.Focus.IsForWorld(Key.Enter)));
        stage.World.Frame(0.5);
        Assert.True(stage.Ui.Focus.IsForWorld(Key.Enter));
    }

    [Theory]
    [InlineData(0.3, 0.5, false)]
    [InlineData(0.5, 0.5, false)]
    [InlineData(0.5, 3, true)]
    [InlineData(1, 0, true)]
    public void Presses_that_go_on_after_a_run_skip_nothing_for_a_while(double pause, double later, bool isHeard)
    {
        stage.Ui.Focus.IsOff = true;
        // Builds up a rhythm of presses during the run, as from a player who hammers on Space.
        for (var i = 0; i < 3; i++)
            PressAfter(pause);

        stage.Ui.Focus.IsOff = false;
        PressAfter(pause);
        AddButton("Continue", Middle, AddPopup());
        PressAfter(pause);
        // Goes on in the same rhythm: two more presses for 0.3 and 0.5, one for 0.5 and 0.5, six
        // for 0.5 and 3, none for 1 and 0. A pause of a full second is no hammering, and long
        // insistence is heard in the end.
        for (var seconds = 0.0; seconds < later; seconds += pause)
            PressAfter(pause);

        Assert.Equal(isHeard, calls.Count > 0);

        void PressAfter(double seconds)
        {
            Wait(seconds);
            Follow(Key.Space);
        }
    }

    [Fact]
    public void Held_arrows_and_the_stick_go_on_leading()
    {
        var popup = AddPopup();
        for (var i = 0; i < 5; i++)
            AddButton($"{i}", new Vector2(100 + (i * 200), 960), popup);

        Assert.Equal(["0"], Follow(Key.Right));
        // The larger part of the direction counts, here 0.8 to the right. The stick then stays
        // there and repeats its step between 0.3 and 0.5 seconds later.
        stage.Frame(InputEvent.Stick(new Vector2(0.8f, 0.6f)));
        Assert.Equal("1", Focused);
        Wait(0.3);
        Assert.Equal("1", Focused);
        Wait(0.2);
        Assert.Equal("2", Focused);

        // Let go, it springs past its middle.
        stage.Frame(InputEvent.Stick(new Vector2(-0.3f, 0)));
        stage.Frame(InputEvent.Stick(default));
        Assert.Equal("2", Focused);
    }

    [Fact]
    public void What_was_held_in_a_run_leads_nowhere_after_it()
    {
        stage.Ui.Focus.IsOff = true;
        // Neither the key nor the stick is released in this test, so both are still held when the
        // popup comes.
        stage.Frame(InputEvent.Key(Key.Right, true), InputEvent.Stick(Vector2.UnitX));
        stage.Ui.Focus.IsOff = false;
        var popup = AddPopup();
        AddButton("Continue", Middle, popup, size: 200);
        AddButton("Film", Middle + new Vector2(300, 0), popup);

        Wait(2);

        // Had the held direction counted, two seconds would have been plenty to reach Film on the
        // right.
        Assert.Equal("Continue", Focused);
    }

    [Fact]
    public void Whoever_steered_a_run_with_a_stick_presses_at_once_what_follows()
    {
        stage.Ui.Focus.IsOff = true;
        stage.Frame(InputEvent.Stick(Vector2.UnitX));
        stage.Frame(InputEvent.Stick(default));
        stage.Ui.Focus.IsOff = false;
        AddButton("Continue", Middle, AddPopup());
        // The stick alone has to bring the focus to Continue, or the first PadSouth would be spent
        // on showing it.
        Wait(1);

        Follow(Key.PadSouth);

        Assert.Equal(["Continue"], calls);
    }

    [Fact]
    public void What_lifts_several_controls_above_itself_leads_the_focus_to_the_main_one()
    {
        var above = stage.AddCanvas("Above", order: 1, overrides: true).Transform;
        var (shown, proposed) = (AddButton("Shown", Middle, above), AddButton("Proposed", Middle + new Vector2(200, 0), above));
        stage.Ui.Focus.Proposal = proposed;
        Assert.Equal(["Proposed"], Follow(Key.Tab));

        shown.IsMain = true;
        // The popup covers the rest, but the canvas with the higher order stays above it, so its
        // two buttons remain in reach.
        AddPopup();
        stage.Frame();

        // The main button now comes before the proposal, which had the focus until here.
        Assert.Equal("Shown", Focused);
        Assert.Equal(["Proposed", "Proposed"], Follow(Key.Right, Key.Enter));
    }

    [Fact]
    public void Beside_the_world_a_stick_that_is_pulled_back_is_left_to_the_game()
    {
        AddButton("Above", Middle);
        AddButton("Below", Middle - new Vector2(0, 300));
        Follow(Key.Tab);

        // Without a popup the stick's way down changes no focus, while the directional pad's does.
        stage.Frame(InputEvent.Stick(-Vector2.UnitY));
        Assert.Equal("Above", Focused);
        Assert.Equal(["Below"], Follow(Key.PadDown));
    }

    [Fact]
    public void A_controller_leads_out_of_text_fields()
    {
        var popup = AddPopup();
        AddButton("Below", Middle - new Vector2(0, 300), popup);
        var field = stage.AddImage("Field", Middle, new Vector2(400, 100), popup).Object.Add<TextField>();
        Follow(Key.Tab);

        foreach (var leave in (Key[])[Key.PadSouth, Key.PadEast, Key.PadDown])
        {
            // Types anew in each round, since the key before has ended it. PadDown comes last
            // because it also moves on to Below.
            field.BeginTyping();
            stage.Frame();
            Follow(leave);
            Assert.False(field.HasFocus);
        }

        Assert.Equal("Below", Focused);
    }

    private void Wait(double seconds)
    {
        // Runs in small steps, so delays and repeats pass as in play, unlike a single
        // World.Frame(0.5), which covers the time in one step. 0.2 seconds are 12 frames.
        for (var i = 0; i < seconds * 60; i++)
            stage.World.Frame(1 / 60.0);
    }

    /// <returns>What has the focus after each key.</returns>
    private List<string?> Follow(params ReadOnlySpan<Key> keys)
    {
        var seen = new List<string?>();
        foreach (var key in keys)
        {
            // Down and up come in separate frames, because a click needs both. Each key thus takes
            // two frames, and the focus is read after the release.
            stage.Frame(InputEvent.Key(key, true));
            stage.Frame(InputEvent.Key(key, false));
            seen.Add(Focused);
        }

        return seen;
    }

    /// <summary>400 high, at the top of a content of 1200.</summary>
    private ScrollView AddList(Transform parent)
    {
        var list = stage.AddImage("List", Middle, new Vector2(400), parent).Object.Add<ScrollView>();
        list.Object.Add<RectMask>();
        list.Content = stage.AddImage("Content", Middle, new Vector2(400, 1200), list.Transform).Rect;
        // 1 is the top and 0 the bottom.
        list.NormalizedPosition = new Vector2(0, 1);
        return list;
    }

    /// <summary>
    /// A plain image large enough to cover the screen, from -460 to 1540 across and -40 to 1960
    /// upwards. Controls must get it as their parent to lie on it; those added earlier are covered.
    /// </summary>
    private Transform AddPopup() => stage.AddImage("Popup", Middle, new Vector2(2000)).Transform;

    private Button AddButton(string name, Vector2 center, Transform? parent = null, float size = 100)
    {
        var button = stage.AddImage(name, center, new Vector2(size), parent).Object.Add<Button>();
        // Registered before any handler a test adds, so the name is in calls by the time that
        // handler runs.
        button.Clicked += () => calls.Add(name);
        return button;
    }

    /// <summary>
    /// Counts refusals in place of what the base class does on them, so a test can tell a refused
    /// press from one that was never heard.
    /// </summary>
    private sealed class RefusingButton : Button
    {
        public int Refusals { get; private set; }

        public override void Refuse() => Refusals++;
    }
}
