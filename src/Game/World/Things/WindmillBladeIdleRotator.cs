namespace Environment.Props;

/// <summary>Turns the sails of a mill.</summary>
public sealed class WindmillBladeIdleRotator(Transform blades) : Component, ILateUpdate
{
    /// <summary>The node that turns, about its own z.</summary>
    public const string Blades = "Blades";

    private const float DegreesPerSecond = 72;

    public void LateUpdate() =>
        blades.LocalRotation = Rotations.AngleAxis((float)(World.Clock.Time * DegreesPerSecond % 360), Vector3.UnitZ);
}
