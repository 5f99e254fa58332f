/*
 * Sets up a game world with physics, ground, launcher and whirlix, and drives it frame by frame
 * for the tests. Input methods pass an event to the host through Send, which also runs a frame,
 * and return the same object so that calls can be chained. Time moves on only through World.Frame,
 * with a fixed step of FrameSeconds. Await and FramesUntil keep the frames going while something
 * loads or until a state is reached, and fail after 10,000 of them. The constructor leaves the
 * whirlix attached and ready to be pulled.
 */
using System.Numerics;
using Engine.Content;
using Engine.Input;
using Engine.Motion;
using Engine.Physics;
using Engine.Platform;
using Game.Core;
using Game.Templates;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;
using Kestrun.Whirlix.UpgradeableParts;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests.Whirlix.Launch;

/// <summary>The real launcher with a whirlix on it, at the start of a flat field, played by its pointer and without a window.</summary>
public sealed class TestLauncher : IDisposable
{
    private const int FieldSize = 256;

    private readonly TestFolder folder = new();
    /// <summary>
    /// Holds the settings that ReadAnew writes, apart from the player data in the other folder.
    /// </summary>
    private readonly TestFolder changedContent = new();
    private readonly GameHost host;
    /// <summary>
    /// Drags start in the middle of the screen and are measured from there.
    /// </summary>
    private readonly Vector2 press;

    public TestLauncher(TestStats? stats = null, int frameRate = 60, int windowHeight = 960)
    {
        FrameSeconds = 1.0 / frameRate;
        // Static state outlives a single test, so it is reset before the host is created.
        StaticState.Reset();
        host = new GameHost(new WhirlixGame(), new HostOptions { DataFolder = folder, Size = (540, windowHeight), FixedFrame = true });
        press = host.Screen.Size / 2;
        // Throws what a component throws, so that a failing component fails the test.
        World.OnComponentFailed = static (_, exception) => throw exception;
        World.AddModule(new PhysicsWorld(World));
        World.AddModule(new Tweens(World));
        var scene = World.Scenes.Create("Field");
        AddGround(scene);
        Stats = stats ?? new TestStats();
        // Has to be set before the launcher is created, and after Stats, because Serve hands Stats
        // to the components that need it.
        World.Serve = Serve;
        ProjectBuilder.Create(World, typeof(LauncherTemplate).Assembly);
        var launcher = ProjectBuilder.GetGameAsset("LauncherCollection-Launchers", "Launcher");
        Launcher = launcher.Require<WhirlixLauncherController>();
        Shell = launcher.Require<LauncherVisualHost>();
        Builder = launcher.Require<AsyncWhirlixBuilder>();
        Build();
        // The model of the launcher loads on its own, so a finished whirlix does not mean that
        // there is something to pull yet.
        FramesUntil(() => Shell.PullMechanism is not null);
        Launcher.RequestAttachedPhase();
        Frames(60);
    }

    public GameWorld World => host.World;

    /// <inheritdoc cref="TestGame.Errors"/>
    public LoggedErrors Errors { get; } = new();

    public TestStats Stats { get; }

    public WhirlixLauncherController Launcher { get; }

    public LauncherVisualHost Shell { get; }

    /// <summary>
    /// Looked up anew at each call, so it gives the new whirlix after a build. A test that compares
    /// the two must keep the old one in a variable.
    /// </summary>
    public WhirlixController Whirlix => Launcher.CurrentWhirlix!;

    public RigidBody Body => Whirlix.Object.Require<RigidBody>();

    public double FrameSeconds { get; }

    /// <summary>What the whirlix or the launcher wears, without what all parts are called.</summary>
    public static IEnumerable<string> PartsOf(Transform shell) => shell.Object.GetAllInChildren<Engine.Graphics.LodGroup>(includeInactive: true)
        .Select(part => part.Object.Name).Where(name => name.EndsWith("_Runtime", StringComparison.Ordinal))
        .Select(name => name[(name.IndexOf('_') + 1)..^"_Runtime".Length]).Order();

    public void Dispose()
    {
        // The host goes before the folders, since it works with the files in them.
        host.Dispose();
        Errors.Dispose();
        folder.Dispose();
        changedContent.Dispose();
    }

    /// <summary>Lets the game go on with other settings, as designers do.</summary>
    public void ReadAnew(string settings, string text)
    {
        // The text must replace the entry in the index before the store reads again, or the old
        // settings would come back.
        World.Get<ContentStore>().Index.Replace(settings, changedContent, text);
        World.Get<SettingsStore>().ReadAnew();
    }

    public AsyncWhirlixBuilder Builder { get; }

    public void Build() => Await(() => Builder.BuildForIdleAsync());

    /// <summary>
    /// Await returns a task that has ended, so taking its result does not block.
    /// </summary>
    public bool ReapplyUpgrades() => Await(() => Builder.ReapplyUpgradesAsync()).Result;

    /// <summary>Lets the game run until something has ended.</summary>
    public T Await<T>(Func<T> begin) where T : Task
    {
        T? task = null;
        // The task begins inside the world. The loop below relies on Run having called the action
        // by the time it returns.
        World.Run(() => task = begin());
        for (var i = 0; !task!.IsCompleted; i++)
        {
            Assert.True(i < 10_000, "Not reached.");
            Frames();
            // What loads in the background needs time, not frames.
            Thread.Sleep(1);
        }

        // Throws the task's own exception rather than an AggregateException, so tests can ask for
        // its exact type.
        task.GetAwaiter().GetResult();
        return task;
    }

    public TestLauncher Press() => Send(InputEvent.Press(press));

    /// <param name="drag">From the press, in pixels; y grows upwards.</param>
    public TestLauncher Drag(Vector2 drag, float seconds = 0.5f) => Send(InputEvent.Move(press + drag)).Frames((int)(seconds / FrameSeconds));

    public TestLauncher Release() => Send(InputEvent.Release());

    /// <summary>As when another window takes the focus.</summary>
    public TestLauncher Cancel() => Send(InputEvent.Cancel());

    public TestLauncher Key(Key key, bool down) => Send(InputEvent.Key(key, down));

    /// <summary>Moves the stick of a game controller a place on in each frame.</summary>
    public TestLauncher Stick(params Vector2[] places)
    {
        // Three places take three frames, as Send runs one for each.
        foreach (var place in places)
            Send(InputEvent.Stick(place));

        return this;
    }

    /// <summary>
    /// The drag is held for half a second before the release.
    /// </summary>
    public TestLauncher Pull(Vector2 drag) => Press().Drag(drag).Release();

    public TestLauncher Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            World.Frame(FrameSeconds);

        return this;
    }

    public TestLauncher FramesUntil(Func<bool> isReached)
    {
        // The condition is checked before the first frame, so a state that is already reached
        // costs no time.
        for (var i = 0; !isReached(); i++)
        {
            Assert.True(i < 10_000, "Not reached.");
            Frames();
            // What loads in the background needs time, not frames.
            if (i > 100 && (Launcher?.CurrentWhirlix is null || Shell?.PullMechanism is null))
                Thread.Sleep(1);
        }

        return this;
    }

    private static void AddGround(Scene scene)
    {
        // A grid of 257 by 257 zeros makes 256 by 256 flat cells. It is moved by 128 to the side
        // and by 20 backwards, so that the launcher does not stand at its edge.
        var ground = new SceneObject("Ground", scene) { Layer = Layers.Environment };
        ground.Transform.Position = new Vector3(-FieldSize / 2, 0, -20);
        var field = new HeightField(new float[(FieldSize + 1) * (FieldSize + 1)], FieldSize + 1, new Vector2(FieldSize));
        ground.Add(new HeightFieldCollider { Field = field, Material = GroundMaterial.Of(scene.World).Material });
    }

    public TestLauncher Send(InputEvent input)
    {
        // The frame after each event keeps two events from falling into the same frame. Holding a
        // key for Frames(60) therefore lasts 61 frames.
        host.Input.Send(input);
        return Frames();
    }

    /// <summary>
    /// Gives the components the test's levels and parts in place of the player's. One TestStats
    /// object serves as both providers, so a change to it reaches them together.
    /// </summary>
    private void Serve(Component component)
    {
        if (component is AsyncWhirlixBuilder builder)
            (builder.Stats, builder.Profiles) = (Stats, Stats);
        else if (component is LauncherVisualHost shell)
            shell.Profiles = Stats;
        else if (component is WhirlixSurfaceVisualMotionController motion)
            motion.Stats = Stats;
    }
}
