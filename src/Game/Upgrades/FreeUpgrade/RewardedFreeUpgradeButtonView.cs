using Engine.UI;
using Game.UI;

namespace Game.Upgrades;

/// <summary>The small offer on the picture of a card. It pops in and swings now and then; name, value and prices stay readable.</summary>
public sealed class RewardedFreeUpgradeButtonView : UiComponent, IRewardedUpgradeButtonView
{
    private QLButton button = null!;
    private PopScaleVisibilityAnimator pop = null!;
    private CornerBannerAttentionShake shake = null!;

    public event Action? Clicked;

    public bool IsVisible => Object.IsActiveSelf && !pop.IsHiding;

    public static RewardedFreeUpgradeButtonView Add(UpgradeCard card)
    {
        // The block moves itself when it is pressed, so its place pops and swings.
        var place = card.Face.NewChild("Free upgrade").Around(78, 198, 160, 80);
        place.Object.IsActiveSelf = false;
        var block = Block.Add(place, "Button", Tone.Yellow, radius: 26, lip: 9, rim: 5);
        block.Rect.Fill();
        block.Transform.LocalRotation = Rotations.FromEuler(0, 0, 5);
        FreePlusOneLabel.Add(block.Face, textSize: 38);
        block.Rect.AddIcon("film", shadow: 3).Rect.Around(16, -12, 62, 62);
        block.Rect.AddTouch(x: 8, top: 30, bottom: 10);
        var view = new RewardedFreeUpgradeButtonView
        {
            button = block.AddControl<QLButton>(),
            pop = place.Object.Add<PopScaleVisibilityAnimator>(),
            shake = place.Object.Add<CornerBannerAttentionShake>(),
        };
        view.button.Clicked += () => view.Clicked?.Invoke();
        return place.Object.Add(view);
    }

    public void Show(bool canWatch)
    {
        button.Interactable = canWatch;
        if (IsVisible)
            return;

        shake.Enabled = false;
        pop.Show(() => shake.Enabled = true);
    }

    public void Hide()
    {
        if (!IsVisible)
            return;

        shake.Enabled = false;
        pop.Hide();
    }
}
