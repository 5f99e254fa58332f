namespace Kestrun.Whirlix;

/// <summary>Builds what a level asks for at any place, see <see cref="AsyncWhirlixBuilder.BuildAsync"/>.</summary>
public static class WhirlixSpawner
{
    public static Task<WhirlixController> SpawnCurrentAsync(
        this AsyncWhirlixBuilder builder, (Vector3 Position, Quaternion Rotation)? pose = null, CancellationToken cancellation = default) =>
        builder.SpawnAsync(builder.SpawnRequests?.GetCurrentSpinnerRequest(), pose, cancellation);

    public static Task<WhirlixController> SpawnForLevelAsync(
        this AsyncWhirlixBuilder builder,
        int level,
        (Vector3 Position, Quaternion Rotation)? pose = null,
        CancellationToken cancellation = default) =>
        builder.SpawnAsync(builder.SpawnRequests?.GetSpinnerRequest(level), pose, cancellation);

    private static Task<WhirlixController> SpawnAsync(
        this AsyncWhirlixBuilder builder,
        WhirlixSpawnRequest? request,
        (Vector3 Position, Quaternion Rotation)? pose,
        CancellationToken cancellation)
    {
        var (container, asset, startsAttached) = request ?? WhirlixSpawnRequest.StandardWhirlix;
        return builder.BuildAsync(container, asset, startsAttached, pose, cancellation);
    }
}
