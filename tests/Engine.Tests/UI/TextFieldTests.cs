/*
 * Types into text fields through key, text and pointer events and checks the text, the caret and
 * the focus. AddField builds a field as the tests need it, with an image to tap on, a label for
 * the text and a caret inside that label. A tap gives the field the focus, and text sent after
 * that goes to it. Press sends whole key strokes, while the test of held keys sends its events by
 * hand to leave out the release.
 */
using Engine.Input;
using Engine.Platform;
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class TextFieldTests : IDisposable
{
    /// <summary>
    /// AddField uses these for the size of the field and AssertInSight for the limits of the caret,
    /// so the two stay in step.
    /// </summary>
    private const float Width = 400;
    private const float Height = 200;

    private static readonly Vector2 Middle = new(540, 960);
    private static readonly TextStyle Style = new(new Font("Body-Latin.ttf"), 40);

    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void The_caret_goes_where_the_player_leads_it_in_several_lines()
    {
        var field = AddField(hasManyLines: true);
        stage.Tap(Middle);
        stage.Frame(InputEvent.Text("one"));
        Press(Key.Enter);
        stage.Frame(InputEvent.Text("two"));

        // Leads to the start of the first line, so that "1" goes before "one"; Down and End then
        // lead behind "two".
        Press(Key.Home, Key.Up);
        stage.Frame(InputEvent.Text("1"));
        Press(Key.Down, Key.End);
        stage.Frame(InputEvent.Text("2"));
        // Right of the first line.
        stage.Tap(Middle + new Vector2(150, 80));
        stage.Frame(InputEvent.Text("!"));

        Assert.Equal("1one!\ntwo2", field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_caret_stays_in_sight_in_a_long_text(bool hasManyLines)
    {
        var field = AddField(hasManyLines);
        stage.Tap(Middle);
        // Each piece has fewer than 50 letters, so 40 of them stay below the limit of 2000 that
        // AddField sets and none is cut off.
        for (var i = 0; i < 40; i++)
        {
            stage.Frame(InputEvent.Text("Aveeeeeeeeeery long text that goes on "));
            AssertInSight();
        }

        for (var i = 0; i < 60; i++)
        {
            // The way back must cross the edge opposite to the one reached by typing: upwards in
            // wrapped lines, to the left in a single one.
            Press(hasManyLines ? Key.Up : Key.Left);
            AssertInSight();
        }

        void AssertInSight()
        {
            var offset = field.Caret!.WorldCenter - Middle;
            // Half the width, with a little room for rounding. The caret may stand right on the
            // edge.
            Assert.InRange(MathF.Abs(offset.X), 0, (Width / 2) + 0.1f);
            Assert.InRange(MathF.Abs(offset.Y), 0, Height / 2);
            Assert.True(field.Content!.Rect.ContainsWorld(Middle), "What lies outside its mask is not drawn.");
        }
    }

    [Fact]
    public void Tab_leads_from_field_to_field_and_on_to_a_button()
    {
        var first = AddField(place: Middle + new Vector2(0, 500));
        var second = AddField(hasManyLines: true);
        var button = stage.AddImage("Button", Middle - new Vector2(0, 500), new Vector2(100)).Object.Add<Button>();

        stage.Tap(first.Rect.WorldCenter);
        // Tab moves the focus and types nothing, as the empty first text shows. The same holds
        // below for the field with many lines.
        Press(Key.Tab);
        stage.Frame(InputEvent.Text("second"));
        Assert.Equal(("", "second"), (first.Text, second.Text));

        Press(Key.Tab);
        Assert.Same(button, stage.Ui.Focus.Current);
        // A button takes no text, so nothing may go on receiving it once the focus has left the
        // field.
        Assert.Null(stage.Input.TextReceiver);
    }

    [Fact]
    public void Held_keys_repeat_and_the_clipboard_can_be_pasted()
    {
        var clipboard = stage.World.AddModule(new Application { Name = "", Version = "", DataFolder = "", ContentFolder = "" }).Clipboard;
        clipboard.Text = "a\r\nb";
        var field = AddField();
        stage.Tap(Middle);
        stage.Frame(InputEvent.Text("12345"));

        stage.Frame(InputEvent.Key(Key.Backspace, true));
        // A second press without a release is a repeat and deletes again. The empty frame after it
        // deletes nothing, though the key is still down: 5 - 2 leaves "123".
        stage.Frame(InputEvent.Key(Key.Backspace, true));
        stage.Frame();
        stage.Frame(InputEvent.Key(Key.Backspace, false));
        Assert.Equal("123", field.Text);

        stage.Frame(InputEvent.Key(Key.Control, true), InputEvent.Key(Key.V, true));
        // In a field of one line the pasted line break, two characters long, becomes a single
        // space.
        Assert.Equal("123a b", field.Text);
    }

    [Theory]
    [InlineData("\U0001F600")]
    [InlineData("e\u0301")]
    [InlineData("\U0001F468\u200D\U0001F469\u200D\U0001F467")]
    [InlineData("\U0001F1EB\U0001F1F7")]
    public void What_readers_take_for_one_sign_is_never_split(string sign)
    {
        var field = AddField();
        // Room for "ab" and one sign, counted in UTF-16 units: the flag takes 4 and the family 8.
        // The second sign does not fit and must be dropped whole.
        field.LongestText = 2 + sign.Length;
        stage.Tap(Middle);

        stage.Frame(InputEvent.Text($"ab{sign}{sign}"));
        Assert.Equal($"ab{sign}", field.Text);
        Press(Key.Backspace);
        // After "c" one unit less is free than the sign needs, so nothing of it may get in.
        stage.Frame(InputEvent.Text($"c{sign}"));
        Assert.Equal("abc", field.Text);

        field.Text = $"a{sign}";
        Press(Key.Left);
        stage.Frame(InputEvent.Text("b"));
        // Right and Left each pass the whole sign, so Delete finds it ahead of the caret and
        // removes all of it.
        Press(Key.Right, Key.Left, Key.Delete);
        Assert.Equal("ab", field.Text);
    }

    private void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            stage.Frame(InputEvent.Key(key, true));
            stage.Frame(InputEvent.Key(key, false));
        }
    }

    /// <summary>
    /// The label is no hit target, so taps go to the image that carries the field. The caret is a
    /// child of the label and moves along when the text scrolls.
    /// </summary>
    private TextField AddField(bool hasManyLines = false, Vector2? place = null)
    {
        var image = stage.AddImage("Field", place ?? Middle, new Vector2(Width, Height));
        var content = stage.New<Label>("Content", image.Transform);
        (content.Style, content.IsHitTarget, content.Wraps, content.BreaksWords) = (Style, false, hasManyLines, hasManyLines);
        content.Alignment = new Vector2(0, hasManyLines ? 1 : 0.5f);
        content.Rect.Fill();
        var field = image.Object.Add<TextField>();
        (field.Content, field.Caret) = (content, content.Rect.NewChild("Caret"));
        (field.HasManyLines, field.LongestText) = (hasManyLines, 2000);
        return field;
    }
}
