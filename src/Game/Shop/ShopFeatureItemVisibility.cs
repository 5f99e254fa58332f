using Scriptables;

namespace IAP.Shop;

/// <summary>Keeps items out of the shop until the player has unlocked what they are for.</summary>
public sealed class ShopFeatureItemVisibility : Component
{
    [Inject]
    public FeatureDataSO Features { get; set; } = null!;

    public required IReadOnlyList<(FeatureType Feature, SceneObject Item)> Items { get; init; }

    protected override void OnEnabled()
    {
        foreach (var (feature, item) in Items)
            item.IsActiveSelf = Features.IsFeatureUnlocked(feature);
    }
}
