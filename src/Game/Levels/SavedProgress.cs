using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Levels;

/// <summary>What the player has saved, of the whole game and of the level that is played.</summary>
public sealed class SavedProgress(
    ILevelDatabaseProvider levels,
    ISpinnerFunnelService funnel,
    ILevelRewardsProvider rewards,
    FeatureDataSO features,
    [Inject("ParameterAssetsLoaded")] GenericParameter<bool> isLoaded)
{
    /// <summary>Reads everything, and only then tells that it may have changed, so that no listener still sees old values.</summary>
    public void Reload()
    {
        SaveStore.LoadParameters();
        funnel.RestoreFunnelLevel();
        SaveStore.LoadLevelParameters(levels.GetCurrentSaveLevel(), levels.GetCurrentSaveKey());
        rewards.LoadClaimedRewards();
        features.LoadUnlockedFeatures();
        isLoaded.Value = true;
        GameEvents.ReloadLevelData.Raise();
    }
}
