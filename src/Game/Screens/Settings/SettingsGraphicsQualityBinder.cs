using Engine.UI;
using Utilities;

namespace UI.Screens;

/// <summary>A star for each tier that suits this machine. The player taps as many as the picture may cost.</summary>
public sealed class SettingsGraphicsQualityBinder : Component
{
    private static readonly Color Unlit = new(0.35f, 0.42f, 0.62f, 0.35f);

    [Inject]
    public QualityController Quality { get; set; } = null!;

    /// <summary>From the cheapest tier to the best.</summary>
    public required IReadOnlyList<Image> Stars { get; init; }

    protected override void OnCreated()
    {
        for (var i = 0; i < Stars.Count; i++)
        {
            var tier = Quality.AllowedTiers[i];
            Stars[i].Object.Get<Button>()!.Clicked += () => Quality.Choose(tier);
        }
    }

    protected override void OnEnabled()
    {
        Quality.TierChanged += Show;
        Show(Quality.CurrentTier);
    }

    protected override void OnDisabled() => Quality.TierChanged -= Show;

    private void Show(QualityLevel current)
    {
        for (var i = 0; i < Stars.Count; i++)
            Stars[i].Color = Quality.AllowedTiers[i] <= current ? Color.White : Unlit;
    }
}
