namespace Environment;

/// <summary>Turns its object about the upright axis for ever.</summary>
public sealed class ConstantYawRotator : Component, IFrameUpdate
{
    public float DegreesPerSecond { get; init; } = 1;

    public void FrameUpdate() =>
        Transform.Rotation = Rotations.AngleAxis(DegreesPerSecond * World.Clock.Delta, Vector3.UnitY) * Transform.Rotation;
}
