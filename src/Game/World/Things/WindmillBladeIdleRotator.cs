using Engine.Content;

namespace Environment.Props;

/// <summary>Turns the sails of a mill.</summary>
/// <param name="own">Null for a mill that turns as all do.</param>
public sealed class WindmillBladeIdleRotator(Transform blades, MillSettings? own = null) : Component, ILateUpdate
{
    /// <summary>The node that turns.</summary>
    public const string Blades = "Blades";

    private MillSettings settings = null!;

    public void LateUpdate() => blades.LocalRotation = settings.LocalAxis == Vector3.Zero
        ? Quaternion.Identity
        : Rotations.AngleAxis((float)(World.Clock.Time * settings.DegreesPerSecond % 360), settings.LocalAxis);

    protected override void OnCreated() => settings = own ?? World.Settings<RoadThingSettings>().Mill;
}
