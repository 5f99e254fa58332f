using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Animation.Currency;

/// <summary>An icon on its way to a counter. The pool has one such template for each reward, called "Flying" and the reward's name.</summary>
public abstract class FlyingIconTemplate(string icon) : Template
{
    public override void Build(SceneObject root)
    {
        root.Add<UiRect>();
        var image = root.Add<Image>();
        (image.Sprite, image.KeepsAspect, image.IsHitTarget) = (Parts.Picture(icon), true, false);
    }
}

[PoolAsset("FlyingMoney")]
public sealed class FlyingCoinTemplate() : FlyingIconTemplate("coin");

[PoolAsset("FlyingGold")]
public sealed class FlyingDiamondTemplate() : FlyingIconTemplate("diamond");

[PoolAsset("FlyingWrench")]
public sealed class FlyingWrenchTemplate() : FlyingIconTemplate("wrench");

[PoolAsset("FlyingUpgradeCurrency")]
public sealed class FlyingUpgradeCurrencyTemplate() : FlyingIconTemplate("bolt");

[PoolAsset("FlyingEnergy")]
public sealed class FlyingEnergyTemplate() : FlyingIconTemplate("energy");
