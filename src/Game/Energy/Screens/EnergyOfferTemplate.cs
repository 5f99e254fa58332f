/*
 * Builds two energy popups that share a stage, an advert button and a refill button. Each template
 * describes itself in an EnergyOffer, which names its screen, its names in reports and the energy
 * for its advert, and fills the stage with pictures of its own. Fill ends with AddOffers, which
 * puts an EnergyOfferController on the root; from then on that controller serves the buttons and
 * closes the popup.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Animation.Currency;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <summary>
/// A popup with a picture of what is left of the energy, and two ways to get more.
/// Nothing in the game opens one yet; the gallery does, on its page ENERGY.
/// </summary>
public abstract class EnergyOfferTemplate : PopupTemplate
{
    protected abstract EnergyOffer Offer { get; }

    protected override ScreenType Type => Offer.Screen;

    protected override bool IsMadeOfSettings => true;

    protected static UiRect AddStage(UiRect panel) =>
        panel.AddImage("Stage", new BoxSprite(Color.FromHex("2C4AA8"), Theme.Ink, radius: 44)).Rect.At(40, 112, 820, 380);

    protected void AddOffers(SceneObject root, UiRect panel, float y)
    {
        // Both buttons share one Fly. It gets no source here, because the controller sets the
        // pressed button as source before each celebration.
        root.Add(new EnergyOfferController
        {
            Offer = Offer,
            Buttons = EnergyOfferButtons.Add(panel, y),
            Fly = root.Add(new CurrencyFlyActionHandler { CurrencyType = RewardType.Energy, ScreenType = ScreenType.Idle }),
        });
    }
}

[UIAsset("UIAssets-UI-Assets", "OutOfEnergyScreen")]
public sealed class OutOfEnergyScreenTemplate : EnergyOfferTemplate
{
    /// <summary>
    /// ClosesWhenFull matters when the popup opens with nothing missing: the count need not rise
    /// then for it to close.
    /// </summary>
    protected override EnergyOffer Offer { get; } = new(
        ScreenType.OutOfEnergyScreen, "outOfRefill", "outOfRefillPopup", Advert.rwOutOfFuel, static settings => settings.OutOfEnergyAdSegments,
        ClosesWhenFull: true);

    protected override string Title => "Energy/Out";

    /// <summary>
    /// The offers begin at 530 and are 432 high, so they end at 962 and leave 48 below them.
    /// </summary>
    protected override float Height => 1010;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var stage = AddStage(frame.Panel);
        var bolt = stage.AddIcon("energy", shadow: 8);
        bolt.Rect.Around(214, 190, 380, 380);
        bolt.Object.Add<SpinnerEnergyIconWobble>();
        // The dark icon is a child of the bolt, so it rocks along and keeps covering it.
        OutOfTicketsLightOffAnimator.AddTo(bolt);
        var place = stage.NewChild("Time").Around(560, 190, 480, 200);
        place.Object.Add(new TimeToNextEnergy { Time = IconNumber.Add(place, "clock", 124, Theme.Text(136), shadow: 0) });
        AddOffers(root, frame.Panel, 530);
    }
}

[UIAsset("UIAssets-UI-Assets", "EnergyEmergencyBoostOffer")]
public sealed class EnergyEmergencyBoostOfferTemplate : EnergyOfferTemplate
{
    /// <summary>
    /// Without ClosesWhenFull it stays open until the count is higher than at its opening, even if
    /// nothing is missing.
    /// </summary>
    protected override EnergyOffer Offer { get; } = new(
        ScreenType.EnergyEmergencyBoostOffer, "keepPlyRefill", "keepPlyRefillPopup", Advert.rwKeepPlyFuel,
        static settings => settings.EmergencyBoostSegments);

    protected override string Title => "Energy/Low";

    protected override float Height => 1090;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var stage = AddStage(frame.Panel);
        stage.AddImage("Glow", new GlowSprite(Theme.Gold with { A = 0.5f })).Rect.Around(410, 190, 700, 380);
        // Two icons, whatever the player has: the count isn't read here.
        var segments = new[] { stage.AddIcon("energy", shadow: 8), stage.AddIcon("energy", shadow: 8) };
        segments[0].Rect.Around(276, 190, 370, 370);
        segments[1].Rect.Around(544, 190, 370, 370);
        stage.Object.Add(new Animation.SpinnerEnergySegmentAnimation { Segments = segments });
        var hint = frame.Panel.AddText("Hint", "", Theme.Row(54));
        hint.SmallestSize = 34;
        hint.Rect.Around(450, 552, 800, 80);
        hint.Says("Energy/LowHint");
        AddOffers(root, frame.Panel, 614);
    }
}
