/*
 * Runs DebugWindows as a module of a Stage's world and checks how it shares input with the game:
 * what a debug window takes must not reach the game's pointer, keys or text fields, and everything
 * else must. The tests hook their drawing code into the Drawing event, play frames so that it
 * runs, and feed input through Click or stage.Frame. Window positions count down from the top left
 * in pixels, input positions up from the bottom, hence the 960 minus y.
 */
using Engine.Input;
using Engine.UI;
using ImGuiNET;

namespace Engine.Tests.UI;

public sealed class DebugWindowsTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_click_on_a_debug_window_never_reaches_the_game()
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World));
        var pressed = 0;
        windows.Drawing += Draw;
        // ImGui finds the window under the pointer from what was drawn before, so the window has
        // to exist before the click comes.
        stage.Frame();
        stage.Frame();

        // The button lies in the window's upper left corner, 540 x 960 pixels below which the game goes on.
        Click(new Vector2(130, 960 - 130));
        Assert.Equal(1, pressed);

        // Counted from the top this is 960 - 300 = 660, well below the window, which spans x 100
        // to 300 and y 100 to 200.
        Click(new Vector2(400, 300), reachesGame: true);
        Assert.Equal(1, pressed);

        // With the window gone, the same place belongs to the game.
        windows.Drawing -= Draw;
        stage.Frame();
        Click(new Vector2(130, 960 - 130), reachesGame: true);

        void Draw()
        {
            DebugWindows.BeginArea("Test", new Vector2(100, 100), new Vector2(200, 100));
            if (ImGui.Button("Press", new Vector2(180, 80)))
                pressed++;

            ImGui.End();
        }
    }

    [Fact]
    public void A_window_may_close_others_while_it_is_drawn()
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World));
        var drawn = 0;
        windows.Drawing += Count;
        windows.Drawing += CloseAll;

        stage.Frame();
        stage.Frame();

        // Both 0 and 1 are fine for the frame in which the handlers go; a 2 would mean that Count
        // ran again after its removal.
        Assert.InRange(drawn, 0, 1);

        void Count() => drawn++;

        void CloseAll()
        {
            windows.Drawing -= Count;
            windows.Drawing -= CloseAll;
        }
    }

    [Fact]
    public void Without_its_library_the_game_goes_on()
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World) { Library = "not-there" });
        using var log = new LogLines("not-there");
        var drawn = 0;
        windows.Drawing += () => drawn++;

        stage.Frame();
        Click(new Vector2(130, 960 - 130), reachesGame: true);

        Assert.Equal((false, 0), (windows.CanOpen, drawn));
        // Four frames have run by now, one above and three in Click, yet the missing library is
        // logged once.
        Assert.Single(log.All);
    }

    [Theory]
    [InlineData("%s%s%n: 100 %")]
    [InlineData("размер, 大きさ, حجم, 🎉")]
    [InlineData("half \ud83c of a sign\r\n\0")]
    public void Any_text_can_be_shown(string text)
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World));
        var drawn = 0;
        windows.Drawing += Draw;

        stage.Frame();
        stage.Frame();

        // drawn goes up only after End, so 2 means that both frames got through the whole text
        // without an exception.
        Assert.Equal(2, drawn);

        void Draw()
        {
            DebugWindows.BeginArea("Test", Vector2.Zero, new Vector2(500, 900));
            DebugWindows.AddText(text);
            DebugWindows.AddText(string.Concat(Enumerable.Repeat(text, 100_000)));
            ImGui.End();
            drawn++;
        }
    }

    [Fact]
    public void What_is_typed_into_a_debug_window_presses_no_keys_of_the_game()
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World));
        var typed = "";
        windows.Drawing += Draw;
        stage.Frame();
        stage.Frame(InputEvent.Key(Key.Left, down: true));
        stage.Frame(InputEvent.Press(new Vector2(130, 960 - 130)));
        stage.Frame(InputEvent.Release());
        stage.Frame();

        // Left went down before the field was clicked, so its release must still get through
        // during typing, or the game would hold it for good. Space goes down while typing and must
        // not arrive at all.
        stage.Frame(InputEvent.Key(Key.Space, down: true), InputEvent.Text(" "), InputEvent.Key(Key.Left, down: false));
        stage.Frame();

        Assert.Equal(" ", typed);
        Assert.False(stage.Input.IsHeld(Key.Space));
        Assert.False(stage.Input.IsHeld(Key.Left));

        void Draw() => DrawTextField(ref typed);
    }

    [Fact]
    public void One_click_leads_from_a_text_field_there_to_one_of_the_game_and_back()
    {
        var windows = stage.World.AddModule(new DebugWindows(stage.World));
        var typed = "";
        windows.Drawing += () => DrawTextField(ref typed);
        var field = stage.AddImage("Field", new Vector2(540, 600), new Vector2(400, 200)).Object.Add<TextField>();
        stage.Frame();

        for (var i = 0; i < 2; i++)
        {
            Click(new Vector2(130, 960 - 130));
            Assert.Equal((windows, false), (stage.Input.TextReceiver, field.HasFocus));

            // Two units make a pixel, so the field around (540, 600) has its centre at pixel (270,
            // 300), clear of the debug window.
            Click(new Vector2(270, 300), reachesGame: true);
            Assert.Equal((field, true), (stage.Input.TextReceiver, field.HasFocus));
        }
    }

    private static void DrawTextField(ref string typed)
    {
        DebugWindows.BeginArea("Test", new Vector2(100, 100), new Vector2(200, 100));
        ImGui.InputTextMultiline("##Text", ref typed, 100, new Vector2(180, 80));
        ImGui.End();
    }

    /// <summary>
    /// Press and release get a frame each, because IsPressed and IsReleased are checked right after
    /// the frame that brings them.
    /// </summary>
    private void Click(Vector2 pixel, bool reachesGame = false)
    {
        stage.Frame(InputEvent.Press(pixel));
        Assert.Equal(reachesGame, stage.Input.Pointer.IsPressed);
        stage.Frame(InputEvent.Release());
        Assert.Equal(reachesGame, stage.Input.Pointer.IsReleased);
        stage.Frame();
    }
}
