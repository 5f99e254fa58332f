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
    /// <summary>What the level wanted when the whirlix was built.</summary>
    private WhirlixSpawnRequest wanted;

    /// <summary>Another than that after a build by keys, and while the standard whirlix stands in.</summary>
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
        var built = await BuildAsync(request: null, pose: null, progress, cancellation);
        if (wanted.StartInAttachedPhase && !World.Settings<GameSetttingsSO>().ShowUpgradeButtonsOnIdleOpen)
            Launcher.RequestAttachedPhase();

        return built;
    }

    /// <summary>Builds any other whirlix in its place. It stays until a level comes that wants another than this one.</summary>
    /// <param name="containerKey">Where its template belongs.</param>
    /// <param name="assetKey">The template.</param>
    /// <param name="startAttached">Ready to be pulled, instead of on show.</param>
    /// <param name="pose">In the world, until a launcher with a shell takes it on its seat. Null for the place of the level's whirlix.</param>
    /// <param name="cancellation">Leaves the launcher without one.</param>
    public async Task<WhirlixController> BuildAsync(
        string containerKey,
        string assetKey,
        bool startAttached = false,
        (Vector3 Position, Quaternion Rotation)? pose = null,
        CancellationToken cancellation = default)
    {
        ArgumentException.ThrowIfNullOrWhiteSpace(containerKey);
        ArgumentException.ThrowIfNullOrWhiteSpace(assetKey);
        var built = await BuildAsync(new WhirlixSpawnRequest(containerKey, assetKey), pose, progress: null, cancellation);
        if (startAttached)
            Launcher.RequestAttachedPhase();

        return built;
    }

    /// <summary>
    /// Takes over new upgrades or another level's stats and sets the whirlix back on the launcher. False when that is not
    /// enough, as on a level with another model or other colliders; build anew then.
    /// </summary>
    public async Task<bool> ReapplyUpgradesAsync()
    {
        if (!spawned.Exists() || Request != wanted || Tuning != tuned)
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

    private async Task<WhirlixController> BuildAsync(
        WhirlixSpawnRequest? request, (Vector3 Position, Quaternion Rotation)? pose, IProgress<float>? progress, CancellationToken cancellation)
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

            wanted = Request;
            var parts = await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetSpinnerProfile(), lifetime.Token);
            Report(0.5f, progress);
            // Whoever names a whirlix doesn't want the standard one instead.
            (var instance, served) = await (request ?? wanted).LoadAsync(request ?? WhirlixSpawnRequest.StandardWhirlix, World, lifetime.Token);
            Place(instance, pose);
            GC.KeepAlive(parts);
            Report(1, progress);
            return spawned!;
        }
        finally
        {
            IsBusy = false;
        }
    }

    private void Report(float part, IProgress<float>? progress)
    {
        progress?.Report(part);
        if (Configuration.ShowProgressLogs)
            GameLog.Info($"[Spawning] {part * 100:0} %");
    }

    private void Place(SceneObject instance, (Vector3 Position, Quaternion Rotation)? pose)
    {
        if (instance.Get<WhirlixController>() is not { } whirlix)
        {
            ProjectBuilder.DestroyGameAsset(instance, served.ContainerKey, served.AssetKey);
            throw new InvalidOperationException($"'{served.AssetKey}' is no whirlix.");
        }

        instance.Transform.SetParent(SpawnPoint, keepWorldPose: false);
        instance.Transform.SetLocalPose(Vector3.UnitY * Configuration.SpawnHeightOffset, Quaternion.Identity);
        if (pose is { } place)
            instance.Transform.SetPose(place.Position, place.Rotation);

        (spawned, tuned) = (whirlix, Tuning);
        if (tuned is not null)
        {
            SetHeight("LandingCollider", tuned.LandingColliderLocalY);
            SetHeight("SpinnerCollider", tuned.SpinnerColliderLocalY);
        }

        Configure(spawned);
        Launcher.AssignWhirlixBody(instance.Require<RigidBody>());
        CurrentWhirlix.Instance.Controller = spawned;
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
