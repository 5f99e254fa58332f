using Engine.Content;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// Shows upgrades on their devices: small ones at once, milestones one after another, each with the view for itself. However one
/// ends, the device then wears what its upgrades give.
/// </summary>
public sealed class UpgradePresentationSequencer : IDisposable
{
    private const int MostWaiting = 2;

    /// <summary>Of the game's time, when somebody waits. One still sees what the device gets.</summary>
    private const float Haste = 4;

    private readonly Queue<UpgradePresentationContext> waiting = [];
    private readonly GameWorld world;
    private readonly IUpgradeablePartsProfileProvider profiles;
    private readonly UpgradePresentationCatalogSO catalog;
    private readonly GameSetttingsSO settings;
    private readonly UpgradeFeedbackStepRegistry steps;
    private readonly MilestonePartApplier parts;
    private readonly MilestoneScene scene;
    private CancellationTokenSource playing = new();

    /// <summary>Of small upgrades. They end when a milestone needs the devices.</summary>
    private CancellationTokenSource jolts = new();

    private bool isShowingMilestones;

    public UpgradePresentationSequencer(
        GameWorld world,
        IUpgradeablePartsProfileProvider profiles,
        UpgradePresentationCatalogSO catalog,
        GameSetttingsSO settings,
        UpgradeFeedbackStepRegistry steps,
        MilestonePartApplier parts,
        MilestoneScene scene)
    {
        (this.world, this.profiles, this.catalog, this.settings) = (world, profiles, catalog, settings);
        (this.steps, this.parts, this.scene) = (steps, parts, scene);
        world.Get<SettingsStore>().Changed += DressAnew;
        GameEvents.SaveDataCleared += DressAnew;
        GameEvents.ReloadLevelData += Stop;
        CurrentWhirlix.Instance.PhaseChanged += StopOutsideUpgrades;
    }

    /// <summary>A milestone is shown, or will be in a moment.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>A view that goes to the device also comes home. Nobody could pull before that.</summary>
    private IEnumerable<UpgradeFeedbackStepKind> MinorSteps => catalog.MinorSteps.Contains(UpgradeFeedbackStepKind.CameraFocus)
        ? catalog.MinorSteps.Append(UpgradeFeedbackStepKind.CameraReturn)
        : catalog.MinorSteps;

    private static bool IsOnShow => CurrentWhirlix.Instance.Controller?.Phase == WhirlixPhase.Upgrade;

    /// <summary>
    /// Tells ahead of an upgrade whether it will be a milestone that is shown. Then nothing else can be bought from now on, unless
    /// <see cref="PlayUpgrade"/> doesn't follow in this frame: the purchase has failed, or brings less than expected.
    /// </summary>
    public bool TryMarkMilestoneBusy(ThreeButtonUpgradeType type, int previousLevel, int newLevel)
    {
        var isShown = IsShown(ContextOf(type, previousLevel, newLevel), UpgradePresentationKind.MilestoneVisual);
        if (isShown)
        {
            SetBusy(true);
            FreeUnlessShownAsync().Forget("Waiting for an upgrade");
        }

        return isShown;
    }

    public void PlayUpgrade(ThreeButtonUpgradeType type, int previousLevel, int newLevel)
    {
        if (ContextOf(type, previousLevel, newLevel) is not { } upgrade)
            return;

        if (IsShown(upgrade, UpgradePresentationKind.MilestoneVisual))
        {
            Enqueue(upgrade);
            return;
        }

        // Those scenes dress both devices at their end.
        if (isShowingMilestones)
            return;

        parts.ApplyEndState(upgrade.DeviceKind);
        if (IsShown(upgrade, UpgradePresentationKind.Minor))
            steps.PlayInTurnAsync(MinorSteps, upgrade, jolts.Token).Forget("Showing an upgrade");
    }

    /// <summary>What is being shown comes to its end much faster.</summary>
    public void Hurry()
    {
        if (IsBusy && world.Clock.TimeScale == 1)
            world.Clock.TimeScale = Haste;
    }

    /// <summary>Dresses both devices in what their upgrades give now. A scene that is going on does so at its end.</summary>
    public void DressAnew()
    {
        if (!isShowingMilestones)
            DressAll();
    }

    public void Dispose()
    {
        world.Get<SettingsStore>().Changed -= DressAnew;
        GameEvents.SaveDataCleared -= DressAnew;
        GameEvents.ReloadLevelData -= Stop;
        CurrentWhirlix.Instance.PhaseChanged -= StopOutsideUpgrades;
        Stop();
        scene.Clear();
        SetBusy(false);
    }

    private UpgradePresentationContext? ContextOf(ThreeButtonUpgradeType type, int previousLevel, int newLevel) =>
        UpgradePresentationContext.Of(type, previousLevel, newLevel, profiles, world);

    private bool IsShown(UpgradePresentationContext? upgrade, UpgradePresentationKind kind) =>
        upgrade?.Kind == kind && upgrade.Shell.Exists() && IsOnShow && !settings.ShouldSkipUpgradePresentation;

    /// <summary>Too many in a row would keep the player waiting; the oldest is left out.</summary>
    private void Enqueue(UpgradePresentationContext upgrade)
    {
        while (waiting.Count >= MostWaiting)
            waiting.Dequeue();

        waiting.Enqueue(upgrade);
        if (!isShowingMilestones)
            PlayMilestonesAsync().Forget("Showing upgrades");
    }

    private async Task FreeUnlessShownAsync()
    {
        await world.Tasks.EndOfFrame();
        SetBusy(isShowingMilestones);
    }

    private async Task PlayMilestonesAsync()
    {
        isShowingMilestones = true;
        SetBusy(true);
        try
        {
            while (waiting.TryDequeue(out var upgrade))
            {
                Renew(ref jolts);
                await scene.PlayAsync(upgrade, playing.Token);
            }

            // Only now, or the parts of those that waited would have been seen before their scenes.
            DressAll();
        }
        finally
        {
            isShowingMilestones = false;
            SetBusy(false);
        }
    }

    private void DressAll()
    {
        parts.ApplyEndState(UpgradeableDeviceKind.Launcher);
        parts.ApplyEndState(UpgradeableDeviceKind.Spinner);
    }

    private void StopOutsideUpgrades(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Upgrade)
            Stop();
    }

    private void Stop()
    {
        waiting.Clear();
        Renew(ref playing);
    }

    private static void Renew(ref CancellationTokenSource cancellation)
    {
        cancellation.Cancel();
        cancellation.Dispose();
        cancellation = new CancellationTokenSource();
    }

    private void SetBusy(bool isBusy)
    {
        if (IsBusy == isBusy)
            return;

        IsBusy = isBusy;
        if (!isBusy && world.Clock.TimeScale == Haste)
            world.Clock.TimeScale = 1;

        GameEvents.UpgradePresentationBusyChanged.Raise(isBusy);
    }
}
