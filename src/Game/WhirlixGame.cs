/*
 * Puts the game together for its host. Install fills the world with modules, queues start-up hooks
 * by phase and registers the scenes that can be opened; the hooks run later and see what Install
 * has finished. CreateRenderer draws the interface and debug windows that Install added, so it has
 * to come after it. Two handlers on static game events finish the work once the game is running,
 * and each takes itself off at its first call.
 */
using System.Text.Json.Nodes;
using Autofac;
using Engine.Content;
using Engine.Graphics;
using Engine.Localization;
using Engine.Motion;
using Engine.Physics;
using Engine.Platform;
using Engine.Platform.Unattended;
using Engine.Preferences;
using Engine.UI;
using Game.AssetLoading;
using Game.Debug;
using Game.Debug.Gallery;
using Game.Debug.Meadow;
using Game.Debug.Overlays;
using Game.Debug.Tools.Showcase;
using Game.Debug.Walk;
using Game.Films;
using Game.Flow;
using Game.Levels;
using Game.Services;
using Game.UI;
using Localization;
using Managers.Installer;
using Scriptables;
using Sdk;
using Utilities;

namespace Game;

/// <summary>What the program is made of: its modules, start-up hooks and scenes.</summary>
public sealed class WhirlixGame : IGame
{
    public string Name => "Whirlix";

    public string Icon => "icons/spinner.png";

    /// <summary>
    /// The order counts: a module must be added before anything gets it from the world. The service
    /// addresses, for one, come before the content packs, which read them.
    /// </summary>
    public void Install(GameHost host)
    {
        if (host.Options.Level is { } level)
            Visit(level, host);

        host.World.AddModule(ServiceAddresses.Load(host.Application));
        AddContentPacks(host.Application, host.World);
        // A scene asked for by name counts as having no level.
        HeadStart.Begin(host.World, hasLevel: host.Options.Scene is null);
        SaveStore.Use(host.World.Get<PreferenceStore>());
        LocalizationHelpers.Use(host.World.Get<Texts>());
        host.World.AddModule(new PhysicsWorld(host.World));
        host.World.AddModule(new Tweens(host.World));
        host.World.AddModule(new UserInterface(host.World));
        FocusRing.AddTo(host.World);
        host.World.AddModule(new DebugWindows(host.World));
        host.World.AddModule<IMediation>(new FilmNetwork(host.World));
        // Null without the option, and the quality controller is then given no tier.
        QualityLevel? tier = host.Options.Tier is { } name ? Choice.Parse<QualityLevel>("--tier", name) : null;
        var pilot = Pilot.Named(host.Options.Pilot);
        host.Startup.Add(StartupPhase.BeforeScenes, world => DebugConsole.AddTo(world, isForced: host.Options.Debug));
        // The controller is added inside the log text itself, so dropping this message would also
        // drop the module.
        host.Startup.Add(StartupPhase.BeforeScenes, world =>
            GameLog.Info($"[Quality] {world.AddModule(new QualityController(world, tier)).Machine.Reason}"));
        host.Startup.Add(StartupPhase.BeforeScenes, LocalizationFonts.Follow);
        // The names are read only when the hook runs, after the registrations further down have
        // filled them.
        host.Startup.Add(StartupPhase.BeforeFirstScene, world =>
            PerformanceTimer.InitSceneTiming(world.Scenes, host.Options.Scene ?? world.Scenes.Names[0]));
        host.Startup.Add(StartupPhase.AfterFirstScene, OverlaySwitches.Apply);
        BootScenes.Register(host.World.Scenes);
        RegisterTestScenes(host);
        GameEvents.IdleSceneReady += ReportFirstIdle;

        void ReportFirstIdle()
        {
            // Taken off first, so that later idle screens neither report again nor add a second
            // self-play.
            GameEvents.IdleSceneReady -= ReportFirstIdle;
            host.ReportIdle();
            if (host.Options.SelfPlay)
                new SceneObject("Self-play", host.World.Scenes.Persistent).Add(new SelfPlay(pilot));
        }
    }

    public IFrameRenderer CreateRenderer(GameHost host, GraphicsContext context)
    {
        // Shaders are read from the content folder, while the program cache has its own folder of
        // the same name under the data folder.
        var shaders = Path.Combine(host.Application.ContentFolder, "shaders");
        RenderScene.Of(host.World).GrassRenderer = host.Options.GrassRenderer;
        var kept = new ProgramCache(Path.Combine(host.Application.DataFolder, "shaders"));
        var renderer = new ForwardRenderer(host.World, new GraphicsDevice(context.GetProcAddress), shaders, context.OpenSide, kept, context.Show);
        if (host.Options.StatesFile is { } file)
            renderer.Record(file);

        // Both overlays draw with the renderer's own shaders, so they can only be added once it
        // exists.
        renderer.AddOverlay(new InterfaceRenderer(host.World.Get<UserInterface>(), renderer.Shaders).Draw);
        renderer.AddOverlay(new DebugWindowsRenderer(host.World.Get<DebugWindows>(), renderer.Shaders).Draw);
        return renderer;
    }

    public JsonObject Describe(GameWorld world) => GameReport.Create();

    /// <summary>Before anything reads content, so that settings and levels of earlier packs are found too.</summary>
    private static void AddContentPacks(Application application, GameWorld world)
    {
        // Needs the service addresses in the world already; the packs are cached in the data
        // folder.
        var (addresses, content, cache) = (world.Get<ServiceAddresses>(), world.Get<ContentStore>(), Path.Combine(application.DataFolder, "packs"));
        var packs = world.AddModule(new ContentPacks(content.Index, addresses.ContentPacks, cache));
        packs.SetLabelsForRemoteAssets(addresses.ContentPacksAtStart);
        world.AddPhase(FramePhase.Input, packs.ReportProgress);
        world.AddModule(new PackInspection(packs, content, world.Get<SettingsStore>()));
    }

    /// <summary>What <c>--scene</c> opens in place of the game.</summary>
    private static void RegisterTestScenes(GameHost host)
    {
        // Scenes that need a level get the first one if none was asked for.
        var (scenes, level) = (host.World.Scenes, host.Options.Level ?? 1);
        scenes.Register(GalleryScene.Name, GalleryScene.Build);
        ChestShow.Register(scenes);
        CourseFlight.Register(scenes, level);
        GrassScene.Register(scenes);
        FilmParade.Register(scenes);
        LightShow.Register(scenes, level);
        MeadowScene.Register(scenes);
        ProvingGround.Register(scenes);
        RainScene.Register(scenes);
        ShowcaseScene.Register(scenes, level);
        SurfaceTrack.Register(scenes, level);
        UpgradeParade.Register(scenes, level);
        WinterScene.Register(scenes);
        // True for these two scenes only, so also false when no scene was asked for.
        host.HasIdleScreen = host.Options.Scene is ProvingGround.SceneName or UpgradeParade.SceneName;
    }

    /// <summary>
    /// Adds the visit at once, but checks the number only when the level data is reloaded, as the
    /// upper limit comes from the settings.
    /// </summary>
    private static void Visit(int level, GameHost host)
    {
        host.World.AddModule(new LevelVisit(level, host.World.Get<PreferenceStore>()));
        GameEvents.ReloadLevelData += Check;

        // Only now it is known which levels the packs have brought.
        void Check()
        {
            GameEvents.ReloadLevelData -= Check;
            var services = ManagerInstaller.MainContainer!;
            // Each round adds the released levels once more. With 50 released levels and 2 rounds
            // the limit is 50 * (1 + 2) = 150, so level 150 passes and 151 ends in the usage
            // error.
            var levels = services.Resolve<LevelSettingsSO>().GetReleasedSpinnerLevelCount() * (1 + services.Resolve<RoundSettings>().Rounds.Count);
            if (level > levels)
                host.Application.Fail(new UsageException($"There is no level {level}, but: 1 to {levels}."));
        }
    }
}
