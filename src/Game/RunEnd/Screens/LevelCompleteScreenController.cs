using Engine.Localization;
using Game.Levels;
using Game.RunEnd;
using Game.UI;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Animation.Currency;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>Celebrates a win, and leads on to the next level. The player owns the diamonds already, and stands on that level.</summary>
public sealed class LevelCompleteScreenController : Component, IScreenInitializable
{
    private const int ConfettiWaves = 5;
    private const float SecondsBetweenWaves = 1.2f;

    /// <summary>The upgrade that brings the last new part of a level.</summary>
    private const int LastPartUpgrade = 10;

    private RewardRevealFlow reveal = null!;
    private RewardScreenCurrencyFlyPresenter fly = null!;
    private CancellationTokenSource open = new();
    private Task diamonds = Task.CompletedTask;

    [Inject]
    public RewardX3PresentationSettingsSO Presentation { get; set; } = null!;

    [Inject]
    public ContinueInterstitialPlayer Adverts { get; set; } = null!;

    [Inject]
    public LevelAdvanceCoordinator Levels { get; set; } = null!;

    [Inject]
    public ISpinnerFunnelService Funnel { get; set; } = null!;

    [Inject]
    public IUpgradeablePartsProfileProvider Profiles { get; set; } = null!;

    [Inject]
    public LevelRounds Rounds { get; set; } = null!;

    [Inject("runID")]
    public GenericParameter<int> Runs { get; set; } = null!;

    [Inject("totalPlaytime")]
    public GenericParameter<float> Playtime { get; set; } = null!;

    private static bool HasWonGame => LastRunResult.Current.HasWonGame;

    public required LevelCompleteResult Result { get; init; }

    public required Confetti Confetti { get; init; }

    public required CurrencyFlyActionHandler Fly { get; init; }

    public void Initialize()
    {
        open.Cancel();
        open = new CancellationTokenSource();
        ShowResult();
        Celebrate(open.Token).Forget("The celebration of a win");
        diamonds = Reveal(LastRunResult.Current.WinBonusHardCurrency, open.Token);
        diamonds.Forget("The count of a win's diamonds");
    }

    protected override void OnCreated()
    {
        reveal = new RewardRevealFlow(new RewardRevealCoordinator(World, Presentation.Won.CountUp), Result.Continue);
        fly = new RewardScreenCurrencyFlyPresenter(Fly);
        Result.Continue.Button.Clicked += () => GoOn(open.Token).Forget("The way on from a win");
    }

    protected override void OnDisabled()
    {
        open.Cancel();
        fly.EndFlyActive();
    }

    /// <summary>Who has won the whole game sees it rain confetti for as long as the fanfare goes on.</summary>
    private async Task Celebrate(CancellationToken cancellation)
    {
        SoundService.Play(HasWonGame ? SoundPresetId.GameWon : SoundPresetId.Success);
        Confetti.Play();
        for (var wave = 1; wave < ConfettiWaves && HasWonGame; wave++)
        {
            await World.Tasks.Delay(SecondsBetweenWaves, ClockKind.Unscaled, cancellation);
            Confetti.Play();
        }
    }

    /// <summary>The player stands on the next level already, but the old devices still stand there as they have won.</summary>
    private void ShowResult()
    {
        var (whirlix, launcher) = (Profiles.GetSpinnerProfile(), Profiles.GetLauncherProfile());
        var (nextWhirlix, nextLauncher) = ($"whirlix-{whirlix.Id}", $"launcher-{launcher.Id}");
        if (HasWonGame)
        {
            Result.ShowEnd(
                new GameWonStory(Funnel.GetFunnelLevelCount(), Runs.Value, TimeSpan.FromSeconds(Playtime.Value)), Rounds.Current, nextWhirlix);
            return;
        }

        var hasNewWhirlix = IsNews(UpgradeableDeviceKind.Spinner, whirlix, Profiles.GetSpinnerUpgradeLevel());
        var hasNewLauncher = IsNews(UpgradeableDeviceKind.Launcher, launcher, Profiles.GetLauncherUpgradeLevel());
        var areNew = hasNewWhirlix || hasNewLauncher;
        Result.Show(
            LastRunResult.Current,
            hasNewWhirlix || !areNew ? nextWhirlix : null,
            hasNewLauncher || !areNew ? nextLauncher : null,
            areNew,
            FindNewPart(hasNewWhirlix ? UpgradeableDeviceKind.Spinner : UpgradeableDeviceKind.Launcher));
    }

    private async Task Reveal(double amount, CancellationToken cancellation)
    {
        await reveal.Play([new RewardRevealStep(Result.Diamonds, amount, amount)], cancellation);
        await fly.PlayFly(amount, Result.DiamondIcon, cancellation);
    }

    private async Task GoOn(CancellationToken cancellation)
    {
        Result.Continue.Leave();
        await World.Tasks.Until(() => diamonds.IsCompleted, cancellation);
        await Adverts.Play(ContinueInterstitialPlacement.LevelComplete);
        await World.Tasks.Delay(Presentation.Won.PostAdResumeDelay, cancellation: cancellation);
        // The next level takes the whirlix back by itself, once the old one is out of sight.
        if (!Levels.IsPrepared)
            World.FindFirst<WhirlixLauncherController>()?.ResetAfterRun();

        // That has already led to the idle screen if there was a whirlix to take back.
        if (!cancellation.IsCancellationRequested)
            Levels.CommitAdvance(ScreenType.Idle);
    }

    /// <summary>Whoever has upgraded a device to the full owns all that the next level begins with.</summary>
    private bool IsNews(UpgradeableDeviceKind device, UpgradeablePartsProfileSO next, int upgradeLevel) =>
        UpgradeableShellVisuals.Find(World, device) is not { } old || !next.SelectActiveSlots(upgradeLevel).All(slot => old.Wears(next.Slots[slot]));

    /// <summary>The name of the last part that the old device went without; null if it had that.</summary>
    private string? FindNewPart(UpgradeableDeviceKind device) =>
        UpgradeableShellVisuals.Find(World, device) is { Profile: { } profile, UpgradeLevel: < LastPartUpgrade }
            ? World.Get<Texts>().Find($"Upgradeable/{device}{profile.Id}_{LastPartUpgrade}")
            : null;
}
