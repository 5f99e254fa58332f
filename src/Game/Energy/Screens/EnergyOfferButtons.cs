/*
 * Lays out the two buttons of an energy popup, one above the other, and shows the amount and the
 * price handed to it. It neither pays nor gives anything: EnergyOfferController listens to the
 * clicks, does both, and calls ShowAdvert in each frame and ShowRefill when the diamonds change.
 */
using Engine.UI;
using Game.UI;

namespace SpinnerEnergySystem;

/// <summary>What a popup offers to whoever has little energy: some for an advert, and all of it for diamonds.</summary>
public sealed class EnergyOfferButtons : UiComponent
{
    private static readonly Color BrownShadow = Color.FromHex("8A3D00");

    private Label advertAmount = null!;
    private PriceTag refillPrice = null!;

    public FilmButton Advert { get; private set; } = null!;

    public QLButton Refill { get; private set; } = null!;

    /// <param name="y">From the top of the panel.</param>
    public static EnergyOfferButtons Add(UiRect panel, float y)
    {
        // The height is the sum of its parts: 220 for the advert, a gap of 36 and 176 for the
        // refill.
        var rect = panel.NewChild("Offers").At(40, y, 820, 432);
        var buttons = new EnergyOfferButtons();
        buttons.AddAdvert(rect);
        buttons.AddRefill(rect);
        return rect.Object.Add(buttons);
    }

    public void ShowAdvert(int energy, bool isReady)
    {
        advertAmount.Text = $"+{energy}";
        // The button can be pressed even when no advert is ready; hasAdvert alone carries that.
        Advert.Show(hasAdvert: isReady, canPress: true);
    }

    public void ShowRefill(Price price)
    {
        // Button and tag get the same price, which also says whether the player can pay. If one
        // were left out, they would disagree.
        Refill.Ask(price);
        refillPrice.Show(price);
    }

    private void AddAdvert(UiRect rect)
    {
        Advert = FilmButton.Add(rect.NewChild("Advert").At(0, 0, 820, 220), radius: 64, lip: 22, filmX: 212, filmSize: 180);
        advertAmount = Advert.Face.AddText("Amount", "", Theme.Text(156));
        advertAmount.Rect.Around(426, 96, 260, 190);
        var energy = Advert.Face.AddImage("Energy", Parts.Picture("energy", shadow: 14) with { ShadowColor = BrownShadow });
        energy.KeepsAspect = true;
        energy.Rect.Around(622, 96, 216, 216);
    }

    private void AddRefill(UiRect rect)
    {
        var block = Block.Add(rect, "Refill", Tone.Green, radius: 56, lip: 18, rim: 7);
        block.Rect.At(0, 256, 820, 176);
        var word = block.Face.AddText("Word", "", Theme.Text(80));
        (word.Alignment, word.SmallestSize) = (new Vector2(0, 0.5f), 40);
        word.Rect.Fill(54, 0, 370);
        word.Says("Energy/Refill", isUpperCase: true);
        refillPrice = PriceTag.Add(block.Face.NewChild("Room").At(440, 0, 362, 158), 92, diamondShare: 1.26f);
        Refill = block.AddControl<QLButton>();
        Refill.Obstacle = refillPrice.Rect;
    }
}
