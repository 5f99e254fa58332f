using Game.Economy;
using QL.Sound;
using UI.Animation.Currency;
using UI.Screens;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace SpinnerChest.Idle;

/// <summary>
/// Opens a chest: the free one, or one that a quest pays with. Its coins are the player's from the first tap on, and all that follows
/// only shows them. So the player may leave at any moment.
/// </summary>
public sealed class SpinnerIdleChestScreenController : Component, IScreenInitializable
{
    /// <summary>The lid opens, and coins fly out.</summary>
    private const double OpeningSeconds = 1;

    private static readonly RewardRevealCountUpSettings Count = new() { RevealStartDelay = 0, CountUpDuration = 1 };

    private CancellationTokenSource open = new();
    private RewardRevealCoordinator? rows;
    private RewardScreenCurrencyFlyPresenter fly = null!;

    /// <summary>What the chest has paid, and what an advert adds.</summary>
    private RewardX3State reward = new();

    private bool isQuest;
    private bool isClaimed;

    [Inject]
    public IdleChestCooldownTimer Timer { get; set; } = null!;

    [Inject]
    public IChestArea Area { get; set; } = null!;

    [Inject]
    public ISpinnerIdleChestSessionBridge Quests { get; set; } = null!;

    [Inject]
    public IRewardScaler Amounts { get; set; } = null!;

    [Inject]
    public ISoftCurrencyGrantService Coins { get; set; } = null!;

    [Inject]
    public UpgradeSales Upgrades { get; set; } = null!;

    public required ChestHud Hud { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    private bool IsOpened => rows is not null;

    private bool HasChest => isQuest || Timer.IsReady;

    public void Initialize()
    {
        open.Cancel();
        open = new CancellationTokenSource();
        // Some popups open the screen below them anew.
        if (isQuest && IsOpened)
            Quests.Complete(claimed: true);

        (rows, isClaimed, isQuest) = (null, false, Quests.TryTakeOverOnScreen());
        Hud.ShowClosed(canWait: !isQuest && Upgrades.IsSoldOut);
        if (HasChest)
            Area.OpenForced();
        else
            LeaveAfterOpening(open.Token).Forget("The way back from no chest");
    }

    protected override void OnCreated()
    {
        fly = new RewardScreenCurrencyFlyPresenter(Fly);
        Hud.Everywhere.Clicked += Tap;
        Hud.Back.Button.Clicked += Leave;
        Hud.Claim.Button.Clicked += () => Claim(open.Token).Forget("The claim of a chest");
    }

    protected override void OnDisabled()
    {
        open.Cancel();
        Area.Close();
        fly.EndFlyActive();
        if (isQuest)
            Quests.Complete(claimed: IsOpened);

        isQuest = false;
    }

    private static void Leave() => GameEvents.OpenScreen.Raise(ScreenType.Idle);

    private static void LeaveWithCoins()
    {
        SoundService.Play(SoundPresetId.ChestLeave);
        Leave();
    }

    private async Task LeaveAfterOpening(CancellationToken cancellation)
    {
        await World.Tasks.NextFrame(cancellation);
        Leave();
    }

    /// <summary>The first tap opens the chest, and those after it are for players in haste.</summary>
    private void Tap()
    {
        if (isClaimed)
            LeaveWithCoins();
        else if (IsOpened)
            rows!.Hurry();
        else if (HasChest)
            Open();
    }

    private void Open()
    {
        rows = new RewardRevealCoordinator(World, Count) { CountsCoins = true };
        var paid = Pay();
        reward = new RewardX3State { BaseAmount = paid.GrantedAmount, IsTripled = paid.IsTripled };
        Hud.ShowOpening();
        GameEvents.ChestOpening.Raise();
        Reveal(rows, new RewardRevealStep(Hud.Amount, paid.BaseAmount, paid.GrantedAmount), open.Token).Forget("What was in a chest");
    }

    /// <summary>The coins reach the disk together with what keeps them from being paid again.</summary>
    private SoftCurrencyGrantResult Pay()
    {
        var paid = default(SoftCurrencyGrantResult);
        fly.BeginFlyActive();
        using (SaveStore.ChangeTogether())
        {
            paid = Coins.Grant(isQuest ? Amounts.QuestMoneyAmount : Amounts.IdleChestMoneyAmount, SoftCurrencyGrantContext.Chest);
            if (isQuest)
                Quests.KeepPaid();
            else
                Timer.Restart();

            GameEvents.ChestClaimed.Raise(SpinnerChestType.COMMON);
        }

        SaveStore.WriteNow();
        return paid;
    }

    private async Task Reveal(RewardRevealCoordinator counted, RewardRevealStep coins, CancellationToken cancellation)
    {
        // However hasty the player is, nothing comes out of a chest that is still shut.
        await World.Tasks.Delay(ChestPose.BurstSeconds, ClockKind.Unscaled, cancellation);
        var end = World.Clock.UnscaledTime + OpeningSeconds - ChestPose.BurstSeconds;
        await World.Tasks.Until(() => counted.IsHurried || World.Clock.UnscaledTime >= end, cancellation);
        Hud.ShowReward();
        await new RewardRevealFlow(counted, Hud.Claim, Hud.X3).Play([coins], reward, Hud.TripleIt, cancellation);
    }

    private async Task Claim(CancellationToken cancellation)
    {
        isClaimed = true;
        rows!.Hurry();
        Hud.Claim.Leave();
        // The coins fly on over the idle screen when the player leaves before they land.
        await fly.PlayTotalFly(reward, Hud.RewardIcon, DestroyToken);
        if (!cancellation.IsCancellationRequested)
            LeaveWithCoins();
    }
}
