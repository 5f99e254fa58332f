namespace Game.Upgrades;

/// <summary>A button that offers a level for an advert.</summary>
public interface IRewardedUpgradeButtonView
{
    event Action? Clicked;

    bool IsVisible { get; }

    /// <param name="canWatch">There is an advert for it, not only one that is still loading.</param>
    void Show(bool canWatch);

    void Hide();
}
