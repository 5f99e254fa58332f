using System.Runtime.ExceptionServices;
using Engine.Audio;
using Engine.Content;
using Engine.Graphics;
using Engine.Haptics;
using Engine.Input;
using Engine.Localization;
using Engine.Platform.Unattended;
using Engine.Preferences;
using Engine.Web;

namespace Engine.Platform;

/// <summary>
/// One started game: its world with the modules of the platform, and the order of a start, a frame and an end. It needs no
/// window, so tests start the whole program with it; <see cref="Desktop.DesktopProgram"/> gives it one.
/// </summary>
public sealed class GameHost : IDisposable
{
    private readonly InputReplay replay;
    private Task firstScene = Task.CompletedTask;
    private double idleTime;

    /// <param name="systemInfo">Of this machine; tests may pretend to run on another.</param>
    public GameHost(IGame game, HostOptions options, SystemInfo? systemInfo = null)
    {
        Game = game;
        Options = options;
        Application = World.AddModule(new Application
        {
            Name = game.Name,
            Version = Folders.Version(game),
            DataFolder = options.DataFolder ?? Folders.UserData(game.Name),
            ContentFolder = ContentIndex.FindFolder(),
            IsDebugging = options.Debug,
        });
        Screen = World.AddModule(new Screen());
        if (options.Size is { } size)
            Screen.Resize(size.Width, size.Height);

        AddStoredData(World.AddModule(systemInfo ?? new SystemInfo()));
        Input = World.AddModule(new PlayerInput());
        Mixer = World.AddModule(new AudioMixer());
        World.AddModule<IHaptics>(new SilentHaptics());
        World.AddModule(new WebRequests());
        World.Clock.IsFixedFrame = options.FixedFrame;

        replay = new InputReplay(this);
        World.AddPhase(FramePhase.Input, replay.BeginFrame);
        World.AddPhase(FramePhase.Input, Input.BeginFrame);
    }

    public IGame Game { get; }

    public HostOptions Options { get; }

    public GameWorld World { get; } = new();

    public Application Application { get; }

    public Screen Screen { get; }

    public PlayerInput Input { get; }

    public AudioMixer Mixer { get; }

    /// <summary>Does on a game controller what an input file says, so that it comes back through the system.</summary>
    internal Action<InputEvent>? PlayController { get; set; }

    /// <summary>What runs once at the start; <see cref="IGame.Install"/> fills it.</summary>
    public Startup Startup { get; } = new();

    /// <summary>Whether the first scene leads to an idle screen. By default only the game's own does, not a test scene.</summary>
    public bool HasIdleScreen { get => field || Options.Scene is null; set; }

    /// <summary>Whether the idle screen has stood, see <see cref="ReportIdle"/>.</summary>
    public bool HasBeenIdle { get; private set; }

    /// <summary>Frames that began since the idle screen stood.</summary>
    public long FramesSinceIdle { get; private set; }

    /// <summary>Only of use once it <see cref="HasBeenIdle"/>.</summary>
    public double SecondsSinceIdle => World.Clock.UnscaledTime - idleTime;

    /// <summary>Lets the game add its modules and scenes. Call it before <see cref="Start"/>.</summary>
    public void Install()
    {
        StaticState.Reset();
        Game.Install(this);
    }

    /// <summary>Runs the start-up hooks and begins to load the first scene, or the one that the options name.</summary>
    public void Start() => World.Run(() =>
    {
        Startup.Run(StartupPhase.Earliest, World);
        Startup.Run(StartupPhase.BeforeScenes, World);
        Startup.Run(StartupPhase.BeforeFirstScene, World);
        firstScene = LoadFirstScene();
    });

    /// <summary>Throws what makes it impossible to go on.</summary>
    public void Frame(double elapsedSeconds)
    {
        // Without its first scene there is no game.
        if (firstScene.IsFaulted)
            firstScene.GetAwaiter().GetResult();

        if (Application.Failure is { } failure)
            ExceptionDispatchInfo.Throw(failure);

        if (HasBeenIdle)
            FramesSinceIdle++;

        World.Frame(elapsedSeconds);
    }

    /// <summary>
    /// The game calls this when its idle screen stands: replayed input and screenshots count from here. Without
    /// one, they count from the first frame.
    /// </summary>
    public void ReportIdle()
    {
        if (HasBeenIdle)
            return;

        HasBeenIdle = true;
        idleTime = World.Clock.UnscaledTime;
        // Loading takes more frames in some runs than in others, and the steps after it must not fall differently.
        if (Options.FixedFrame)
            World.Clock.AlignSteps();
    }

    /// <summary>Whether the idle screen has stood for so long.</summary>
    public bool IsDue(double secondsSinceIdle) => HasBeenIdle && SecondsSinceIdle >= secondsSinceIdle - 1e-6;

    /// <summary>Raises <see cref="Platform.Application.Quitting"/>, then takes the world apart in good order.</summary>
    public void Dispose() => World.Run(() =>
    {
        Application.RaiseQuitting();
        World.Dispose();
    });

    private void AddStoredData(SystemInfo system)
    {
        var preferences = World.AddModule(new PreferenceStore(Path.Combine(Application.DataFolder, "preferences.json")));
        Application.Flush = preferences.Flush;
        var index = new ContentIndex(Application.ContentFolder);
        World.AddModule(new ContentStore(index).AddEngineTypes(RenderScene.Of(World).Uploads));
        World.AddModule(new SettingsStore(index));
        World.AddModule(new Texts(index, preferences, system.Language));
    }

    private async Task LoadFirstScene()
    {
        var names = World.Scenes.Names;
        if (Options.Scene is { } wanted && !names.Contains(wanted))
            throw new UsageException($"There is no scene '{wanted}', but: {string.Join(", ", names)}.");

        await World.Scenes.Load(Options.Scene ?? names[0], additive: false).Completion;
        Startup.Run(StartupPhase.AfterFirstScene, World);
        if (!HasIdleScreen)
            ReportIdle();
    }
}
