namespace Environment;

/// <summary>Brings an object to a point whenever this one is switched on, and once more when all others stand.</summary>
/// <param name="player">What is moved.</param>
/// <param name="playerPos">Null while there is no such point; then the object stays.</param>
public sealed class SpawnAtPoint(Transform player, Func<Vector3?> playerPos) : Component
{
    protected override void OnEnabled() => Move();

    protected override void OnStarted() => Move();

    private void Move() => player.Position = playerPos() ?? player.Position;
}
