namespace SpinnerChest.Idle;

/// <summary>Throws the camera a little towards the chest when it bursts open.</summary>
internal sealed class ChestJolt(SpinnerIdleFreeChestVisualController chest) : Component, IFrameUpdate
{
    private const float Metres = 0.9f;

    private Vector3 home;

    public void FrameUpdate() =>
        Transform.LocalPosition = home + (Vector3.Transform(Vector3.UnitZ, Transform.LocalRotation) * (Metres * chest.Flash));

    protected override void OnCreated() => home = Transform.LocalPosition;
}
