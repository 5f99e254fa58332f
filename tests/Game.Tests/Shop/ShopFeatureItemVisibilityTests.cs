using IAP.Shop;
using Scriptables;

namespace Game.Tests.Shop;

public sealed class ShopFeatureItemVisibilityTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_item_is_for_sale_once_its_feature_is_unlocked()
    {
        SceneObject[] items = [];
        SceneObject shop = null!;
        game.Do(() => shop = game.World.Build("Shop", null, root =>
        {
            items = [new SceneObject("Common", root.Transform), new SceneObject("Special", root.Transform)];
            root.Add(new ShopFeatureItemVisibility { Items = [(FeatureType.None, items[0]), (FeatureType.EnergySystem, items[1])] });
        }));
        Assert.Equal([true, false], items.Select(item => item.IsActive));

        game.Do(() =>
        {
            TestGame.Service<FeatureDataSO>().UnlockFeature(FeatureType.EnergySystem);
            shop.IsActiveSelf = false;
            shop.IsActiveSelf = true;
        });
        Assert.Equal([true, true], items.Select(item => item.IsActive));
    }
}
