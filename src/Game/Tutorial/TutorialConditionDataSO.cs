using Engine.Content;
using UI.Rewards;

namespace Tutorial.Scriptables;

/// <summary>When buttons come that have a tutorial, and how what they bring is shown.</summary>
public interface ITutorialConditions
{
    /// <summary>The level that brings each.</summary>
    IReadOnlyDictionary<TutorialType, int> ConditionValuesMap { get; }

    /// <summary>0 for one without a level.</summary>
    int GetConditionValue(TutorialType type);

    /// <summary>The tutorial that must be seen before this one's button shows.</summary>
    TutorialType GetDisplayDependency(TutorialType type);

    /// <summary>What exactly this level brings, without what comes by itself.</summary>
    IReadOnlyList<TutorialType> GetTypesUnlockedAt(int value);

    TutorialVisualMapping? GetVisualMapping(TutorialType type);
}

/// <inheritdoc cref="ITutorialConditions"/>
[SettingsFile("TutorialConditions")]
[UnusedFields("conditionValues_B")]
public sealed record TutorialConditionDataSO : ITutorialConditions
{
    /// <summary>The level that brings each button.</summary>
    public IReadOnlyDictionary<TutorialType, int> ConditionValues { get; init; } = new Dictionary<TutorialType, int>();

    /// <summary>For each, the tutorial that must be seen before its button shows.</summary>
    public IReadOnlyDictionary<TutorialType, TutorialType> DisplayDependencies { get; init; } = new Dictionary<TutorialType, TutorialType>();

    /// <summary>Picture and caption of what each brings.</summary>
    public IReadOnlyDictionary<TutorialType, TutorialVisualMapping> TutorialSprites { get; init; } =
        new Dictionary<TutorialType, TutorialVisualMapping>();

    IReadOnlyDictionary<TutorialType, int> ITutorialConditions.ConditionValuesMap => ConditionValues;

    public int GetConditionValue(TutorialType type) => Find(ConditionValues, type, "Tutorial condition for {0} not found.");

    public TutorialType GetDisplayDependency(TutorialType type) => Find(DisplayDependencies, type, "Dependency for display not found for {0}.");

    public IReadOnlyList<TutorialType> GetTypesUnlockedAt(int value) =>
    [
        .. from condition in ConditionValues
           where condition.Value == value && condition.Key is not (TutorialType.AutoPilotButton or TutorialType.EnergySystem)
           select condition.Key,
    ];

    public TutorialVisualMapping? GetVisualMapping(TutorialType type) => Find(TutorialSprites, type, "Tutorial sprite for {0} not found.");

    /// <param name="loss">Is logged when there is nothing.</param>
    private static T? Find<T>(IReadOnlyDictionary<TutorialType, T> values, TutorialType type, string loss)
    {
        if (!values.TryGetValue(type, out var found))
            GameLog.Warning(string.Format(CultureInfo.InvariantCulture, loss, type));

        return found;
    }
}
