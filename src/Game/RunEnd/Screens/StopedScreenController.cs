using Engine.Motion;
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using UI.Animation.Currency;
using UI.Screens.Rewards.Presentation;
using UI.Screens.Rewards.TripleItAb;

namespace UI.Screens.Rewards;

/// <summary>Counts up what a run has earned, and leads back to the launcher. The player owns it already.</summary>
public sealed class StopedScreenController : Component, IScreenInitializable
{
    private const float PauseAfterFly = 0.5f;

    private RewardRevealFlow reveal = null!;
    private RewardScreenCurrencyFlyPresenter fly = null!;
    private CancellationTokenSource open = new();
    private IReadOnlyList<RewardRevealStep> rows = [];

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

        rows = Result.Show(run);
        x3 = new RewardX3State { BaseAmount = run.TotalGranted };
        Result.TripleIt.HideOffers();
        Reveal(open.Token).Forget("The count of a run's coins");
    }

    protected override void OnCreated()
    {
        reveal = new RewardRevealFlow(new RewardRevealCoordinator(World, Presentation.CountUp) { Total = Result.Total }, Result.Continue);
        fly = new RewardScreenCurrencyFlyPresenter(Fly);
        Result.TripleIt.SelectKind = Offers.SelectOfferKind;
        Result.TripleIt.AdInProgressChanged += isOn => Result.Continue.IsInteractable = !isOn;
        Result.TripleIt.Granted += offer => ShowBonus(offer, open.Token).Forget("The coins of an advert");
        Result.Continue.Button.Clicked += () => GoOn(open.Token).Forget("The way back from a run");
    }

    protected override void OnDisabled()
    {
        open.Cancel();
        HeldEarnings.Release();
    }

    private async Task Reveal(CancellationToken cancellation)
    {
        using (new LevelEndFeedback())
            await reveal.Play(rows, cancellation);

        Result.TripleIt.ShowFor(x3);
    }

    /// <summary>The advert multiplies what the rows show by now, boosts included.</summary>
    private async Task ShowBonus(IReadOnlyList<UiRect> offer, CancellationToken cancellation)
    {
        using var feedback = new LevelEndFeedback();
        var shown = rows.Select(static row => row with { BaseAmount = row.FinalAmount }).ToArray();
        await reveal.PlayTripleIt(shown, x3, offer, cancellation);
    }

    private async Task GoOn(CancellationToken cancellation)
    {
        Result.TripleIt.Lock();
        Result.Continue.Leave();
        await Adverts.Play(ContinueInterstitialPlacement.StopScreen);
        await fly.PlayFly(LastRunResult.TotalGranted + x3.BonusAmount, Result.DistanceRow.Coin.Rect, cancellation);
        HeldEarnings.Release();
        Result.Content.AnimateVisibility(false, PauseAfterFly, hiddenScale: 0.94f, Ease.InOutQuad);
        await World.Tasks.Delay(PauseAfterFly, cancellation: cancellation);
        World.FindFirst<WhirlixLauncherController>()?.ResetAfterRun();
        // Without a whirlix to take back, nobody else leads on.
        if (GameEvents.IsScreenOpen?.Invoke(ScreenType.StopedScreen) == true)
            GameEvents.OpenScreen.Raise(ScreenType.Idle);
    }
}
