using Engine.Input;
using Game.RunEnd;
using Game.UI;
using Kestrun.Whirlix;
using UI.Animation.Currency;
using UI.Screens.Rewards.Presentation;
using UI.Screens.Rewards.TripleItAb;

namespace UI.Screens.Rewards;

/// <summary>Counts up what a run has earned, and leads back to the launcher. The player owns it already.</summary>
public sealed class StopedScreenController : Component, IScreenInitializable, IFrameUpdate
{
    private PlayerInput input = null!;
    private RewardRevealCoordinator rows = null!;
    private RewardScreenCurrencyFlyPresenter fly = null!;
    private CancellationTokenSource open = new();

    /// <summary>An advert may add to the coins while they are shown.</summary>
    private RewardX3State x3 = new();

    [Inject]
    public ContinueInterstitialPlayer Adverts { get; set; } = null!;

    [Inject]
    public RewardX3PresentationSettingsSO Presentation { get; set; } = null!;

    [Inject]
    public TripleItOfferKindSelector Offers { get; set; } = null!;

    public required StoppedResult Result { get; init; }

    public required Confetti Confetti { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    public void Initialize()
    {
        open.Cancel();
        open = new CancellationTokenSource();
        var run = LastRunResult.Current;
        if (run.IsNewBestDistance)
            Confetti.Play();

        rows = new RewardRevealCoordinator(World, Presentation.CountUp) { Total = Result.Total, CountsCoins = true };
        x3 = new RewardX3State { BaseAmount = run.TotalGranted, IsTripled = run.IsTripled };
        var reveal = new RewardRevealFlow(rows, Result.Continue, Result.X3);
        reveal.Play(Result.Show(run), x3, Result.TripleIt, open.Token).Forget("The count of a run's coins");
    }

    /// <summary>Whoever presses anything while the coins are counted would rather go on.</summary>
    public void FrameUpdate()
    {
        // A tap in haste asks for no explanation.
        if (input.Pointer.Phase == PointerPhase.Up)
            Result.AirtimeInfo.Interactable = Result.Continue.IsInteractable;

        if (!Result.Continue.IsInteractable && (input.Pointer.IsPressed || input.HasKeyPress))
            rows.Hurry();
    }

    protected override void OnCreated()
    {
        input = World.Get<PlayerInput>();
        fly = new RewardScreenCurrencyFlyPresenter(Fly);
        Result.TripleIt.SelectKind = Offers.SelectOfferKind;
        Result.Continue.Button.Clicked += () => GoOn(open.Token).Forget("The way back from a run");
    }

    protected override void OnDisabled()
    {
        open.Cancel();
        HeldEarnings.Release();
    }

    private async Task GoOn(CancellationToken cancellation)
    {
        rows.Hurry();
        Result.Continue.Leave();
        // Read once, or a change meanwhile could bring two adverts.
        var isAdvertFirst = Presentation.Stopped.AdvertBeforeCoins;
        if (isAdvertFirst)
            await Adverts.Play(ContinueInterstitialPlacement.StopScreen);

        await fly.PlayTotalFly(x3, Result.DistanceRow.Coin.Rect, cancellation);
        if (!isAdvertFirst)
            await Adverts.Play(ContinueInterstitialPlacement.StopScreen);

        if (Presentation.Stopped.PostHideIdleDelay > 0)
            await World.Tasks.Delay(Presentation.Stopped.PostHideIdleDelay, cancellation: cancellation);

        World.FindFirst<WhirlixLauncherController>()?.ResetAfterRun();
        // Without a whirlix to take back, nobody else leads on.
        if (GameEvents.IsScreenOpen?.Invoke(ScreenType.StopedScreen) == true)
            GameEvents.OpenScreen.Raise(ScreenType.Idle);
    }
}
