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

    private readonly HashSet<SceneType> loading = [];
    private BuilderManager? manager;
    private ModeSwitcher? modes;
    private IdleModeStarter? starter;

    public required ProjectBuilder ProjectBuilder { get; init; }

    /// <summary>The scene that has taken the place of all others last. It comes with the services, which this loader is older than.</summary>
    private static GenericParameter<SceneType>? ChangedTo => ManagerInstaller.MainContainer?.Parameter<SceneType>("SceneType");

    /// <summary>Puts the main scene in its own place, with services that read all settings anew.</summary>
    public void RenewMain() => ChangeTo(SceneType.Main).Forget("Building the main scene anew", World.Get<Application>().Fail);

    /// <summary>Its place in the order of the scenes; -1 for one that the game doesn't have.</summary>
    public int GetIndexBySceneType(SceneType type) =>
        SceneNames.TryGetValue(type, out var name) ? World.Scenes.Names.ToList().IndexOf(name) : -1;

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
        GameEvents.LoadAdditiveScene += Load;
        GameEvents.UnloadScene += Unload;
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
        GameEvents.LoadAdditiveScene -= Load;
        GameEvents.UnloadScene -= Unload;
        GameEvents.UnloadScenes -= Unload;
        GameEvents.GetLoadedScenes -= GetLoadedScenes;
        GameEvents.BuilderManagerRegistered -= Keep;
        GameEvents.ModeSwitcherRegistered -= Keep;
        GameEvents.IdleModeStarterRegistered -= Keep;
    }

    private void Keep(BuilderManager created) => manager = created;

    private void Keep(ModeSwitcher created) => modes = created;

    private void Keep(IdleModeStarter created) => starter = created;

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

    /// <summary>Puts a scene in the place of all others, also of itself when it was loaded beside them.</summary>
    private void Change(SceneType type)
    {
        if (!HasScene(type))
            return;

        if (ChangedTo?.Value == type && Find(type) is not null)
            GameLog.Info($"Scene '{type}' is already active. No need to load.");
        else
            ChangeTo(type).Forget($"Changing to the scene {type}", World.Get<Application>().Fail);
    }

    private async Task ChangeTo(SceneType type)
    {
        // Each of them leads to a new world, which takes this screen away.
        GameEvents.OpenScreen.Raise(ScreenType.Loading);
        await LoadScene(type, additive: false, makeActive: true);
        ChangedTo?.Value = type;
        if (type == SceneType.Main)
            await PrepareMainScene();
    }

    private void Show(SceneType type) => Load(type, makeActive: true);

    private void Load(SceneType type, bool makeActive)
    {
        if (!HasScene(type))
            return;

        if (Find(type) is null)
            LoadScene(type, additive: true, makeActive).Forget($"Loading the scene {type}");
        else if (makeActive)
            Activate(type);
    }

    private async Task LoadScene(SceneType type, bool additive, bool makeActive)
    {
        if (!loading.Add(type))
            return;

        try
        {
            await ProjectBuilder.LoadSceneAsync(SceneNames[type], additive, DestroyToken);
        }
        finally
        {
            loading.Remove(type);
        }

        if (makeActive)
            Activate(type);
    }

    private void Activate(SceneType type)
    {
        SceneUtility.ActivateScene(Find(type));
        GameEvents.AdditiveSceneActivated.Raise(type);
        ProjectBuilder.ReleaseUnusedAssets();
    }

    private void Unload(SceneType[] types) => Array.ForEach(types, Unload);

    private void Unload(SceneType type)
    {
        if (Find(type) is not { } scene)
            return;

        World.Scenes.Unload(scene);
        ProjectBuilder.ReleaseUnusedAssets();
    }

    private sealed class ForwardedProgress(IBootProgressSink sink) : IProgress<float>
    {
        public void Report(float value) => MapProjectBuilderProgress(sink, value);
    }
}
