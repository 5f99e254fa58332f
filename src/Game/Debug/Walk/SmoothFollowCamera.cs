namespace Game.Debug.Walk;

/// <summary>Comes a part of the way to its target in every frame, and looks at it.</summary>
public sealed class SmoothFollowCamera : Component, ILateUpdate
{
    public required Transform Target { get; init; }

    /// <summary>That part, 0 to 1.</summary>
    public float SmoothSpeed { get; set; } = 0.125f;

    public Vector3 Offset { get; set; }

    public void LateUpdate()
    {
        Transform.Position = Vector3.Lerp(Transform.Position, Target.Position + Offset, Numbers.Clamp01(SmoothSpeed));
        Transform.Rotation = Rotations.Look(Target.Position - Transform.Position);
    }
}
