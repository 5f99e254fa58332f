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

    /// <summary>Also when a build has failed or was cancelled.</summary>
    public event Action<WhirlixBuildResult>? BuildCompleted;

    /// <summary>The whirlix hangs below it, wherever a run leads.</summary>
    public required Transform SpawnPoint { get; init; }

    /// <summary>Handed in before the builder wakes, like the other services. Without them everybody gets the standard whirlix.</summary>
    [Inject]
    public IWhirlixSpawnRequestProvider? SpawnRequests { get; set; }

    [Inject]
    public IWhirlixStatsProvider? Stats { get; set; }

    [Inject]
    public IUpgradeablePartsProfileProvider? Profiles { get; set; }

    public WhirlixBuildProgress Progress { get; } = new();

    /// <summary>Null before the first build has ended.</summary>
    public WhirlixBuildResult? LastResult { get; private set; }

    public bool IsBusy => Progress.State is WhirlixBuilderState.Validating or WhirlixBuilderState.SpawningWhirlix;

    private WhirlixBuilderConfiguration Configuration => field ??= World.Settings<WhirlixBuilderConfiguration>();

    private SpinnerShellTuning? Tuning => Stats?.GetCurrentStats()?.ShellTuning is { Enabled: true } tuning ? tuning : null;

    private bool StartsAttached => wanted.StartInAttachedPhase && !World.Settings<GameSetttingsSO>().ShowUpgradeButtonsOnIdleOpen;

    private WhirlixSpawnRequest Request => SpawnRequests?.GetCurrentSpinnerRequest() ?? WhirlixSpawnRequest.StandardWhirlix;

    private WhirlixLauncherController Launcher => Object.Require<WhirlixLauncherController>();

    private IUpgradeablePartsProfileProvider PartsProfiles =>
        Profiles ??= new UpgradeablePartsProfileProvider(World.Get<SettingsStore>(), Stats);

    /// <summary>Null while there is no whirlix.</summary>
    public SceneObject? GetSpawnedObject() => spawned.OrNull()?.Object;

    /// <summary>Builds the whirlix of the current level. One that was built before goes away first.</summary>
    public Task<WhirlixController> BuildForIdleAsync(CancellationToken cancellation = default) =>
        BuildAsync(request: null, pose: null, startAttached: false, cancellation);

    /// <summary>Builds any other whirlix in its place. It stays until a level comes that wants another than this one.</summary>
    /// <param name="containerKey">Where its template belongs.</param>
    /// <param name="assetKey">The template.</param>
    /// <param name="startAttached">Ready to be pulled, instead of on show.</param>
    /// <param name="pose">In the world, until a launcher with a shell takes it on its seat. Null for the place of the level's whirlix.</param>
    /// <param name="cancellation">Leaves the launcher without one.</param>
    public Task<WhirlixController> BuildAsync(
        string containerKey,
        string assetKey,
        bool startAttached = false,
        (Vector3 Position, Quaternion Rotation)? pose = null,
        CancellationToken cancellation = default)
    {
        ArgumentException.ThrowIfNullOrWhiteSpace(containerKey);
        ArgumentException.ThrowIfNullOrWhiteSpace(assetKey);
        return BuildAsync(new WhirlixSpawnRequest(containerKey, assetKey), pose, startAttached, cancellation);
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
        WhirlixSpawnRequest? request, (Vector3 Position, Quaternion Rotation)? pose, bool startAttached, CancellationToken cancellation)
    {
        if (IsBusy)
            throw new InvalidOperationException("Build already in progress");

        var (clock, began) = (World.Clock, World.Clock.RealTime);
        Report(0, "Validating configuration", WhirlixBuilderState.Validating);
        using var lifetime = CancellationTokenSource.CreateLinkedTokenSource(cancellation, DestroyToken);
        try
        {
            await SpawnAsync(request, pose, lifetime.Token);
            if (startAttached || (request is null && StartsAttached))
                Launcher.RequestAttachedPhase();
        }
        catch (OperationCanceledException)
        {
            End(Progress.Progress, "Cancelled", WhirlixBuilderState.Cancelled, "Build operation was cancelled");
            throw;
        }
        catch (Exception exception)
        {
            End(Progress.Progress, $"Error: {exception.Message}", WhirlixBuilderState.Error, exception.Message);
            throw;
        }

        End(1, "Complete", WhirlixBuilderState.Complete);
        return spawned!;

        void End(float progress, string stage, WhirlixBuilderState state, string error = "")
        {
            Report(progress, stage, state);
            var built = state == WhirlixBuilderState.Complete ? spawned : null;
            LastResult = new WhirlixBuildResult(state, built, error, (float)(clock.RealTime - began));
            BuildCompleted?.Invoke(LastResult);
        }
    }

    private async Task SpawnAsync(
        WhirlixSpawnRequest? request, (Vector3 Position, Quaternion Rotation)? pose, CancellationToken cancellation)
    {
        Release();
        if (Configuration.SpawnDelay > 0)
            await World.Tasks.Delay(Configuration.SpawnDelay, cancellation: cancellation);

        wanted = Request;
        var parts = await UpgradeableShellVisuals.PreloadAsync(World, PartsProfiles.GetSpinnerProfile(), cancellation);
        Report(0.55f, "Loading whirlix via Mirelle", WhirlixBuilderState.SpawningWhirlix);
        // Whoever names a whirlix doesn't want the standard one instead.
        (var instance, served) = await (request ?? wanted).LoadAsync(request ?? WhirlixSpawnRequest.StandardWhirlix, World, cancellation);
        Place(instance, pose);
        GC.KeepAlive(parts);
    }

    private void Report(float progress, string stage, WhirlixBuilderState state)
    {
        Progress.Report(progress, stage, state);
        if (Configuration.ShowProgressLogs)
            GameLog.Info(string.Create(
                CultureInfo.InvariantCulture, $"[AsyncWhirlixBuilder] Progress: {Progress.Progress * 100:F1}% - {stage}"));
    }

    private void Place(SceneObject instance, (Vector3 Position, Quaternion Rotation)? pose)
    {
        if (instance.Get<WhirlixController>() is not { } whirlix)
        {
            ProjectBuilder.DestroyGameAsset(instance, served.ContainerKey, served.AssetKey);
            throw new InvalidOperationException($"'{served.AssetKey}' is no whirlix.");
        }

        instance.Name = $"Whirlix_{instance.Name}";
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
