using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix.UpgradeableParts;
using MirelleAPI.Scripts.Builders;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>
/// Brings the whirlix of the current level into the world: loads it, dresses it in the parts of its upgrades and hands it
/// to the launcher.
/// </summary>
public sealed class AsyncWhirlixBuilder : Component
{
    private WhirlixSpawnRequest asked;

    /// <summary>Another than <see cref="asked"/> while the standard whirlix stands in.</summary>
    private WhirlixSpawnRequest served;

    private WhirlixController? spawned;

    /// <summary>What the level has changed on it; null for nothing.</summary>
    private SpinnerShellTuning? tuned;

    /// <summary>The whirlix hangs below it, wherever a run leads.</summary>
    public required Transform SpawnPoint { get; init; }

    /// <summary>Handed in before the builder wakes, like the other services. Without them everybody gets the standard whirlix.</summary>
    [Inject]
    public IWhirlixSpawnRequestProvider? SpawnRequests { get; set; }

    [Inject]
    public IWhirlixStatsProvider? Stats { get; set; }

    [Inject]
    public IUpgradeablePartsProfileProvider? Profiles { get; set; }

    public bool IsBusy { get; private set; }

    private WhirlixBuilderConfiguration Configuration => field ??= World.Settings<WhirlixBuilderConfiguration>();

    private SpinnerShellTuning? Tuning => Stats?.GetCurrentStats()?.ShellTuning is { Enabled: true } tuning ? tuning : null;

    private WhirlixSpawnRequest Request => SpawnRequests?.GetCurrentSpinnerRequest() ?? WhirlixSpawnRequest.StandardWhirlix;

    private WhirlixLauncherController Launcher => Object.Require<WhirlixLauncherController>();

    private IUpgradeablePartsProfileProvider PartsProfiles =>
        Profiles ??= new UpgradeablePartsProfileProvider(World.Get<SettingsStore>(), Stats);

    /// <summary>Builds the whirlix of the current level. One that was built before goes away first.</summary>
    /// <param name="progress">Gets 0 to 1.</param>
    public async Task<WhirlixController> BuildForIdleAsync(IProgress<float>? progress = null, CancellationToken cancellation = default)
    {
        if (IsBusy)
            throw new InvalidOperationException("A whirlix is being built already.");

        IsBusy = true;
        using var lifetime = CancellationTokenSource.CreateLinkedTokenSource(cancellation, DestroyToken);
        try
        {
            Release();
            if (Configuration.SpawnDelay > 0)
                await World.Tasks.Delay(Configuration.SpawnDelay, cancellation: lifetime.Token);

            var request = Request;
            var parts = await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetSpinnerProfile(), lifetime.Token);
            Report(0.5f, progress);
            (var instance, served) = await request.LoadAsync(WhirlixSpawnRequest.StandardWhirlix, World, lifetime.Token);
            Place(instance, request);
            GC.KeepAlive(parts);
            Report(1, progress);
            return spawned!;
        }
        finally
        {
            IsBusy = false;
        }
    }

    /// <summary>
    /// Takes over new upgrades or another level's stats and sets the whirlix back on the launcher. False when that is not
    /// enough, as on a level with another model or other colliders; build anew then.
    /// </summary>
    public async Task<bool> ReapplyUpgradesAsync()
    {
        if (!spawned.Exists() || Request != asked || Tuning != tuned)
            return false;

        await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetSpinnerProfile(), DestroyToken);
        Launcher.ResetAfterRun();
        Configure(spawned);
        return true;
    }

    protected override void OnStarted()
    {
        if (Configuration.SpawnOnStart && !IsBusy && !spawned.Exists())
            BuildForIdleAsync().Forget("Building the first whirlix");
    }

    private void Report(float part, IProgress<float>? progress)
    {
        progress?.Report(part);
        if (Configuration.ShowProgressLogs)
            GameLog.Info($"[Spawning] {part * 100:0} %");
    }

    private void Place(SceneObject instance, WhirlixSpawnRequest request)
    {
        instance.Transform.SetParent(SpawnPoint, keepWorldPose: false);
        instance.Transform.SetLocalPose(Vector3.UnitY * Configuration.SpawnHeightOffset, Quaternion.Identity);
        (spawned, asked, tuned) = (instance.Require<WhirlixController>(), request, Tuning);
        if (tuned is not null)
        {
            SetHeight("LandingCollider", tuned.LandingColliderLocalY);
            SetHeight("SpinnerCollider", tuned.SpinnerColliderLocalY);
        }

        Configure(spawned);
        Launcher.AssignWhirlixBody(instance.Require<RigidBody>());
        CurrentWhirlix.Instance.Controller = spawned;
        if (request.StartInAttachedPhase && !World.Settings<GameSetttingsSO>().ShowUpgradeButtonsOnIdleOpen)
            Launcher.RequestAttachedPhase();
    }

    private void Configure(WhirlixController whirlix)
    {
        var profiles = PartsProfiles;
        whirlix.Configure(Stats?.GetCurrentStats(), profiles.GetSpinnerUpgradeLevel(), profiles.GetLauncherUpgradeLevel());
        whirlix.Object.GetInChildren<UpgradeableShellVisuals>(includeInactive: true)
            ?.Apply(profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel());
    }

    private void SetHeight(string collider, float height)
    {
        if (spawned!.Transform.FindDeep(collider) is { } found)
            found.LocalPosition = found.LocalPosition with { Y = height };
    }

    private void Release()
    {
        if (!spawned.Exists())
            return;

        Launcher.AssignWhirlixBody(null);
        CurrentWhirlix.Instance.Controller = null;
        ProjectBuilder.DestroyGameAsset(spawned.Object, served.ContainerKey, served.AssetKey);
    }
}
