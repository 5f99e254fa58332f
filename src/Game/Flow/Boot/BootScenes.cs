using System.Reflection;
using Autofac;
using Builders;
using Engine.Web;
using Game.AssetLoading;
using Game.Services;
using Game.UI;
using Kestrun.Whirlix.Fx;
using Managers;
using Managers.Installer;
using Managers.Loader;
using Managers.SceneManagement;
using MirelleAPI.Scripts.Builders;
using QL.Haptic;
using QL.Sound;
using Tutorial.UI;
using UI.Screens;
using Utilities;

namespace Game.Flow;

/// <summary>The scenes that the game goes through at its start. What must outlive them keeps itself.</summary>
public static class BootScenes
{
    /// <summary>In build order: the first is loaded when the program starts.</summary>
    public static void Register(SceneManager scenes)
    {
        scenes.Register(SceneUtility.PreInitSceneName, BuildPreInit);
        scenes.Register(SceneUtility.InitSceneName, BuildInit);
        scenes.Register(SceneUtility.MainSceneName, BuildMain);
    }

    /// <summary>What the game begins with.</summary>
    public static void BuildPreInit(SceneObject scene)
    {
        new SceneObject("Boot", scene.Transform).Add<PreInitSceneLoader>();
        // The rest outlives all scenes, and so serves a second start as well.
        if (scene.World.FindFirst<SDKController>() is not null)
            return;

        new SceneObject("Services", scene.Transform).Add<SDKController>();
        var connection = new SceneObject("Connection", scene.World.Scenes.Persistent);
        connection.Add<GameTimePauseService>();
        connection.Add(new ConnectionManager { Probe = CreateProbe(scene.World) });
        if (scene.World.Get<ContentPacks>().AreRemote)
            new SceneObject("Packs", scene.World.Scenes.Persistent).Add<PackDownload>();

        new SceneObject("End Slow Motion", scene.World.Scenes.Persistent).Add<EndSlowMotion>();
        new LoadingScreenTemplate().Build(new SceneObject("LoadingScreen", scene.World.Scenes.Persistent));
    }

    private static void BuildInit(SceneObject scene) => new SceneObject("SceneLoader", scene.Transform).Add(new SceneLoader
    {
        ProjectBuilder = scene.World.FindFirst<ProjectBuilder>() ?? ProjectBuilder.Create(scene.World, Assembly.GetExecutingAssembly()),
    });

    private static void BuildMain(SceneObject scene)
    {
        // Nothing of what an earlier one has reached holds any more.
        (GameEvents.IsIdleWorldReady, GameEvents.IsTransitionShowing, GameEvents.AreQuestsInitialized) = (false, false, false);
        GameEvents.CurrentPopup = ScreenType.None;
        // Each main scene has its own services; those of an earlier one end here.
        scene.World.EndModule<IContainer>();
        ManagerInstaller.Install(scene.World);
        var modes = new SceneObject("Modes", scene.Transform);
        var manager = modes.Add(new BuilderManager
        {
            Entries = new Dictionary<GameMode, string>
            {
                [GameMode.Idle] = "IdleBuilder",
                [GameMode.Race] = "RaceBuilder",
                [GameMode.RaceMechanics] = "RaceMechanicsBuilder",
                [GameMode.Dungeon] = "DungeonBuilder",
            },
        });
        modes.Add(new ModeSwitcher { Manager = manager });
        modes.Add<IdleModeStarter>();
        new SceneObject("ScreenLoader", scene.Transform).Add<ScreenLoader>();
        new SceneObject("InputDetector", scene.Transform).Add<UIAnyInputDetector>();
        LockedButtonInfoPool.Add(scene.Transform);
        var sounds = new SceneObject("SoundManager", scene.Transform);
        sounds.Add<SoundServiceBootstrap>();
        sounds.Add<LevelAmbienceController>();
        new SceneObject("HapticService", scene.Transform).Add<HapticServiceBootstrap>();
        new SceneObject("Playtime", scene.Transform).Add<PlaytimeTracker>();
        // The program starts once, however often this scene does.
        if (scene.World.FindFirst<AppStartTracker>() is not null)
            return;

        var analytics = new SceneObject("Analytics", scene.World.Scenes.Persistent);
        analytics.Add<AppStartTracker>();
        analytics.Add<PerformanceLogger>();
        analytics.Add<AbGroupAnalyticsAttacher>();
    }

    private static InternetProbe CreateProbe(GameWorld world) =>
        new(world.Get<WebRequests>(), world.Get<ServiceAddresses>().ConnectivityProbe);
}
