namespace Scriptables;

/// <summary>Parts of the game that a player gets to know one by one. The numbers are saved: never renumber.</summary>
public enum FeatureType
{
    None = 0,
    DriverButton = 11,
    EnergySystem = 17,
}

/// <summary>Remembers which features the player has unlocked.</summary>
public sealed class FeatureDataSO : IDisposable
{
    private const string Key = "UnlockedFeatures";

    private readonly HashSet<FeatureType> unlocked = [];

    public FeatureDataSO() => GameEvents.SaveDataCleared += unlocked.Clear;

    public void Dispose() => GameEvents.SaveDataCleared -= unlocked.Clear;

    public bool IsFeatureUnlocked(FeatureType feature) => feature == FeatureType.None || unlocked.Contains(feature);

    public bool IsTutorialFeatureUnlocked(TutorialType tutorial) =>
        FeatureOf(tutorial) is var feature and not FeatureType.None && IsFeatureUnlocked(feature);

    /// <summary>Does nothing for a tutorial that unlocks nothing.</summary>
    public void UnlockFeaturesOfTutorial(TutorialType tutorial) => UnlockFeature(FeatureOf(tutorial));

    public void UnlockFeature(FeatureType feature)
    {
        if (IsKnown(feature) && unlocked.Add(feature))
            SaveStore.Save(Key, unlocked.ToList());
    }

    public void LockFeature(FeatureType feature)
    {
        if (unlocked.Remove(feature))
            SaveStore.Save(Key, unlocked.ToList());
    }

    /// <summary>Called whenever saved data may have changed.</summary>
    public void LoadUnlockedFeatures()
    {
        unlocked.Clear();
        unlocked.UnionWith(SaveStore.LoadOrNew<List<FeatureType>>(Key).Where(IsKnown));
    }

    private static FeatureType FeatureOf(TutorialType tutorial) => tutorial switch
    {
        TutorialType.InventoryButtonForce or TutorialType.AutoPilotButton => FeatureType.DriverButton,
        TutorialType.EnergySystem => FeatureType.EnergySystem,
        _ => FeatureType.None,
    };

    private static bool IsKnown(FeatureType feature) => feature != FeatureType.None && Enum.IsDefined(feature);
}
