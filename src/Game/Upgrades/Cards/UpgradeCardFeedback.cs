using Engine.Haptics;
using Game.Economy;
using Game.UI;
using QL.Haptic;
using QL.Sound;
using UI.Animation.Currency;
using UI.CarUpgradeQuest;

namespace UI.Screens;

/// <summary>What a bought upgrade does to its card: a lamp lights, and now and then a wrench shines and doubles a factor.</summary>
public sealed class UpgradeCardFeedback : Component
{
    /// <summary>So many levels fill the row of lamps, and bring new parts.</summary>
    public const int LevelsPerMilestone = SpinnerCarUpgradeProgress.Count;

    /// <summary>The notes of one upgrade take so long. Those that come sooner, as from a held card, get one note each.</summary>
    private const double NotesSeconds = 0.3;

    private double lastUpgrade = double.NegativeInfinity;
    private RewardShine wrench = null!;
    private CurrencyFlyActionHandler fly = null!;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public IncomeUpgradeFeedbackSettingsSO IncomeSettings { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    protected override void OnCreated()
    {
        wrench = RewardShine.Add(Card.Face, "wrench", y: 150);
        fly = Object.Add(new CurrencyFlyActionHandler
        {
            CurrencyType = RewardType.Wrench,
            ScreenType = ScreenType.Idle,
            Source = wrench.Middle,
            CurrencyAmount = 1,
        });
    }

    protected override void OnEnabled()
    {
        Sales.Upgraded += Show;
        GameEvents.ReloadLevelData += ShowLamps;
        ShowLamps();
    }

    protected override void OnDisabled()
    {
        Sales.Upgraded -= Show;
        GameEvents.ReloadLevelData -= ShowLamps;
    }

    private void ShowLamps() => Card.Lamps.SetProgress(Sales.IsComplete(Type) ? 0 : Sales.LevelOf(Type) % LevelsPerMilestone);

    private void Show(UpgradeStep step)
    {
        if (step.Type != Type)
            return;

        var lamp = ((step.NewLevel - 1) % LevelsPerMilestone) + 1;
        Card.Lamps.SetProgress(lamp, resetAfterFill: lamp == LevelsPerMilestone, animateLatestColumn: true);
        PlaySound(step.NewLevel, lamp, isMilestone: lamp == LevelsPerMilestone && Type != ThreeButtonUpgradeType.INCOME);
        if (Sales.EarnsWrench(step.NewLevel))
            ShowWrench(step.NewLevel);
    }

    /// <summary>
    /// Each lamp sounds higher than the one before it. Single notes climb on beyond the last lamp, or a held card would sound in circles.
    /// </summary>
    private void PlaySound(int level, int lamp, bool isMilestone)
    {
        var isQuick = World.Clock.UnscaledTime - lastUpgrade < NotesSeconds;
        lastUpgrade = World.Clock.UnscaledTime;
        if (isMilestone)
        {
            HapticService.PlayPreset(HapticPresetId.UpgradeMilestoneMedium);
            SoundService.Play(SoundPresetId.VisualUpgradeMilestone);
            return;
        }

        HapticService.PlayType(HapticKind.Light);
        if (isQuick)
            SoundService.Play(SoundPresetId.UpgradeStep, pitch: SoundScale.PitchAt(level - 1));
        else
            SoundService.Play(SoundPresetId.Upgrade, pitch: SoundScale.PitchAt(lamp - 1));
    }

    private void ShowWrench(int level)
    {
        wrench.Play();
        fly.RequestFly(1, addCurrency: false);
        // A present beyond the highest level still earns its wrench, but the factor has ended there.
        if (level <= Sales.MaxLevel)
            ShowFactor();
    }

    private void ShowFactor()
    {
        if (Type != ThreeButtonUpgradeType.INCOME)
        {
            HapticService.PlayType(HapticKind.Medium);
            Card.Head.Interrupt("x2");
        }
        else if (IncomeSettings.FadeConditionLabelOnMilestone)
        {
            Card.Head.Interrupt();
        }
    }
}
