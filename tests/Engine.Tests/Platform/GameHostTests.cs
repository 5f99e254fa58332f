/*
 * Takes GameHost through its whole life with SmallGame, from installing to disposal. Start builds
 * the host on the test's folder, installs and starts it; the tests then call Frame with times of
 * their choice, so nothing depends on a real clock. Hooks and the Witness component write to one
 * shared log, whose order the first test checks. Saved values are read back through a new
 * PreferenceStore, which shows that they reached the disk.
 */
using System.Text.Json.Nodes;
using Engine.Input;
using Engine.Platform;
using Engine.Platform.Unattended;
using Engine.Preferences;

namespace Engine.Tests.Platform;

/// <summary>Starts, plays and ends a small game without a window.</summary>
public sealed class GameHostTests : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly List<string> log = [];

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Start_up_hooks_surround_the_first_scene_and_the_end_finds_it_complete()
    {
        using (var host = Start(new HostOptions()))
        {
            host.Application.Quitting += () => log.Add("quitting");
            host.Frame(0.02);
            host.Frame(0.02);
        }

        // "quitting" comes before "disabled": the scene is still whole when the end is announced.
        Assert.Equal(["earliest", "before scenes", "before first scene", "enabled", "after first scene", "quitting", "disabled"], log);
    }

    [Fact]
    public void Replayed_input_counts_from_the_idle_screen_and_arrives_in_pixels_from_the_bottom_left()
    {
        // Positions are fractions counted from the top left. In a window of 400 by 800, 0.25 0.25
        // becomes x 100 and y 800 - 200 = 600 from the bottom.
        var options = new HostOptions
        {
            Size = (400, 800),
            Input = InputScript.Parse(["0.05 press 0.25 0.25", "0.09 wheel 0.5 0.5 -2.5", "0.2 quit"], "run.txt"),
        };
        using var host = Start(options);
        // These frames add up to 0.2 s, enough for the whole script if its time already ran before
        // the idle screen.
        Frames(host, 10);
        Assert.False(host.Input.Pointer.IsHeld);

        host.ReportIdle();
        // Two frames make 0.04 s, just short of the press at 0.05; the third passes it. The wheel
        // at 0.09 comes with the fifth frame and the quit at 0.2 by the tenth.
        Frames(host, 2);
        Assert.False(host.Input.Pointer.IsHeld);
        Frames(host, 1);
        Assert.Equal((PointerPhase.Pressed, new Vector2(100, 600)), (host.Input.Pointer.Phase, host.Input.Pointer.Position));

        Frames(host, 2);
        Assert.Equal((new Vector2(0, -2.5f), new Vector2(200, 400)), (host.Input.Wheel, host.Input.Pointer.Position));

        Frames(host, 5);
        Assert.True(host.Application.IsQuitting);
    }

    [Fact]
    public void Fixed_frames_repeat_however_many_the_start_took()
    {
        Assert.Equal(StepsAfter(loadingFrames: 3), StepsAfter(loadingFrames: 4));

        long[] StepsAfter(int loadingFrames)
        {
            using var host = Start(new HostOptions { FixedFrame = true });
            for (var i = 0; i < loadingFrames; i++)
                host.Frame(1 / 60.0);

            host.ReportIdle();
            // Steps are counted from the idle screen and noted after each frame. Time left over
            // from loading would shift the frame in which a step falls, even if the total stayed
            // the same.
            var (before, steps) = (host.World.Clock.StepCount, new long[6]);
            for (var i = 0; i < steps.Length; i++)
            {
                host.Frame(1 / 60.0);
                steps[i] = host.World.Clock.StepCount - before;
            }

            return steps;
        }
    }

    [Fact]
    public void A_scene_that_does_not_exist_is_the_users_mistake()
    {
        using var host = Start(new HostOptions { Scene = "Moon" });

        // The scene is loaded in the first frame and not in Start, so the mistake shows here. Its
        // message has to name the scene that does exist.
        var mistake = Assert.Throws<UsageException>(() => host.Frame(0.02));

        Assert.Contains("Main", mistake.Message);
    }

    [Fact]
    public void What_is_saved_because_the_window_hides_is_on_the_disk_at_once()
    {
        using var host = Start(new HostOptions());
        host.Application.PauseChanged += _ => host.World.Get<PreferenceStore>().SetInt("seconds", 7);

        // No frame follows, so the value has to be written before this call returns.
        host.Application.SetPaused(true);

        Assert.Equal(7, Stored("seconds"));
    }

    [Fact]
    public void What_components_save_at_the_very_end_is_kept()
    {
        // The object hangs on the persistent root, and disposing the host disables it. The
        // preferences have to be written after that, or the coins are lost.
        using (var host = Start(new HostOptions()))
            new SceneObject("object", host.World.Scenes.Persistent).Add<Saver>();

        Assert.Equal(3, Stored("coins"));
    }

    private int Stored(string key) => new PreferenceStore(folder.PathOf("preferences.json")).GetInt(key);

    private static void Frames(GameHost host, int count)
    {
        for (var i = 0; i < count; i++)
            host.Frame(0.02);
    }

    private GameHost Start(HostOptions options)
    {
        // The data folder replaces whatever the options hold, which keeps each test's files in its
        // own folder.
        var host = new GameHost(new SmallGame(log), options with { DataFolder = folder });
        host.Install();
        host.Start();
        return host;
    }

    private sealed class SmallGame(List<string> log) : IGame
    {
        public string Name => "Small game";

        public string Icon => "";

        public void Install(GameHost host)
        {
            // The hooks are added from last to first, so the log shows the order of the phases and
            // not that of adding.
            host.Startup.Add(StartupPhase.AfterFirstScene, _ => log.Add("after first scene"));
            host.Startup.Add(StartupPhase.BeforeFirstScene, _ => log.Add("before first scene"));
            host.Startup.Add(StartupPhase.BeforeScenes, _ => log.Add("before scenes"));
            // It comes before the other hook of its phase, which still has to run after this one
            // has thrown.
            host.Startup.Add(StartupPhase.Earliest, _ => throw new InvalidOperationException("One broken hook stops nobody."));
            host.Startup.Add(StartupPhase.Earliest, _ => log.Add("earliest"));
            host.World.Scenes.Register("Main", root => new SceneObject("object", root.Transform).Add(new Witness(log)));
        }

        public IFrameRenderer CreateRenderer(GameHost host, GraphicsContext context) => throw new NotSupportedException();

        public JsonObject Describe(GameWorld world) => [];
    }

    private sealed class Witness(List<string> log) : Component
    {
        protected override void OnEnabled() => log.Add("enabled");

        protected override void OnDisabled() => log.Add("disabled");
    }

    /// <summary>Saves as late as a component can.</summary>
    private sealed class Saver : Component
    {
        /// <summary>
        /// This runs while the host is being disposed, so the world must still have its
        /// PreferenceStore then.
        /// </summary>
        protected override void OnDisabled() => World.Get<PreferenceStore>().SetInt("coins", 3);
    }
}
