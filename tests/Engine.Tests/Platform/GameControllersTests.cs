/*
 * Plugs virtual controllers into SDL and checks what reaches PlayerInput and what their motors
 * feel. The constructor wires a host, GameControllers and ControllerHaptics together, but no loop
 * runs: a press, push or plug counts only once Frame has handled SDL's events and moved the world
 * on. PlugIn and Take bring a controller to the state that a test starts from, and FeelEach
 * records the motor's strength over time.
 */
using System.Text.Json.Nodes;
using Engine.Haptics;
using Engine.Input;
using Engine.Platform;
using Engine.Platform.Desktop;
using Engine.Platform.Unattended;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests.Platform;

/// <summary>Plays with controllers that the system only believes in.</summary>
public sealed unsafe class GameControllersTests : IDisposable
{
    /// <summary>
    /// It has no more than three decimals, so a reading that FeelEach rounds can equal it.
    /// </summary>
    private const float Slight = 0.25f;

    /// <summary>
    /// All four are due at time 0. They are played only by the test that sets PlayController and
    /// reports the host idle.
    /// </summary>
    private static readonly string[] AtOnce = ["0 controller in", "0 stick 0 -1", "0 key PadSouth down", "0 key PadSouth up"];

    private readonly TestFolder folder = new();
    private readonly GameHost host;
    private readonly GameControllers controllers;
    private readonly ControllerHaptics haptics;
    private readonly VirtualController first = new();

    /// <summary>By its number it has a cross, a circle, a square and a triangle.</summary>
    private readonly VirtualController second = new(vendor: 0x054c, product: 0x0ce6);

    public GameControllersTests()
    {
        // The host is neither installed nor started here; Frame moves its world directly.
        host = new GameHost(new NoGame(), new HostOptions { DataFolder = folder, Frames = 1, Input = InputScript.Parse(AtOnce, "input") });
        controllers = new GameControllers(host);
        haptics = new ControllerHaptics(controllers, host);
        controllers.Open();
    }

    private PlayerInput Input => host.Input;

    public void Dispose()
    {
        // The tests that end the controllers themselves make this a second Dispose, which has to
        // do no harm.
        controllers.Dispose();
        first.Dispose();
        second.Dispose();
        host.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void One_that_is_plugged_in_steers_and_presses()
    {
        Frame();
        Assert.Equal(ControllerKind.None, Input.Controller);

        PlugIn(first);
        Assert.Equal((ControllerKind.Letters, Vector2.Zero), (Input.Controller, Input.Stick));
        // Plugging in must not look like a key press.
        Assert.False(Input.HasKeyPress);

        first.Push(new(0, -1));
        first.Press(Key.PadSouth, true);
        first.Press(Key.RightTrigger, true);
        Frame();
        Assert.Equal((new Vector2(0, -1), InputDevice.Controller), (Input.Stick, Input.Device));
        Assert.True(Input.IsPressed(Key.PadSouth) && Input.IsPressed(Key.RightTrigger));

        first.Press(Key.PadSouth, false);
        first.Press(Key.RightTrigger, false);
        Frame();
        Assert.True(Input.IsReleased(Key.PadSouth) && Input.IsReleased(Key.RightTrigger));
    }

    [Fact]
    public void One_that_was_there_before_the_game_is_found()
    {
        // Closes what the constructor opened, so that the controller is already there when Open
        // runs again.
        controllers.Dispose();
        first.PlugIn();
        controllers.Open();
        Frame();

        Assert.Equal(ControllerKind.Letters, Input.Controller);
    }

    [Fact]
    public void An_input_file_may_plug_it_in_and_press_at_the_same_time()
    {
        host.PlayController = first.Play;
        // The times in the input file count from this call.
        host.ReportIdle();
        Frame();
        Frame();
        Frame();
        // The stick and the press show after three frames and the release one frame later,
        // although the file has them all at time 0. So a press that is let go at the same moment
        // is still seen for a frame.
        Assert.Equal((-Vector2.UnitY, true), (Input.Stick, Input.IsPressed(Key.PadSouth)));
        Frame();
        Assert.True(Input.IsReleased(Key.PadSouth));
    }

    [Fact]
    public void A_worn_stick_rests_and_still_reaches_its_end()
    {
        PlugIn(first);
        // This push is about 0.22 long and has to count as rest, while 0.96 below has to count as
        // the full 1. A worn stick neither returns quite to its centre nor reaches its edge.
        first.Push(new(0.2f, 0.1f));
        Frame();
        Assert.Equal(Vector2.Zero, Input.Stick);

        first.Push(new(-0.96f, 0));
        Frame();
        Assert.Equal(-Vector2.UnitX, Input.Stick);
    }

    [Fact]
    public void One_that_is_lost_lets_nothing_go()
    {
        PlugIn(first);
        first.Press(Key.PadSouth, true);
        first.Push(new(0, -1));
        Frame();

        first.PlugOut();
        Frame();

        Assert.True(Input.HasLostController && Input.IsStickCancelled);
        // A held key ends without a release, so the game can't mistake a lost controller for a
        // player who lets go.
        Assert.False(Input.IsHeld(Key.PadSouth) || Input.IsReleased(Key.PadSouth));
        Assert.Equal((ControllerKind.None, Vector2.Zero), (Input.Controller, Input.Stick));
    }

    [Fact]
    public void Of_two_the_one_used_last_counts_and_without_it_the_other_waits_to_be_used()
    {
        PlugIn(first);
        PlugIn(second);
        // Plugging in the second doesn't make it count; its first press does.
        Assert.Equal(ControllerKind.Letters, Input.Controller);

        first.Press(Key.PadWest, true);
        Frame();
        second.Press(Key.PadSouth, true);
        Frame();
        Assert.Equal((ControllerKind.Shapes, true), (Input.Controller, Input.IsPressed(Key.PadSouth)));
        // The first controller's key is still down, but changing controllers drops it without a
        // release.
        Assert.False(Input.IsHeld(Key.PadWest) || Input.IsReleased(Key.PadWest));

        // The first may lie on a shelf.
        second.PlugOut();
        Frame();
        // The other controller is still plugged in, yet the loss stands until somebody presses
        // something on it.
        Assert.True(Input.HasLostController);

        first.Press(Key.PadSouth, true);
        Frame();
        Assert.Equal((ControllerKind.Letters, true, false), (Input.Controller, Input.IsPressed(Key.PadSouth), Input.HasLostController));
    }

    [Fact]
    public void Nothing_moves_while_another_window_has_the_focus()
    {
        PlugIn(first);
        first.Press(Key.RightTrigger, true);
        first.Push(Vector2.UnitX);
        Frame();

        host.Application.HasFocus = false;
        Frame();
        Assert.True(Input.IsStickCancelled);
        Assert.False(Input.IsHeld(Key.RightTrigger) || Input.IsReleased(Key.RightTrigger));

        first.Press(Key.PadSouth, true);
        first.Push(-Vector2.UnitX);
        Frame();
        Assert.Equal((false, Vector2.Zero), (Input.HasKeyPress, Input.Stick));

        host.Application.HasFocus = true;
        Frame();
        // The press made without focus isn't delivered late. The stick is a position, so it is
        // read as it stands now.
        Assert.Equal((false, -Vector2.UnitX), (Input.HasKeyPress, Input.Stick));
    }

    [Fact]
    public void An_impact_is_felt_in_its_pulses_by_whoever_plays_with_a_controller()
    {
        Take(first);

        haptics.Play(HapticType.Success, new HapticPattern(0.5f, 0.1f, Pulses: 2));

        // The readings are taken at 0, 0.1, 0.2, 0.3 and 0.4 s: a pulse, a gap as long as the
        // pulse, the second pulse, then rest.
        Assert.Equal([0.5f, 0, 0.5f, 0, 0], FeelEach(0.1f, 5));

        // A key of the keyboard makes that the device in use, so the heavy impact below stays
        // unfelt and Impacts stays at the two pulses.
        Input.Send(InputEvent.Key(Key.Space, true));
        Frame();
        haptics.Play(HapticType.Heavy, new HapticPattern(1, 1));
        Assert.Equal([0f], FeelEach(0.1f, 1));
        Assert.Equal(2, first.Impacts);
    }

    [Fact]
    public void A_weaker_impact_does_not_cut_a_stronger_one_short()
    {
        Take(first);

        haptics.Play(HapticType.Heavy, new HapticPattern(1, 0.2f));
        haptics.Play(HapticType.Light, new HapticPattern(Slight, 0.25f));

        // The weaker impact runs on beneath the stronger: 1 at 0 and 0.1 s, 0.25 at 0.2 s when the
        // strong one is over, and 0 at 0.3 s, past its own 0.25 s.
        Assert.Equal([1, 1, Slight, 0], FeelEach(0.1f, 4));
    }

    [Theory]
    [InlineData("paused")]
    [InlineData("hidden")]
    [InlineData("switched off")]
    [InlineData("without focus")]
    [InlineData("cancelled")]
    [InlineData("played with another controller")]
    [InlineData("ended")]
    public void Nothing_is_felt_once_the_game_is(string what)
    {
        Take(first);
        // At 60 seconds the pattern can't run out during the test, so the motor stops only because
        // of the case.
        haptics.Play(HapticType.Heavy, new HapticPattern(1, 60));
        Frame();
        Assert.Equal(1, first.Felt);

        switch (what)
        {
            case "paused":
                host.World.Clock.TimeScale = 0;
                Frame();
                break;
            case "hidden":
                // No frame follows here, nor when switching off, cancelling or ending: the motor
                // has to stop within the call itself.
                host.Application.SetPaused(true);
                break;
            case "switched off":
                haptics.IsEnabled = false;
                break;
            case "without focus":
                host.Application.HasFocus = false;
                Frame();
                break;
            case "cancelled":
                haptics.Cancel();
                break;
            case "played with another controller":
                Take(second);
                break;
            default:
                controllers.Dispose();
                break;
        }

        Assert.Equal(0, first.Felt);
    }

    private void PlugIn(VirtualController controller)
    {
        controller.PlugIn();
        Frame();
    }

    private void Take(VirtualController controller)
    {
        PlugIn(controller);
        // The press makes this the controller in use, which the haptics need before they have a
        // motor.
        controller.Press(Key.PadNorth, true);
        Frame();
        Assert.True(haptics.HasMotor);
    }

    private float[] FeelEach(float seconds, int count)
    {
        var felt = new float[count];
        for (var i = 0; i < count; i++)
        {
            // Hands an impact that was just played to the motor before it is read. Frame then
            // moves the time on, so reading i is the strength after i times the given seconds.
            haptics.EndFrame();
            felt[i] = MathF.Round(first.Felt, 3);
            Frame(seconds);
        }

        return felt;
    }

    private void Frame(float seconds = 1 / 60f)
    {
        SDL_Event e;
        // Events are drained before the world runs, so that input made before this call counts in
        // this frame. The motors come last, when the world's time has moved on.
        while (SDL_PollEvent(&e))
            controllers.Handle(e);

        controllers.Heed(host.Application is { HasFocus: true, IsPaused: false });
        host.World.Frame(seconds);
        haptics.EndFrame();
    }

    private sealed class NoGame : IGame
    {
        public string Name => "No game";

        public string Icon => "";

        public void Install(GameHost host)
        {
        }

        public IFrameRenderer CreateRenderer(GameHost host, GraphicsContext context) => throw new NotSupportedException();

        public JsonObject Describe(GameWorld world) => [];
    }
}
