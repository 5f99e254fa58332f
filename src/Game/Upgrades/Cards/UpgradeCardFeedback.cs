using Engine.Content;
using Engine.Haptics;
using Engine.Localization;
using Game.Economy;
using Localization;
using QL.Haptic;
using QL.Sound;
using Scriptables;
using UI.Animation.Currency;
using UI.CarUpgradeQuest;

namespace Game.Upgrades;

/// <summary>
/// What a bought upgrade does to its card: the value swells, a lamp lights, and now and then a wrench shines and a badge tells of a
/// new part. When a scene hides the cards, all of that waits until they are back.
/// </summary>
public sealed class UpgradeCardFeedback : Component
{
    /// <summary>This many levels fill the row of lamps, and bring new parts.</summary>
    public const int LevelsPerMilestone = SpinnerCarUpgradeProgress.Count;

    /// <summary>The notes of one upgrade take so long. Those that come sooner, as from a held card, get one note each.</summary>
    private const double NotesSeconds = 0.3;

    private readonly List<IncomingReward> waitingRewards = [];
    private double lastUpgrade = double.NegativeInfinity;
    private EarnedRewards earned = null!;
    private CancellationTokenSource shown = new();
    private UpgradeStep? waiting;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public UpgradeRewardsSO Rewards { get; set; } = null!;

    [Inject]
    public IncomeUpgradeFeedbackSettingsSO IncomeSettings { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    protected override void OnCreated()
    {
        earned = new EarnedRewards(Card);
        earned.Prepare(Rewards.Of(Type));
    }

    protected override void OnEnabled()
    {
        Sales.Upgraded += Hear;
        Sales.Changed += ShowWaiting;
        GameEvents.ReloadLevelData += ShowLamps;
        shown = new CancellationTokenSource();
        ShowLamps();
        ShowWaiting();
    }

    protected override void OnDisabled()
    {
        Sales.Upgraded -= Hear;
        Sales.Changed -= ShowWaiting;
        GameEvents.ReloadLevelData -= ShowLamps;
        // A pull hides the counter as well, and a wrench would fly to nowhere.
        shown.Cancel();
    }

    private static int LampOf(int level) => ((level - 1) % LevelsPerMilestone) + 1;

    private void ShowLamps()
    {
        var level = waiting?.OldLevel ?? Sales.LevelOf(Type);
        Card.Lamps.SetProgress(level > 0 && StaysLit(level) ? LampsOf(level) : level % LevelsPerMilestone);
    }

    /// <summary>All are lit when there is nothing more to buy.</summary>
    private int LampsOf(int level) => level >= Sales.MaxLevel ? LevelsPerMilestone : LampOf(level);

    /// <summary>Full rows begin anew, except for the last one.</summary>
    private bool StaysLit(int level) => level >= Sales.MaxLevel || World.Settings<UpgradeCardSettings>().KeepsFullRow;

    private void Hear(UpgradeStep step)
    {
        if (step.Type != Type)
        {
            // A better whirlix is launched faster, too.
            if ((Type, step.Type) == (ThreeButtonUpgradeType.LAUNCHER, ThreeButtonUpgradeType.SPINNER) && !Sales.IsLocked)
                Card.CheerValue();

            return;
        }

        PlaySoundOnceHeard(step.NewLevel).Forget("The sound of an upgrade");
        if (!Sales.IsLocked)
        {
            Show(step.NewLevel);
            return;
        }

        waiting = step;
        waitingRewards.AddRange(Sales.RewardsAt(Type, step.NewLevel).Select(reward => Incoming.Announce(reward, 1)));
    }

    private void ShowWaiting()
    {
        if (Sales.IsLocked || waiting is not { } step)
            return;

        waiting = null;
        foreach (var reward in waitingRewards)
            reward.Dispose();

        waitingRewards.Clear();
        // Another level may have come meanwhile.
        if (Sales.LevelOf(Type) == step.NewLevel)
            Show(step.NewLevel);
        else
            ShowLamps();
    }

    private void Show(int level)
    {
        var isRowFull = LampOf(level) == LevelsPerMilestone;
        Card.Lamps.SetProgress(LampsOf(level), resetAfterFill: isRowFull && !StaysLit(level), animateLatestColumn: true);
        // The income card shows full rows in its own way.
        if (!isRowFull || Type != ThreeButtonUpgradeType.INCOME)
            Card.CheerValue(Sales.IsMilestone(level) ? RewardShine.Seconds : 0);

        if (Sales.IsMilestone(level))
            ShowMilestone(level);
    }

    /// <summary>What an advert gives comes while the game still rests behind it, in silence.</summary>
    private async Task PlaySoundOnceHeard(int level)
    {
        while (World.Clock.IsHeld)
            await World.Tasks.NextFrame(DestroyToken);

        PlaySound(level, LampOf(level));
    }

    /// <summary>
    /// Each lamp sounds higher than the one before it. Single notes climb on beyond the last lamp, or a held card would sound in circles.
    /// </summary>
    private void PlaySound(int level, int lamp)
    {
        var isQuick = World.Clock.UnscaledTime - lastUpgrade < NotesSeconds;
        lastUpgrade = World.Clock.UnscaledTime;
        if (lamp == LevelsPerMilestone && Type != ThreeButtonUpgradeType.INCOME)
        {
            HapticService.PlayPreset(HapticPresetId.UpgradeMilestoneMedium);
            SoundService.Play(SoundPresetId.VisualUpgradeMilestone);
            return;
        }

        HapticService.PlayType(HapticType.Light);
        if (isQuick)
            SoundService.Play(SoundPresetId.UpgradeStep, pitch: SoundScale.PitchAt(level - 1));
        else
            SoundService.Play(SoundPresetId.Upgrade, pitch: SoundScale.PitchAt(lamp - 1));
    }

    private void ShowMilestone(int level)
    {
        earned.Show(Sales.RewardsAt(Type, level), shown.Token);
        // A present beyond the highest level still earns its reward, but nothing new comes with it.
        if (level <= Sales.MaxLevel)
            ShowNews();
    }

    private void ShowNews()
    {
        if (Type != ThreeButtonUpgradeType.INCOME)
        {
            HapticService.PlayType(HapticType.Medium);
            Card.Head.Interrupt(World.Get<Texts>().Get("Generic/New").ToUpperLocalized());
        }
        else if (IncomeSettings.FadeConditionLabelOnMilestone)
        {
            Card.Head.Interrupt();
        }
    }
}
