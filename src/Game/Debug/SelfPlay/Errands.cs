using Boosters;
using Engine.UI;
using Game.Economy;
using Game.UI;
using IAP.Shop;
using QuestSystem;
using SpinnerChest.Idle;
using Tutorial.UI;
using UI.IncomeBoostButton;
using UI.Screens;
using UI.Screens.IdleScreen;
using UI.Screens.Rewards;

namespace Game.Debug;

/// <summary>Knows what somebody presses next who plays like a <see cref="Pilot"/>. It finds only what a player sees, too.</summary>
internal sealed class Errands(Pilot pilot) : Component
{
    /// <summary>In diamonds. Each further one before the next run costs more, which upgrades are better worth.</summary>
    private const int MostForBooster = 1;

    [Inject]
    public UpgradeSales Upgrades { get; set; } = null!;

    [Inject]
    public BoosterSales Boosters { get; set; } = null!;

    [Inject]
    public BoostManager Boosts { get; set; } = null!;

    [Inject]
    public ShopSO Shop { get; set; } = null!;

    [Inject]
    public RewardSales Rewards { get; set; } = null!;

    [Inject]
    public RewardTimes Times { get; set; } = null!;

    /// <summary>What holds the player up: a result, the guide, a chest, a list. Null where the next run could begin.</summary>
    public Component? FindWayOn()
    {
        if (pilot.WatchesFilms && FindTripleIt() is { } film)
            return film;

        if (World.FindFirst<RewardRevealContinueActionView>() is { IsInteractable: true } wayOn)
            return wayOn.Button;

        if (World.FindFirst<TutorialScreenController>() is { WayOn: { } shown })
            return shown;

        return GameEvents.CurrentPopup switch
        {
            ScreenType.QuestList => FindClaim() ?? FindClose(),
            ScreenType.Info => FindClose(),
            ScreenType.PurchaseConfirm => Usable(World.FindFirst<PurchaseConfirmScreen>()?.Purchase) ?? FindClose(),
            not ScreenType.None => null,
            _ when GameEvents.CurrentScreen == ScreenType.Shop => FindGift() ?? FindDream() ?? FindClose(),
            _ => World.FindFirst<SpinnerIdleChestScreenController>()?.Hud.Everywhere,
        };
    }

    /// <summary>The cross of what is open.</summary>
    public Component? FindClose() => World.FindAll<IconButton>().FindLast(static button => button.Object.Name == "Close");

    /// <summary>Something on the idle screen that calls, or that can be paid. Null when there is nothing left but to play.</summary>
    public Component? FindWish() =>
        FindCall()
        ?? (Component?)World.FindAll<SpinnerUpgradeButton>().Where(card => Upgrades.CanBuy(card.Type)).MinBy(card => Upgrades.PriceOf(card.Type))
        ?? (pilot.BuysBoosters && Boosters.CanBuy && Boosters.Price <= MostForBooster
            ? World.FindFirst<SpinnerBoosterUpgradeButton>()?.Card.Button : null)
        ?? (IsDreamInReach ? World.FindFirst<ShopIdleButtonNotifier>()?.Object.Require<CurrencyPill>().More : null)
        ?? World.FindAll<SpinnerUpgradeButton>().Find(card =>
            Upgrades.CanBuyForDiamonds(card.Type) && Upgrades.DiamondPriceOf(card.Type) <= pilot.MostDiamonds)?.Card.DiamondButton
        ?? (pilot.WatchesFilms && !Boosts.TryGetRemaining(BoostType.IncomeBoost, out _)
            ? Usable(World.FindFirst<IncomeBoostButton>()?.Block.Button) : null);

    /// <summary>What the player saves diamonds for can be paid, and would help.</summary>
    private bool IsDreamInReach => pilot.SavesFor is { } name
        && Shop.Sections.SelectMany(static section => section.Items)
            .FirstOrDefault(item => item.Reward.AnalyticParameterName == name)?.Reward is { } dream
        && Rewards.CanPay(dream) && !Times.HasEnough(dream.Rewards[0]) && !Upgrades.IsSoldOut;

    private static Control? Usable(Control? control) => control is { IsUsable: true } ? control : null;

    private Component? FindTripleIt() =>
        World.FindFirst<TripleItRewardView>()?.Offers
            .Select(static offer => Usable(offer.Button.Button)).FirstOrDefault(static film => film is not null);

    private Component? FindClaim() =>
        Usable(World.FindFirst<QuestGroupPanel>()?.ClaimButton)
        ?? World.FindAll<SpinnerQuestListItemView>().Select(static row => Usable(row.ClaimButton)).FirstOrDefault(static claim => claim is not null);

    private Component? FindDream() => IsDreamInReach
        ? World.FindAll<ShopNonIAPItem>().Find(item => item.Reward.AnalyticParameterName == pilot.SavesFor)?.Place.Button
        : null;

    private Component? FindGift() => World.FindAll<ShopDailyItem>().Find(static item => item.IsFree)?.Place.Button;

    private Component? FindCall() =>
        pilot.OpensChests && World.FindFirst<IdleChestButtonPresenter>() is { Button: { Badge.Length: > 0 } chest } ? chest
        : !pilot.ClaimsQuests ? null
        : World.FindFirst<SpinnerQuestListButtonPresenter>() is { Button: { Badge.Length: > 0 } quests } ? quests
        : World.FindFirst<ShopIdleButtonNotifier>() is { Mark.IsActive: true } gift ? gift.Object.Require<CurrencyPill>().More
        : null;
}
