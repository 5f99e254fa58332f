using SpinnerEnergySystem;

namespace Tutorial;

/// <summary>Asks for its tutorial when launches begin to cost energy. It stands on what only shows from then on.</summary>
public sealed class EnergyTutorialStep : TutorialStep
{
    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Players who have come further know it.
        if (Energy.IsNew)
            RequestTutorial();
    }
}
