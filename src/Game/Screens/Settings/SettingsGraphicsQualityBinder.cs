using Game.UI;
using Utilities;

namespace UI.Screens;

/// <summary>A star for each tier that suits this machine. The player taps as many as the picture may cost.</summary>
public sealed class SettingsGraphicsQualityBinder : Component
{
    [Inject]
    public QualityController Quality { get; set; } = null!;

    /// <summary>From the cheapest tier to the best.</summary>
    public required StarRow Stars { get; init; }

    protected override void OnCreated() => Stars.Tapped += count => Quality.SetUserTierOverride(Quality.AllowedTiers[count - 1]);

    protected override void OnEnabled()
    {
        Quality.TierChanged += Show;
        Show(Quality.CurrentTier);
    }

    protected override void OnDisabled() => Quality.TierChanged -= Show;

    private void Show(QualityLevel current) => Stars.Lit = Quality.AllowedTiers.Count(tier => tier <= current);
}
