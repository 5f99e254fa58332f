/*
 * Lays out all that the chest screen shows and switches it between its stages. ChestScreenTemplate
 * builds it, and SpinnerIdleChestScreenController drives it: ShowClosed for each new chest,
 * ShowOpening on the first tap, ShowReward once the burst is over. The claim button, the offer to
 * triple and the X3 phase are only made and reset here; the controller hands them to the
 * RewardRevealFlow that plays them.
 */
using Engine.Content;
using Engine.Input;
using Engine.UI;
using Game.UI;
using QL.Sound;
using UI.Screens.Rewards;

namespace SpinnerChest.Idle;

/// <summary>What stands around a chest: first the wish to tap, then what was in it.</summary>
public sealed class ChestHud
{
    private readonly PlayerInput input;
    private readonly Label tapToOpen;
    private readonly LocalizedLabel wish;
    private readonly IconNumber reward;
    private readonly PopScaleVisibilityAnimator rewardPlace;

    public ChestHud(UiRect screen)
    {
        input = screen.World.Get<PlayerInput>();
        // Clear, yet a hit target: it has nothing to show and only catches taps. It stays active
        // in every stage, since later taps hurry the count or leave.
        var everywhere = screen.AddImage("TapCatcher", new BoxSprite(Color.White, radius: 0), isHitTarget: true);
        everywhere.Color = Color.Clear;
        everywhere.Object.Add<WindowCover>();
        Everywhere = everywhere.Object.Add(new Button { IsWholeScreen = true });

        var side = WindowSide.Left(screen);
        Coins = CurrencyPill.Add(side, "coin", "0");
        Coins.Rect.At(Theme.Margin, 52, 290, CurrencyPill.Height);
        Back = IconButton.Add(side, "Back", Tone.Blue, "arrow-left", size: 144);
        Back.Rect.At(44, 1704, 144, 144);
        (Back.Button.Sound, Back.Button.Key) = (SoundPresetId.BackButton, Key.Escape);

        tapToOpen = screen.AddText("Tap To Open", "", Theme.Display(104));
        tapToOpen.SmallestSize = 56;
        tapToOpen.Rect.Around(540, 1600, 960, 150);
        wish = tapToOpen.Says("Chest/TapToOpen", isUpperCase: true);
        tapToOpen.Object.Add<SpinnerIdleChestTapToOpenLabelAnimator>();
        // A child of the wish to tap, so it goes when that is hidden, whatever its own flag says.
        CanWait = tapToOpen.Rect.AddText("Can Wait", "", Theme.Text(46));
        CanWait.SmallestSize = 36;
        CanWait.Rect.Hang(new Vector2(0.5f, 0), 0, -10, 680, 64);
        CanWait.Says("Chest/CanWait");

        var place = screen.NewChild("Reward").Around(540, 300, 1000, 240);
        rewardPlace = place.Object.Add<PopScaleVisibilityAnimator>();
        reward = IconNumber.Add(place, "coin", 200, Theme.Display(190, Theme.Gold));
        var settings = screen.World.Settings<ChestScreenSettings>();
        Amount = new CountedAmount(reward.Number, () => settings.RewardAmountFormat, reward);
        Claim = RewardRevealContinueActionView.Add(screen, Tone.Green, "Generic/Claim", textSize: 84, radius: 52, lip: 18);
        // Centred on 540 (290 + 500 / 2), and starting below the offer to triple, which ends at
        // 1484 + 172 = 1656.
        Claim.Rect.At(290, 1703, 500, 146);
        Claim.Button.Sound = SoundPresetId.Claim;
        // Needs the claim button as its way on, so that has to exist first.
        TripleIt = ChestOffer.Add(screen, Claim);
        X3 = new RewardX3Phase(screen, place, reward.Icon);
    }

    public Button Everywhere { get; }

    public CurrencyPill Coins { get; }

    /// <summary>For players who would rather open the chest later.</summary>
    public IconButton Back { get; }

    /// <summary>Advice for players to whom its coins are of no use yet.</summary>
    public Label CanWait { get; }

    public CountedAmount Amount { get; }

    /// <summary>The coins fly from here.</summary>
    public UiRect RewardIcon => reward.Icon.Rect;

    public TripleItRewardView TripleIt { get; }

    public RewardRevealContinueActionView Claim { get; }

    public RewardX3Phase X3 { get; }

    /// <param name="canWait">Its coins would buy nothing on this level.</param>
    public void ShowClosed(bool canWait = false)
    {
        // The same HUD serves one chest after another, so whatever the last one left showing is
        // put away here.
        X3.Stop();
        // Chosen anew for each chest, by the device in use at that moment.
        wish.Term = input.Device == InputDevice.Pointer ? "Chest/TapToOpen" : "Chest/PressToOpen";
        SetClosed(true);
        CanWait.Object.IsActiveSelf = canWait;
        // At once, so that the last chest's reward isn't seen shrinking beside the new chest.
        rewardPlace.HideImmediate();
        TripleIt.HideOffers();
        Claim.PrepareHidden();
    }

    /// <summary>Leaves the view to the lid.</summary>
    public void ShowOpening() => SetClosed(false);

    public void ShowReward() => rewardPlace.Show();

    /// <summary>
    /// Back goes together with the wish: after the first tap the coins are already paid, and a tap
    /// anywhere leads on.
    /// </summary>
    private void SetClosed(bool isClosed) => tapToOpen.Object.IsActiveSelf = Back.Object.IsActiveSelf = isClosed;
}
