using Game.Economy;
using Game.Services;
using Game.UI;
using Managers.Ads;
using SpinnerEnergySystem.Configs;
using UI.Animation.Currency;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <param name="Product">The refill in reports of purchases.</param>
/// <param name="SoldOn">The popup in these reports.</param>
/// <param name="EnergyForAdvert">How much its advert gives.</param>
/// <param name="ClosesWhenFull">It has nothing to say to a player who lacks no energy.</param>
public sealed record EnergyOffer(
    ScreenType Screen, string Product, string SoldOn, Advert Advert, Func<SpinnerEnergySystemConfig, int> EnergyForAdvert,
    bool ClosesWhenFull = false);

/// <summary>Gives what an energy popup offers. It closes as soon as the player has more energy, wherever that came from.</summary>
public sealed class EnergyOfferController : Component, IScreenInitializable, IFrameUpdate
{
    private int energyAtOpening;
    private bool isLeaving;

    [Inject]
    public SpinnerEnergyManager Energy { get; set; } = null!;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    [Inject]
    public PurchaseReports Reports { get; set; } = null!;

    [Inject]
    public SpinnerEnergySystemConfig Settings { get; set; } = null!;

    public required EnergyOffer Offer { get; init; }

    public required EnergyOfferButtons Buttons { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    private bool IsOver => Energy.CurrentSegments > energyAtOpening || (Offer.ClosesWhenFull && !Energy.HasMissingSegments);

    public void Initialize()
    {
        (energyAtOpening, isLeaving) = (Energy.CurrentSegments, false);
        ShowAdvert();
        ShowRefill();
    }

    public void FrameUpdate()
    {
        ShowAdvert();
        // The energy of an advert is there before the player can see it come.
        if (AdService.IsShowing || isLeaving || !IsOver)
            return;

        // Once: the popup takes a moment to fade.
        isLeaving = true;
        GameEvents.CloseScreen.Raise(Offer.Screen);
    }

    protected override void OnCreated()
    {
        Buttons.Refill.Clicked += Refill;
        Buttons.Advert.Button.Clicked += Watch;
    }

    protected override void OnEnabled() => Wallet.Diamonds.Changed += ShowRefill;

    protected override void OnDisabled() => Wallet.Diamonds.Changed -= ShowRefill;

    private void ShowAdvert() => Buttons.ShowAdvert(Offer.EnergyForAdvert(Settings), AdService.IsRewardedReady());

    private void ShowRefill() => Buttons.ShowRefill(Price.InDiamonds(Settings.RefillPrice, Wallet.Diamonds.CanPay(Settings.RefillPrice)));

    private void Refill()
    {
        var before = Energy.CurrentSegments;
        if (!Energy.HasMissingSegments || !Wallet.Diamonds.TryPay(Settings.RefillPrice, Energy.RefillToFull))
            return;

        Reports.Report(Offer.Product, Offer.SoldOn, Settings.RefillPrice);
        Fly.Source = Buttons.Refill.Rect;
        Fly.Celebrate(Energy.CurrentSegments - before);
    }

    private void Watch()
    {
        Fly.Source = Buttons.Advert.Rect;
        Fly.CelebrateAdvert(Offer.Advert, "idle", Give).Forget("Energy for an advert");

        double Give()
        {
            var before = Energy.CurrentSegments;
            Energy.AddSegments(Offer.EnergyForAdvert(Settings));
            SaveStore.WriteNow();
            return Energy.CurrentSegments - before;
        }
    }
}
