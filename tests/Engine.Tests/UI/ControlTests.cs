/*
 * Drives controls through a Stage as a player would: events go in with Frame or Tap, and the tests
 * then read text, focus, state or tint. Press sends a key down and up again in two frames. The
 * icon test leaves the stage aside and paints each file of the icon folder on an atlas.
 */
using Engine.Content;
using Engine.Input;
using Engine.UI;

namespace Engine.Tests.UI;

public sealed class ControlTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_text_field_takes_what_is_typed_while_it_has_the_focus()
    {
        var field = stage.AddImage("Field", Middle, new Vector2(400, 100)).Object.Add<TextField>();
        (field.LongestText, var submitted) = (8, "");
        field.Submitted += text => submitted = text;

        // Nothing has the focus yet, so this text must not turn up in the field later.
        stage.Frame(InputEvent.Text("lost"));
        stage.Tap(Middle);
        stage.Frame(InputEvent.Text("run🚀x"));
        // Left steps in front of the x, and Backspace must take the rocket whole, though it is two
        // chars in a string. What stays is "runx".
        Press(Key.Left);
        Press(Key.Backspace);
        // Goes in before the x. Four of the eight places are free, so the 5 is dropped.
        stage.Frame(InputEvent.Text("12345"));
        Assert.Equal("run1234x", field.Text);
        Assert.Same(field, stage.Input.TextReceiver);

        Press(Key.Enter);
        Assert.Equal("run1234x", submitted);
        Assert.Null(stage.Input.TextReceiver);

        stage.Tap(Middle);
        // The field reaches from 340 to 740 across and from 910 to 1010 down, so this tap misses
        // it and takes the focus away.
        stage.Tap(new Vector2(100));
        stage.Frame(InputEvent.Text("lost"));
        Assert.Equal("run1234x", field.Text);
    }

    [Fact]
    public void The_focus_goes_from_one_text_field_to_the_next()
    {
        var first = AddField(Middle);
        var second = AddField(Middle + new Vector2(0, 300));

        stage.Tap(Middle);
        stage.Tap(Middle + new Vector2(0, 300));

        Assert.Equal((false, true), (first.HasFocus, second.HasFocus));
        Assert.Same(second, stage.Input.TextReceiver);

        TextField AddField(Vector2 center) => stage.AddImage("Field", center, new Vector2(400, 100)).Object.Add<TextField>();
    }

    [Fact]
    public void A_control_shows_its_state_in_real_time_and_forgets_a_press_when_switched_off()
    {
        var image = stage.AddImage("Button", Middle, new Vector2(100));
        var button = image.Object.Add<Button>();
        button.Tints = new ControlTints { Pressed = Color.Black, FadeSeconds = 0.1f };
        // Game time stands still, so the fade of 0.1 seconds can only finish if it runs on real
        // time.
        stage.World.Clock.TimeScale = 0;

        // There is no release, so the button is still pressed when its object is switched off
        // below.
        stage.Frame(InputEvent.Press(stage.Ui.Space.ToPixels(Middle)));
        for (var i = 0; i < 10; i++)
            stage.Frame();

        Assert.Equal(Color.Black, image.Tint);

        image.Object.IsActiveSelf = false;
        image.Object.IsActiveSelf = true;
        // Read without a frame in between: switching off resets state and tint at once, with no
        // fade.
        Assert.Equal((ControlState.Normal, Color.White), (button.State, image.Tint));
    }

    [Fact]
    public void Every_icon_can_be_painted()
    {
        var files = Directory.GetFiles(Path.Combine(ContentIndex.FindFolder(), "icons"));
        Assert.NotEmpty(files);
        foreach (var name in files.Select(Path.GetFileNameWithoutExtension))
        {
            // A new atlas for each icon, so that a byte other than zero on the page can't come
            // from an earlier one.
            var atlas = new Atlas(pageSize: 256);
            var pixels = new SpriteCache(atlas).Get(new PictureSprite(name!), 100, 100, 1);
            atlas.PaintAll();
            Assert.True(pixels.Region.Page.Pixels.ContainsAnyExcept((byte)0), $"'{name}' is empty.");
        }
    }

    private void Press(Key key)
    {
        stage.Frame(InputEvent.Key(key, true));
        stage.Frame(InputEvent.Key(key, false));
    }
}
