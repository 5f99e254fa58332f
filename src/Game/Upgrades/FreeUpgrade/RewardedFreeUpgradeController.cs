using Game.Economy;
using Managers.Ads;
using UI.Screens;

namespace Game.Upgrades;

/// <summary>Offers the next level of a card for an advert when it brings a new part and the player lacks the coins.</summary>
public sealed class RewardedFreeUpgradeController : Component, IFrameUpdate
{
    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public IRewardedUpgradeAbProvider Test { get; set; } = null!;

    [Inject]
    public AdvertSupply Adverts { get; set; } = null!;

    public required SpinnerUpgradeButton Upgrades { get; init; }

    public required RewardedFreeUpgradeButtonView FreePlusOneView { get; init; }

    public required RewardedUpgradeInstantButtonView VisualView { get; init; }

    private bool IsEligible => !AdService.IsShowing && Test.IsEnabled
        && RewardedFreeUpgradeRule.IsEligibleLevel(Sales.LevelOf(Upgrades.Type), Sales.MaxLevel, Sales.CanPay(Upgrades.Type));

    public void FrameUpdate()
    {
        // A scene hides the cards, which stay as they are meanwhile.
        if (Sales.IsLocked)
            return;

        var (isEligible, style) = (IsEligible, Test.CtaStyle);
        Show(FreePlusOneView, isEligible && style == RewardedUpgradeCtaStyle.FreePlusOne);
        // It covers a price, so it leaves when there are no adverts.
        Show(VisualView, isEligible && style == RewardedUpgradeCtaStyle.Visual && Adverts.HasRewarded());
    }

    protected override void OnCreated()
    {
        FreePlusOneView.Clicked += Watch;
        VisualView.Clicked += Watch;
    }

    protected override void OnEnabled() => FrameUpdate();

    private static Advert AdvertOf(ThreeButtonUpgradeType type) => type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => Advert.rwBtn3UpgLauncher,
        ThreeButtonUpgradeType.SPINNER => Advert.rwBtn3UpgSpinner,
        ThreeButtonUpgradeType.INCOME => Advert.rwBtn3UpgIncome,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such upgrade."),
    };

    private static void Show(IRewardedUpgradeButtonView view, bool isShown)
    {
        if (isShown)
            view.Show(canWatch: AdService.IsRewardedReady());
        else
            view.Hide();
    }

    private void Watch()
    {
        // The scene of the new level waits behind the advert, as all the game does.
        if (IsEligible && !Sales.IsLocked)
            AdService.ShowRewarded(AdvertOf(Upgrades.Type), give: Upgrades.UpgradeForFree).Forget("An upgrade for an advert");
    }
}
