using Engine.UI;
using Game.Economy;
using Managers.Ads;
using UI.Screens.Rewards.Presentation;
using UI.Screens.Rewards.TripleItAb;

namespace UI.Screens.Rewards;

/// <summary>Offers to multiply a reward for an advert. While coins count threefold anyway, it tells how long.</summary>
/// <remarks>An advert that was watched pays even when the player has left meanwhile.</remarks>
public sealed class TripleItRewardView : UiComponent, IFrameUpdate
{
    private ITripleItOffer selected = null!;

    /// <summary>Null until the player has seen all of it.</summary>
    private RewardX3State? reward;

    private Func<UiRect, Task>? showBonus;

    [Inject]
    public IAutoCoinX3Service Boost { get; set; } = null!;

    [Inject]
    public TripleItBonus Bonus { get; set; } = null!;

    [Inject]
    public UpgradeSales Upgrades { get; set; } = null!;

    [Inject]
    public ITripleItQuests Quests { get; set; } = null!;

    [Inject]
    public RewardX3PresentationSettingsSO Settings { get; set; } = null!;

    /// <summary>The first is there for all players, others only if <see cref="SelectKind"/> says so.</summary>
    public required IReadOnlyList<ITripleItOffer> Offers { get; init; }

    public required AutoCoinX3ActiveTimerView Timer { get; init; }

    /// <summary>The player chooses between this and the offer. While one is under way, the other has to wait.</summary>
    public required RewardRevealContinueActionView WayOn { get; init; }

    /// <summary>The screen, as adverts and analytics name it.</summary>
    public required string AdPlace { get; init; }

    public Func<TripleItOfferKind>? SelectKind { get; set; }

    private bool IsWorthAnAdvert => Settings.MultipliesUselessCoins || !Upgrades.IsSoldOut || Quests.HasUseForAdvert;

    /// <summary>Before a reward is shown.</summary>
    public void HideOffers()
    {
        (reward, showBonus) = (null, null);
        foreach (var offer in Offers)
            offer.Hide();

        Timer.HideTimer();
    }

    /// <summary>The reward has been counted up, and may be multiplied now, unless the player is on the way already.</summary>
    /// <param name="showsBonus">Called once the player owns the bonus, with what has to leave: the offer.</param>
    public void ShowFor(RewardX3State shown, Func<UiRect, Task> showsBonus)
    {
        if (!WayOn.IsInteractable)
            return;

        var kind = SelectKind?.Invoke() ?? TripleItOfferKind.Classic;
        selected = Offers.FirstOrDefault(offer => offer.Kind == kind) ?? Offers[0];
        (reward, showBonus) = (shown, showsBonus);
        FrameUpdate();
    }

    public void FrameUpdate()
    {
        if (reward is null)
            return;

        Timer.Refresh(Boost.RemainingTime);
        // Whoever shows the bonus lets the offer leave.
        if (reward.IsGranted)
            return;

        if (!CanMultiply(reward))
        {
            selected.Hide();
            return;
        }

        selected.Show(reward.BaseAmount);
        // Whoever watches one or is on the way need not hear whether there is another.
        selected.Button.Show(hasAdvert: !WayOn.IsInteractable || AdService.IsRewardedReady(), canPress: WayOn.IsInteractable);
    }

    protected override void OnCreated()
    {
        foreach (var offer in Offers)
            offer.Button.Button.Clicked += () => Watch(offer).Forget("An advert that multiplies a reward");

        HideOffers();
    }

    protected override void OnDisabled() => HideOffers();

    private bool CanMultiply(RewardX3State shown) =>
        shown == reward && !shown.IsGranted && shown.BaseAmount > 0 && !shown.IsTripled && !Boost.IsActive && IsWorthAnAdvert;

    private async Task Watch(ITripleItOffer offer)
    {
        if (!WayOn.IsInteractable || reward is not { } watched || !CanMultiply(watched))
            return;

        var (multiplier, isOver) = (offer.Multiplier, false);
        WayOn.IsInteractable = false;
        FrameUpdate();
        try
        {
            if (offer.OpenDelay > 0)
                await World.Tasks.Delay(offer.OpenDelay, ClockKind.Unscaled);

            if (CanMultiply(watched))
                await AdService.ShowRewarded(offer.Advert, AdPlace, Give);
        }
        finally
        {
            isOver = true;
            // Otherwise the screen shows another reward by now, or nothing.
            if (watched == reward)
                ShowOutcome(offer, watched);
        }

        void Give()
        {
            Bonus.Grant(watched, offer, multiplier, AdPlace);
            // Some networks tell of the reward long after the advert. Whoever is on the way by then finds the coins on the counter.
            if (isOver && watched == reward && WayOn.IsInteractable)
                ShowOutcome(offer, watched);
        }
    }

    private void ShowOutcome(ITripleItOffer offer, RewardX3State watched)
    {
        if (!watched.IsGranted)
        {
            WayOn.IsInteractable = true;
            return;
        }

        showBonus!(offer.Place).Forget("The coins of an advert");
    }
}
