/*
 * Stacks the shop's waiting sign in the middle of a shaded canvas: ground, ring, middle and cart,
 * each over the one before. ShopLoadingScreen then colours the discs and fills the ring.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

[UIAsset("UIAssets-UI-Assets", "ShopLoadingScreen")]
public sealed class ShopLoadingScreenTemplate : Template
{
    private const float Size = 300;
    private const float RingWidth = 44;

    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        PopupFrame.AddShade(screen);
        var ground = AddDisc(screen, "Ground", Size);
        var ring = AddDisc(screen, "Ring", Size);
        ring.Fill = FillKind.Radial;
        // Covers the inside of the ring, 300 - 2 * 44 = 212 across, so that a band of 44 shows.
        var middle = AddDisc(screen, "Middle", Size - (2 * RingWidth));
        var cart = screen.AddIcon("cart", shadow: 0);
        cart.Color = Theme.Navy;
        cart.Rect.Around(CanvasSpace.Width / 2, CanvasSpace.Height / 2, 110, 110);
        root.Add(new ShopLoadingScreen { Ground = ground, Ring = ring, Middle = middle });
    }

    private static Image AddDisc(UiRect screen, string name, float size)
    {
        // A radius of half the size turns the box into a disc. It is white because its colour
        // comes later.
        var disc = screen.AddImage(name, new BoxSprite(Color.White, radius: size / 2, rim: 7));
        disc.Rect.Around(CanvasSpace.Width / 2, CanvasSpace.Height / 2, size, size);
        return disc;
    }
}
