using Engine.Audio;
using Engine.Haptics;
using Engine.Input;

namespace Engine.Platform;

/// <summary>
/// One started game: its world with the modules of the platform, and the order of a start and an end. It needs no window,
/// so tests start the whole program with it.
/// </summary>
public sealed class GameHost : IDisposable
{
    public GameHost(IGame game, HostOptions options)
    {
        Game = game;
        Options = options;
        Application = World.AddModule(new Application
        {
            Name = game.Name,
            Version = Folders.Version(game),
            DataFolder = options.DataFolder ?? Folders.UserData(game.Name),
            ContentFolder = Folders.Content(),
        });
        Screen = World.AddModule(new Screen());
        Input = World.AddModule(new PlayerInput());
        World.AddModule(new SystemInfo());
        World.AddModule(new AudioMixer());
        World.AddModule<IHaptics>(new SilentHaptics());
        World.AddPhase(FramePhase.Input, Input.BeginFrame);
    }

    public IGame Game { get; }

    public HostOptions Options { get; }

    public GameWorld World { get; } = new();

    public Application Application { get; }

    public Screen Screen { get; }

    public PlayerInput Input { get; }

    public Startup Startup { get; } = new();

    /// <summary>Real time from the start of the process until the idle screen stood, or null before.</summary>
    public double? SecondsToIdle { get; private set; }

    /// <summary>
    /// The game calls this when its idle screen stands: replayed input and screenshots count from here. A test scene
    /// has no idle screen and counts from its first frame.
    /// </summary>
    public void ReportIdle() =>
        SecondsToIdle ??= (DateTime.Now - System.Diagnostics.Process.GetCurrentProcess().StartTime).TotalSeconds;

    /// <summary>Runs the start-up hooks and begins to load the first scene, or the one that the options name.</summary>
    public void Start()
    {
        StaticState.Reset();
        Game.Install(this);
        World.Run(() =>
        {
            Startup.Run(StartupPhase.Earliest, World);
            Startup.Run(StartupPhase.BeforeScenes, World);
            Startup.Run(StartupPhase.BeforeFirstScene, World);
            LoadFirstScene().Forget("Loading the first scene");
        });
    }

    /// <summary>Saves, then takes the world apart in good order.</summary>
    public void Dispose()
    {
        World.Run(() =>
        {
            Application.RaiseQuitting();
            World.Dispose();
        });
    }

    private async Task LoadFirstScene()
    {
        var name = Options.Scene ?? World.Scenes.NameOfIndex(0);
        await World.Scenes.Load(name, additive: false).Completion;
        Startup.Run(StartupPhase.AfterFirstScene, World);
        if (Options.Scene is not null)
            ReportIdle();
    }
}
