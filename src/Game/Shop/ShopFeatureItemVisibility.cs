using Scriptables;

namespace IAP.Shop;

/// <summary>Keeps items out of the shop until the player has unlocked what they are for.</summary>
public sealed class ShopFeatureItemVisibility : Component
{
    [Inject]
    public FeatureDataSO Features { get; set; } = null!;

    public required IReadOnlyList<ShopSection> Sections { get; init; }

    protected override void OnEnabled()
    {
        foreach (var section in Sections)
            section.Offer([.. section.Items.Where(item => Features.IsFeatureUnlocked(item.Feature))]);
    }
}
