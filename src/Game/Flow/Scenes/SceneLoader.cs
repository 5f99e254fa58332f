using Builders;
using Engine.Content;
using Engine.Platform;
using Game.Flow;
using Managers.Installer;
using MirelleAPI.Scripts.Builders;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Screens;

namespace Managers.Loader;

/// <summary>
/// Carries the boot on from the first scene to the idle world, and later loads, shows and unloads scenes for those who ask the
/// hub. It outlives all of them.
/// </summary>
public sealed class SceneLoader : Component
{
    private static readonly Dictionary<SceneType, string> SceneNames = new()
    {
        [SceneType.PreInit] = SceneUtility.PreInitSceneName,
        [SceneType.Init] = SceneUtility.InitSceneName,
        [SceneType.Main] = SceneUtility.MainSceneName,
    };

    private readonly Dictionary<SceneType, Task> loads = [];
    private BuilderManager? manager;
    private ModeSwitcher? modes;
    private IdleModeStarter? starter;

    public required ProjectBuilder ProjectBuilder { get; init; }

    /// <summary>The scene that has taken the place of all others last. It comes with the services, which this loader is older than.</summary>
    private static GenericParameter<SceneType>? ChangedTo => ManagerInstaller.MainContainer?.Parameter<SceneType>("SceneType");

    /// <summary>Puts the main scene in its own place, with services that read all settings anew.</summary>
    public void RenewMain() => LoadSceneAsync(SceneType.Main).Forget("Building the main scene anew", World.Get<Application>().Fail);

    /// <summary>Its place in the order of the scenes; -1 for one that the game doesn't have.</summary>
    public int GetIndexBySceneType(SceneType type) =>
        SceneNames.TryGetValue(type, out var name) ? World.Scenes.Names.ToList().IndexOf(name) : -1;

    /// <summary>Puts a scene in the place of all others.</summary>
    public async Task LoadSceneAsync(SceneType type)
    {
        if (!HasScene(type))
            return;

        // Each of them leads to a new world, which takes this screen away.
        GameEvents.OpenScreen.Raise(ScreenType.Loading);
        await Load(type, additive: false);
        Activate(type);
        ChangedTo?.Value = type;
        GameLog.Info($"Scene '{type}' successfully loaded.");
        if (type == SceneType.Main)
            await PrepareMainScene();
    }

    /// <summary>Brings a scene beside the others, unless it is there.</summary>
    public async Task LoadSceneAdditive(SceneType type, bool makeActive)
    {
        if (!HasScene(type))
            return;

        if (Find(type) is null)
            await Load(type, additive: true);

        if (makeActive)
            Activate(type);
    }

    /// <summary>Takes a scene away. Does nothing for one that isn't there.</summary>
    public void UnloadAndDestroyAdditiveScene(SceneType type)
    {
        if (Find(type) is not { } scene)
            return;

        World.Scenes.Unload(scene);
        ProjectBuilder.ReleaseUnusedAssets();
    }

    internal static void MapProjectBuilderProgress(IBootProgressSink sink, float progress)
    {
        progress = Numbers.Clamp01(progress);
        if (progress <= ProjectBuilder.StartShare)
            sink.ReportPhase(BootProgressPhase.AssetLoaderInit, progress / ProjectBuilder.StartShare);
        else
            sink.ReportPhase(BootProgressPhase.Preload, (progress - ProjectBuilder.StartShare) / (1 - ProjectBuilder.StartShare));
    }

    protected override void OnCreated() => Object.KeepAcrossScenes();

    protected override void OnStarted() => Boot().Forget("The boot", World.Get<Application>().Fail);

    protected override void OnEnabled()
    {
        GameEvents.ChangeScene += Change;
        GameEvents.ChangeSceneAdditive += Show;
        GameEvents.LoadAdditiveScene += Show;
        GameEvents.UnloadScene += UnloadAndDestroyAdditiveScene;
        GameEvents.UnloadScenes += Unload;
        GameEvents.GetLoadedScenes += GetLoadedScenes;
        GameEvents.BuilderManagerRegistered += Keep;
        GameEvents.ModeSwitcherRegistered += Keep;
        GameEvents.IdleModeStarterRegistered += Keep;
    }

    protected override void OnDisabled()
    {
        GameEvents.ChangeScene -= Change;
        GameEvents.ChangeSceneAdditive -= Show;
        GameEvents.LoadAdditiveScene -= Show;
        GameEvents.UnloadScene -= UnloadAndDestroyAdditiveScene;
        GameEvents.UnloadScenes -= Unload;
        GameEvents.GetLoadedScenes -= GetLoadedScenes;
        GameEvents.BuilderManagerRegistered -= Keep;
        GameEvents.ModeSwitcherRegistered -= Keep;
        GameEvents.IdleModeStarterRegistered -= Keep;
    }

    private void Keep(BuilderManager created) => manager = created;

    private void Keep(ModeSwitcher created)
    {
        modes = created;
        GameLog.Info("SceneLoader: ModeSwitcher registered");
    }

    private void Keep(IdleModeStarter created)
    {
        starter = created;
        GameLog.Info("SceneLoader: Builder registered");
    }

    private async Task Boot()
    {
        // The loader of an earlier start has done its part.
        foreach (var earlier in World.FindAll<SceneLoader>().Where(loader => loader != this))
            earlier.Object.Destroy();

        var sink = BootProgressReporter.GetOrCreate();
        var main = World.Scenes.Load(SceneUtility.MainSceneName, additive: true, hold: true);
        if (!ProjectBuilder.IsInitialized)
            await ProjectBuilder.Initialize(new ForwardedProgress(sink));

        sink.ReportPhase(BootProgressPhase.MainScene, 0);
        main.AllowActivation = true;
        SceneUtility.ActivateScene(await main.Completion);
        sink.ReportPhase(BootProgressPhase.MainScene, 1);
        await PrepareMainScene();
    }

    private async Task PrepareMainScene()
    {
        if (modes.Exists())
            await BeginMode(modes, World.Settings<GameSetttingsSO>().DefaultMode);
        else if (starter.Exists())
            starter.StartIdleMode();
        else
            throw new InvalidOperationException("SceneLoader: Neither ModeSwitcher nor Builder is available. Cannot build idle scene.");
    }

    private async Task BeginMode(ModeSwitcher switcher, GameMode mode)
    {
        await switcher.SwitchModeAsync(mode);
        // The idle world opens a screen in place of this one, once it stands.
        if (mode == GameMode.Idle)
            return;

        if (manager is { ActiveBuilder: null })
            throw new ContentException($"settings/GameSettings/GameSettings.json: the game can't begin with the defaultMode {mode}.");

        LoadingScreenController.ActiveInstance?.Object.Require<UIScreen>().Hide(destroy: false);
    }

    /// <summary>Asked before anything changes: whoever waits behind a loading screen for a scene that never comes waits for ever.</summary>
    private bool HasScene(SceneType type)
    {
        if (GetIndexBySceneType(type) >= 0)
            return true;

        GameLog.Error($"[SceneLoader] The game has no scene {type}, so it stays where it is.");
        return false;
    }

    private Scene? Find(SceneType type) => SceneNames.TryGetValue(type, out var name) ? World.Scenes.Find(name) : null;

    private List<SceneType> GetLoadedScenes() => [.. SceneNames.Keys.Where(type => Find(type) is not null)];

    /// <summary>Also in the place of itself when it was loaded beside them.</summary>
    private void Change(SceneType type)
    {
        if (ChangedTo?.Value == type && Find(type) is not null)
            GameLog.Info($"Scene '{type}' is already active. No need to load.");
        else
            LoadSceneAsync(type).Forget($"Changing to the scene {type}", World.Get<Application>().Fail);
    }

    private void Show(SceneType type) => Show(type, makeActive: true);

    private void Show(SceneType type, bool makeActive) => LoadSceneAdditive(type, makeActive).Forget($"Loading the scene {type}");

    /// <summary>Whoever asks for a scene that is on its way waits for the same.</summary>
    private Task Load(SceneType type, bool additive)
    {
        if (!loads.TryGetValue(type, out var load) || load.IsCompleted)
            loads[type] = load = ProjectBuilder.LoadSceneAsync(SceneNames[type], additive, DestroyToken);

        return load;
    }

    private void Activate(SceneType type)
    {
        SceneUtility.ActivateScene(Find(type));
        GameEvents.AdditiveSceneActivated.Raise(type);
        ProjectBuilder.ReleaseUnusedAssets();
    }

    private void Unload(SceneType[] types) => Array.ForEach(types, UnloadAndDestroyAdditiveScene);

    private sealed class ForwardedProgress(IBootProgressSink sink) : IProgress<float>
    {
        public void Report(float value) => MapProjectBuilderProgress(sink, value);
    }
}
