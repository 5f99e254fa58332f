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

    public required ProjectBuilder ProjectBuilder { get; init; }

    /// <summary>The scene that has taken the place of all others last. It comes with the services, which this loader is older than.</summary>
    private static GenericParameter<SceneType>? ChangedTo => ManagerInstaller.MainContainer?.Parameter<SceneType>("SceneType");

    /// <summary>Puts the main scene in its own place, with services that read all settings anew.</summary>
    public void RenewMain() => ChangeTo(SceneType.Main).Forget("Building the main scene anew", World.Get<Application>().Fail);

    internal static void MapProjectBuilderProgress(BootProgressReporter sink, float progress)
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
    }

    protected override void OnDisabled()
    {
        GameEvents.ChangeScene -= Change;
        GameEvents.ChangeSceneAdditive -= Show;
        GameEvents.LoadAdditiveScene -= Load;
        GameEvents.UnloadScene -= Unload;
        GameEvents.UnloadScenes -= Unload;
        GameEvents.GetLoadedScenes -= GetLoadedScenes;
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
        World.Scenes.Active = await main.Completion;
        sink.ReportPhase(BootProgressPhase.MainScene, 1);
        await BeginMode();
    }

    private async Task BeginMode()
    {
        var mode = World.Settings<GameSetttingsSO>().DefaultMode;
        await World.FindFirst<ModeSwitcher>()!.SwitchModeAsync(mode);
        // The idle world opens a screen in place of this one, once it stands.
        if (mode != GameMode.Idle)
            LoadingScreenController.ActiveInstance?.Object.Require<UIScreen>().Hide(destroy: false);
    }

    private Scene? Find(SceneType type) => SceneNames.TryGetValue(type, out var name) ? World.Scenes.Find(name) : null;

    private List<SceneType> GetLoadedScenes() => [.. SceneNames.Keys.Where(type => Find(type) is not null)];

    /// <summary>Puts a scene in the place of all others, also of itself when it was loaded beside them.</summary>
    private void Change(SceneType type)
    {
        if (ChangedTo?.Value != type || Find(type) is null)
            ChangeTo(type).Forget($"Changing to the scene {type}");
    }

    private async Task ChangeTo(SceneType type)
    {
        // Each of them leads to a new world, which takes this screen away.
        GameEvents.OpenScreen.Raise(ScreenType.Loading);
        await LoadScene(type, additive: false, makeActive: true);
        ChangedTo?.Value = type;
        if (type == SceneType.Main)
            await BeginMode();
    }

    private void Show(SceneType type) => Load(type, makeActive: true);

    private void Load(SceneType type, bool makeActive)
    {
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
        World.Scenes.Active = Find(type)!;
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

    private sealed class ForwardedProgress(BootProgressReporter sink) : IProgress<float>
    {
        public void Report(float value) => MapProjectBuilderProgress(sink, value);
    }
}
