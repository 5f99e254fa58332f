using Engine.Content;

namespace Environment.Props;

/// <summary>Turns the sails of a mill.</summary>
public sealed class WindmillBladeIdleRotator(Transform blades) : Component, ILateUpdate
{
    /// <summary>The node that turns.</summary>
    public const string Blades = "Blades";

    private MillSettings settings = null!;

    public void LateUpdate() =>
        blades.LocalRotation = Rotations.AngleAxis((float)(World.Clock.Time * settings.DegreesPerSecond % 360), settings.LocalAxis);

    protected override void OnCreated() => settings = World.Settings<RoadThingSettings>().Mill;
}
