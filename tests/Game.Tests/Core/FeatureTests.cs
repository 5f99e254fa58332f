using Engine.Preferences;
using Game.Core;
using Scriptables;

namespace Game.Tests.Core;

[Collection("Static game state")]
public sealed class FeatureTests : IDisposable
{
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
        features.UnlockFeaturesOfTutorial(TutorialType.RaceButton);

        var restarted = new FeatureDataSO();
        restarted.LoadUnlockedFeatures();
        Assert.True(restarted.IsFeatureUnlocked(feature));
        Assert.True(restarted.IsTutorialFeatureUnlocked(tutorial));
        Assert.False(restarted.IsTutorialFeatureUnlocked(TutorialType.RaceButton));
    }

    [Fact]
    public void The_first_launch_lies_behind_when_it_was_said_so_or_tutorials_are_skipped()
    {
        var settings = new GameSetttingsSO();
        Assert.False(new GameLoopSettingsSO(settings).IsFirstLaunchDone);

        new GameLoopSettingsSO(settings).IsFirstLaunchDone = true;
        Assert.True(new GameLoopSettingsSO(settings).IsFirstLaunchDone);

        new GameLoopSettingsSO(settings).IsFirstLaunchDone = false;
        Assert.True(new GameLoopSettingsSO(settings with { SkipTutorial = true }).IsFirstLaunchDone);
    }
}
