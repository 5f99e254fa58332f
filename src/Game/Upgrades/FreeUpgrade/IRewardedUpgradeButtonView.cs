namespace Game.Upgrades;

/// <summary>A button that offers a level for an advert. What is shown or hidden already stays as it is.</summary>
public interface IRewardedUpgradeButtonView
{
    event Action? Clicked;

    bool IsVisible { get; }

    void Show();

    void Hide();
}
