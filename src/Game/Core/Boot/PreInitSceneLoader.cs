namespace Managers.SceneManagement;

/// <summary>Loads the next scene behind the loading screen, and lets it in when the services are ready.</summary>
public sealed class PreInitSceneLoader : Component
{
    protected override void OnStarted() => LoadScene().Forget("Leaving the first scene");

    private async Task LoadScene()
    {
        var progress = BootProgressReporter.GetOrCreate();
        var load = World.Scenes.Load(SceneUtility.InitSceneName, additive: false, hold: true);
        progress.ReportPhase(BootProgressPhase.Sdk, 1);
        load.AllowActivation = true;
        await load.Completion;
    }
}
