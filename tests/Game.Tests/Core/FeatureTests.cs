/*
 * Unlocks features by finishing tutorials and reads them back with a second FeatureDataSO, which
 * can know of them only through the saved data.
 */
using Engine.Preferences;
using Game.Core;
using Scriptables;

namespace Game.Tests.Core;

public sealed class FeatureTests : IDisposable
{
    /// <summary>
    /// The store is static, so each case starts with a fresh one and leaves a fresh one behind.
    /// </summary>
    public FeatureTests() => SaveStore.Use(new PreferenceStore());

    public void Dispose() => SaveStore.Use(new PreferenceStore());

    [Theory]
    [InlineData(TutorialType.EnergySystem, FeatureType.EnergySystem)]
    [InlineData(TutorialType.InventoryButtonForce, FeatureType.DriverButton)]
    [InlineData(TutorialType.AutoPilotButton, FeatureType.DriverButton)]
    public void A_finished_tutorial_unlocks_its_feature_for_good(TutorialType tutorial, FeatureType feature)
    {
        var features = new FeatureDataSO();
        Assert.False(features.IsTutorialFeatureUnlocked(tutorial));

        features.UnlockFeaturesOfTutorial(tutorial);
        // Finishing RaceButton as well must not make it count as unlocked, as the last assertion
        // checks.
        features.UnlockFeaturesOfTutorial(TutorialType.RaceButton);

        var restarted = new FeatureDataSO();
        restarted.LoadUnlockedFeatures();
        Assert.True(restarted.IsFeatureUnlocked(feature));
        Assert.True(restarted.IsTutorialFeatureUnlocked(tutorial));
        Assert.False(restarted.IsTutorialFeatureUnlocked(TutorialType.RaceButton));
    }
}
