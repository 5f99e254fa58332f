using Game.Economy;
using QuarletSDK.ParameterSystem;

namespace Tutorial;

/// <summary>Asks for its tutorial when the three upgrades add up to a sum. Players who have come further know what it tells.</summary>
public sealed class UpgradeSumTutorialStep : TutorialStep
{
    private static readonly ThreeButtonUpgradeType[] Types = Enum.GetValues<ThreeButtonUpgradeType>();

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject("ReachedMaxLevelID")]
    public GenericParameter<int> ReachedLevel { get; set; } = null!;

    /// <summary>Each upgrade begins at level 1, so 3 is before the first purchase.</summary>
    public required int Sum { get; init; }

    /// <summary>The upgrade that the tutorial leads to. It waits until the player can pay for that.</summary>
    public ThreeButtonUpgradeType? Wanted { get; init; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Sales.Changed += Check;
        Sales.Upgraded += OnUpgraded;
        Check();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Sales.Changed -= Check;
        Sales.Upgraded -= OnUpgraded;
    }

    /// <summary>Whether for coins or for diamonds, it is what the tutorial wants.</summary>
    private void OnUpgraded(UpgradeStep step)
    {
        GoOn();
        Check();
    }

    private void Check()
    {
        if (!GameEvents.IsIdleWorldReady || Tutorials.Current?.TutorialType == TutorialType || Tutorials.IsCompleted(TutorialType))
            return;

        var sum = Types.Sum(Sales.LevelOf);
        if (sum > Sum || ReachedLevel.Value > 1)
            GameEvents.CompleteTutorial.Raise(TutorialType);
        else if (sum == Sum && (Wanted is not { } wanted || Sales.CanPay(wanted)))
            RequestTutorial();
    }
}
