using Engine.Content;
using Engine.UI;
using Game.Economy;
using Game.Idle;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradePresentation;

namespace UI.Screens.IdleScreen;

/// <summary>
/// Shows on the idle screen what fits the phase of the whirlix: the offers, the launcher to be pulled, or the figures of a run.
/// </summary>
public sealed class IdleScreenController : Component, IScreenInitializable, IScreenIntroGate
{
    private const float HasteSeconds = 0.12f;

    /// <summary>Long enough to see that the launch has used some.</summary>
    private const float EnergyFadeSeconds = 0.45f;

    [Inject]
    public UpgradeSales Upgrades { get; set; } = null!;

    [Inject]
    public UpgradePresentationCameraDirector UpgradeView { get; set; } = null!;

    /// <summary>It shows what fits <see cref="UiState"/>, though that may be the same as before.</summary>
    public event Action? UiStateChanged;

    /// <summary>The end of a run changes nothing: its result has screens of its own.</summary>
    public IdleScreenUiState UiState { get; private set; }

    public bool IsIdleOrLaunch => UiState != IdleScreenUiState.Ingame;

    public required FadingGroup Offers { get; init; }

    public required FadingGroup Launch { get; init; }

    public required FadingGroup Run { get; init; }

    /// <summary>From the launcher to the offers.</summary>
    public required Button Back { get; init; }

    /// <summary>Gives up a pull.</summary>
    public required Button Retry { get; init; }

    /// <summary>Gives up a run.</summary>
    public required RestartQuestion Restart { get; init; }

    public required Balances Balances { get; init; }

    public required FadingGroup Energy { get; init; }

    private static WhirlixPhase Phase => CurrentWhirlix.Instance.Phase;

    private IdleScreenSettings Settings => field ??= World.Settings<IdleScreenSettings>();

    private WhirlixLauncherController? Launcher => World.FindFirst<WhirlixLauncherController>();

    /// <summary>Until then all parts are there, so that they are painted while the loading screen covers them.</summary>
    public void Initialize() => SyncUiStateFromPhase(isInstant: true);

    public void SyncUiStateFromPhase(bool isInstant) => Follow(Phase, isInstant);

    public bool ShouldPlayIntro() => !Upgrades.IsLocked;

    protected override void OnCreated()
    {
        Back.Clicked += () => Launcher?.RequestUpgradePhase();
        Retry.Clicked += GiveUp;
        Restart.Confirmed += GiveUp;
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += Follow;
        GameEvents.UpgradePresentationBusyChanged += MakeRoomForUpgrade;
        UpgradeView.Returning += BringOffersBack;
        Upgrades.Awaited += BringOffersBackAtOnce;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        GameEvents.UpgradePresentationBusyChanged -= MakeRoomForUpgrade;
        UpgradeView.Returning -= BringOffersBack;
        Upgrades.Awaited -= BringOffersBackAtOnce;
    }

    private static IdleScreenUiState StateOf(WhirlixPhase phase) => phase switch
    {
        WhirlixPhase.Upgrade => IdleScreenUiState.Idle,
        WhirlixPhase.Attached => IdleScreenUiState.Launch,
        _ => IdleScreenUiState.Ingame,
    };

    private void GiveUp() => Launcher?.GiveUpRun();

    private void Follow(WhirlixPhase phase) => Follow(phase, isInstant: false);

    private void Follow(WhirlixPhase phase, bool isInstant)
    {
        if (phase is WhirlixPhase.Stopped or WhirlixPhase.Win)
            EndRun(isInstant ? 0 : Settings.IngameRunEndFadeDuration);
        else
            Enter(StateOf(phase), isInstant ? 0 : Settings.StateFadeDuration);
    }

    /// <summary>What was there goes at once, what comes fades in.</summary>
    private void Enter(IdleScreenUiState state, float fadeSeconds)
    {
        UiState = state;
        Balances.Stack(state == IdleScreenUiState.Ingame, fadeSeconds);
        Toggle(Offers, state == IdleScreenUiState.Idle && !Upgrades.IsLocked);
        Toggle(Launch, state == IdleScreenUiState.Launch);
        Toggle(Run, state == IdleScreenUiState.Ingame);
        if (state == IdleScreenUiState.Ingame)
            Energy.Hide(EnergyFadeSeconds);
        else
            Energy.Show(fadeSeconds);

        UiStateChanged.Raise();

        void Toggle(FadingGroup group, bool isShown)
        {
            if (isShown)
                group.Show(fadeSeconds);
            else
                group.Hide();
        }
    }

    /// <summary>The balances stay, in the row where the screens of the result show theirs.</summary>
    private void EndRun(float fadeSeconds)
    {
        Balances.Stack(false, fadeSeconds);
        Offers.Hide();
        Launch.Hide();
        Run.Hide(fadeSeconds);
    }

    private void MakeRoomForUpgrade(bool isShown)
    {
        if (isShown)
            Offers.Hide(Settings.StateFadeDuration, staysAwake: true);
        else
            BringOffersBack(Settings.StateFadeDuration);
    }

    /// <summary>One shall see that a tap was taken, although what it buys has to wait a moment.</summary>
    private void BringOffersBackAtOnce() => BringOffersBack(HasteSeconds);

    private void BringOffersBack(float seconds)
    {
        if (Phase == WhirlixPhase.Upgrade)
            Offers.Show(seconds);
    }
}
