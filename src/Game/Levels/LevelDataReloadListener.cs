using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>Reads the saved values of the game and of the current level whenever they may have changed.</summary>
public sealed class LevelDataReloadListener : Component
{
    [Inject]
    public ILevelDatabaseProvider Levels { get; set; } = null!;

    [Inject]
    public FeatureDataSO Features { get; set; } = null!;

    [Inject("ParameterAssetsLoaded")]
    public GenericParameter<bool> ParametersLoaded { get; set; } = null!;

    protected override void OnEnabled() => GameEvents.ReloadLevelData += Reload;

    protected override void OnDisabled() => GameEvents.ReloadLevelData -= Reload;

    private void Reload()
    {
        SaveStore.LoadParameters();
        SaveStore.LoadLevelParameters(Levels.GetCurrentSaveLevel(), Levels.GetCurrentSaveKey());
        Features.LoadUnlockedFeatures();
        ParametersLoaded.Value = true;
    }
}
