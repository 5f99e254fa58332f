/*
 * Lays a yellow offer block, hidden at first, over the card's face and passes its clicks on
 * through Clicked. Show and Hide both end in SetVisible, which keeps the block and the card's
 * layout in step.
 */
using Engine.UI;
using Game.UI;

namespace Game.Upgrades;

/// <summary>The large offer in the place of the coins that the player lacks. The price in diamonds stays.</summary>
public sealed class RewardedUpgradeInstantButtonView : UiComponent, IRewardedUpgradeButtonView
{
    private UpgradeCard card = null!;
    private QLButton button = null!;

    public event Action? Clicked;

    public bool IsVisible => Object.IsActiveSelf;

    public static RewardedUpgradeInstantButtonView Add(UpgradeCard card)
    {
        var block = Block.Add(card.Face, "Free upgrade", Tone.Yellow, radius: 26, lip: 9, rim: 5);
        block.Object.IsActiveSelf = false;
        block.Rect.At(16, 302, 192, 100);
        FreePlusOneLabel.Add(block.Face, textSize: 38, filmSize: 44);
        var view = new RewardedUpgradeInstantButtonView { card = card, button = block.AddControl<QLButton>() };
        view.button.Clicked += () => view.Clicked?.Invoke();
        return block.Object.Add(view);
    }

    public void Show(bool canWatch)
    {
        button.Interactable = canWatch;
        SetVisible(true);
    }

    public void Hide() => SetVisible(false);

    private void SetVisible(bool isVisible)
    {
        // A repeated call stops here, so the card is placed anew only on a real change. Show sets
        // Interactable beforehand, so a new canWatch still reaches a button already in view.
        if (IsVisible == isVisible)
            return;

        Object.IsActiveSelf = isVisible;
        card.PlaceInsteadOfCoins(isVisible ? Rect : null);
    }
}
